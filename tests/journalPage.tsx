import { type ReactNode, useState } from "react";
import { vi } from "vitest";
import { render } from "vitest-browser-react";
import { type AppMode, AppModeContext } from "#/frame/appMode/context";
import {
  type MusicServiceValue,
  SoundCloudContext,
  type SoundCloudValue,
  SpotifyContext,
  type SpotifyValue,
  YouTubeMusicContext,
  type YouTubeMusicValue,
} from "#/content/music/context";
import { LanguageContext } from "#/i18n/context";
import type { Translate } from "#/i18n/texts";
import { loadTexts, translate } from "#/i18n/translate";
import { JournalPageContext } from "#/journal/page/context";
import { blankFields } from "#/journal/page/state/fields";
import { blankView } from "#/journal/page/state/opening";
import { DEFAULT_PAGE_SETTINGS } from "#/journal/page/state/settings";
import type { JournalPageActions, JournalPageState, JournalPageValue } from "#/journal/page/types";

const actions = () =>
  new Proxy({} as JournalPageActions, {
    get: (known, name) => ((known as unknown as Record<string | symbol, unknown>)[name] ??= vi.fn()),
  });

interface Setting {
  lang?: string;
  mode?: AppMode;
  /** Music services that are connected. */
  connected?: ("spotify" | "soundcloud" | "youtubeMusic")[];
}

/**
 * Draws views of the journal page around a state that only remembers: what they change is on screen at once.
 * Answers the page's value as it stands.
 */
export async function showOnJournalPage(
  view: ReactNode,
  state: Partial<JournalPageState> = {},
  { lang = "en", mode = "quillaby", connected = [] }: Setting = {},
) {
  await loadTexts(lang);
  const t = ((key: never) => translate(lang, key)) as Translate;
  const service = (name: (typeof connected)[number]) =>
    ({ status: { connected: connected.includes(name) } }) as MusicServiceValue;
  const stubs = actions();
  const shown = { page: {} as JournalPageValue };

  function Page() {
    const [value, setValue] = useState<JournalPageState>(() => ({
      ...blankView(),
      ...DEFAULT_PAGE_SETTINGS,
      ...blankFields(3),
      turn: 1,
      entryId: undefined,
      loadState: "ready",
      isGratitudeMode: true,
      isLocked: false,
      canChooseForm: true,
      settingsLoaded: true,
      pageSettings: {},
      baseline: null,
      saving: false,
      savedAt: null,
      ...state,
    }));
    const [remember] = useState(
      () => (patch: Partial<JournalPageState>) => setValue((before) => ({ ...before, ...patch })),
    );
    const page: JournalPageValue = Object.assign(Object.create(stubs) as JournalPageValue, value, {
      allTags: [],
      change: remember,
      show: remember,
      changeGratitudeItem: (index: number, text: string) =>
        remember({ gratitudeItems: value.gratitudeItems.with(index, text) }),
    });
    shown.page = page;
    return <JournalPageContext value={page}>{view}</JournalPageContext>;
  }

  const isMinimalMode = mode === "minimal";
  await render(
    <LanguageContext value={{ lang, setLang: async () => undefined, t }}>
      <AppModeContext
        value={{ mode, setMode: () => undefined, isMinimalMode, isQuillabyMode: !isMinimalMode }}
      >
        <SpotifyContext value={service("spotify") as SpotifyValue}>
          <SoundCloudContext value={service("soundcloud") as SoundCloudValue}>
            <YouTubeMusicContext value={service("youtubeMusic") as YouTubeMusicValue}>
              <Page />
            </YouTubeMusicContext>
          </SoundCloudContext>
        </SpotifyContext>
      </AppModeContext>
    </LanguageContext>,
  );
  return shown;
}
