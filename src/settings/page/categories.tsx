import type { ComponentProps, ComponentType } from "react";
import {
  SoundCloudSettingsPanel,
  SpotifySettingsPanel,
  YouTubeMusicSettingsPanel,
} from "#/content/music/settingsPanels";
import { isPhone } from "#/lib/isPhone";
import type { LanguageCode } from "#/lib/text";
import { TagManagementPanel } from "#/journal/tags/TagManagementPanel";
import { GoogleDriveBackupPanel } from "#/sync/settings/GoogleDriveBackupPanel";
import { ICloudBackupPanel } from "#/sync/settings/ICloudBackupPanel";
import type { CloudPanelProps } from "#/sync/settings/panelParts";
import {
  AboutIcon,
  AppModeIcon,
  BackupIcon,
  CloudDriveIcon,
  ExperimentsIcon,
  GratitudeIcon,
  NotificationsIcon,
  SecurityIcon,
  SoundCloudIcon,
  SpotifyIcon,
  TagsIcon,
  ThemesIcon,
  TypographyIcon,
  YouTubeIcon,
} from "../icons";
import { notificationsCategoryDescription } from "../notifications/notificationTexts";
import type { SettingsTexts } from "../texts/en";
import { AppModeSection } from "../themes/AppModeSection";
import { ThemePicker } from "../themes/ThemePicker";
import { type CategoryId, useSettingsPage } from "./context";
import type { PageTexts } from "./pageTexts";
import { AboutSection } from "./sections/AboutSection";
import { BackupSection } from "./sections/BackupSection";
import { ExperimentsSection } from "./sections/ExperimentsSection";
import { GratitudeSection } from "./sections/GratitudeSection";
import { NotificationsSection } from "./sections/NotificationsSection";
import { SecuritySection } from "./sections/SecuritySection";
import { TypographySection } from "./sections/TypographySection";

export interface SettingsCategory {
  id: CategoryId;
  Icon: ComponentType<ComponentProps<"svg">>;
  /** The icon's colour. */
  ink: string;
  title: (texts: SettingsTexts, pageTexts: PageTexts) => string;
  desc: (texts: SettingsTexts, pageTexts: PageTexts, lang: LanguageCode) => string;
  /** Its controls, in the list and in a window of their own. */
  Content?: ComponentType<{ inWindow?: boolean }>;
  /** The tile is there and opens nothing yet. */
  isComingSoon?: boolean;
  /** Stands first in the list, without a heading. */
  isCloud?: boolean;
  /** Its content brings cards of its own. */
  isBare?: boolean;
  /** What the tour looks for. */
  tourTarget?: string;
}

function Spotify() {
  const { settings, saveSettingsPatch } = useSettingsPage();
  return <SpotifySettingsPanel settings={settings} onSave={saveSettingsPatch} />;
}

function YouTubeMusic() {
  const { settings, saveSettingsPatch } = useSettingsPage();
  return <YouTubeMusicSettingsPanel settings={settings} onSave={saveSettingsPatch} />;
}

function Themes() {
  const { desc } = useSettingsPage().texts.themes;
  return (
    <>
      <p className="mb-4 text-label text-text-secondary">{desc}</p>
      <ThemePicker />
    </>
  );
}

const inSettings = (Panel: ComponentType<CloudPanelProps>) =>
  function CloudPanel() {
    const page = useSettingsPage();
    return <Panel page={page} lacksPassword={page.hasPatternLock && !page.hasPassword} />;
  };

/** Every category of the settings, in the order of the tiles and of the list. */
export const SETTINGS_CATEGORIES: readonly SettingsCategory[] = [
  {
    id: "appmode",
    Icon: AppModeIcon,
    ink: "text-blue-400",
    title: ({ appMode }) => appMode.title,
    desc: ({ appMode }) => appMode.description,
    Content: AppModeSection,
  },
  {
    id: "typography",
    Icon: TypographyIcon,
    ink: "text-purple-400",
    title: ({ typography }) => typography.title,
    desc: ({ typography }) => typography.desc,
    Content: TypographySection,
  },
  {
    id: "themes",
    Icon: ThemesIcon,
    ink: "text-pink-400",
    title: ({ themes }) => themes.title,
    desc: ({ themes }) => themes.desc,
    Content: Themes,
    tourTarget: "theme-toggle",
  },
  {
    id: "quillaby",
    Icon: GratitudeIcon,
    ink: "text-rose-400",
    title: ({ quillaby }) => quillaby.title,
    desc: ({ quillaby }) => quillaby.countDesc,
    Content: GratitudeSection,
  },
  {
    id: "spotify",
    Icon: SpotifyIcon,
    ink: "text-green-400",
    title: () => "Spotify",
    desc: (_, pageTexts) => pageTexts.spotify,
    Content: Spotify,
  },
  {
    id: "soundcloud",
    Icon: SoundCloudIcon,
    ink: "text-orange-400",
    title: () => "SoundCloud",
    desc: (_, pageTexts) => pageTexts.soundcloud,
    Content: SoundCloudSettingsPanel,
    isComingSoon: true,
  },
  {
    id: "youtubemusic",
    Icon: YouTubeIcon,
    ink: "text-red-500",
    title: () => "YouTube Music",
    desc: (_, pageTexts) => pageTexts.youtubemusic,
    Content: YouTubeMusic,
  },
  {
    id: "tags",
    Icon: TagsIcon,
    ink: "text-indigo-400",
    title: (_, pageTexts) => pageTexts.manageTags,
    desc: (_, pageTexts) => pageTexts.tags,
    Content: TagManagementPanel,
    isBare: true,
  },
  {
    id: "experiments",
    Icon: ExperimentsIcon,
    ink: "text-cyan-400",
    title: ({ experiments }) => experiments.title,
    desc: ({ experiments }) => experiments.psstDesc,
    Content: ExperimentsSection,
  },
  {
    id: "notifications",
    Icon: NotificationsIcon,
    ink: "text-amber-400",
    title: (_, pageTexts) => pageTexts.notifications,
    desc: (_texts, _pageTexts, lang) => notificationsCategoryDescription(lang, isPhone()),
    Content: NotificationsSection,
  },
  {
    id: "security",
    Icon: SecurityIcon,
    ink: "text-green-400",
    title: ({ security }) => security.title,
    desc: (_, pageTexts) => pageTexts.security,
    Content: SecuritySection,
    tourTarget: "password-section",
  },
  {
    id: "backup",
    Icon: BackupIcon,
    ink: "text-orange-400",
    title: ({ backup }) => backup.title,
    desc: ({ backup }) => backup.exportDesc,
    Content: BackupSection,
  },
  {
    id: "googledrive",
    Icon: CloudDriveIcon,
    ink: "text-blue-500",
    title: () => "Google Drive",
    desc: (_, pageTexts) => pageTexts.googledrive,
    Content: inSettings(GoogleDriveBackupPanel),
    isCloud: true,
  },
  {
    id: "icloud",
    Icon: CloudDriveIcon,
    ink: "text-sky-400",
    title: () => "iCloud",
    desc: (_, pageTexts) => pageTexts.icloud,
    Content: inSettings(ICloudBackupPanel),
    isCloud: true,
  },
  {
    id: "about",
    Icon: AboutIcon,
    ink: "text-slate-400",
    title: ({ about }) => about.title,
    desc: ({ about }) => about.brand,
    Content: AboutSection,
  },
];
