import type { ComponentProps } from "react";
import { LineIcon } from "#/ui/icons";

type IconProps = ComponentProps<"svg">;

export const AppModeIcon = (props: IconProps) => (
  <LineIcon {...props}>
    <path d="M6 4v5m0 4v7M12 4v9m0 4v3M18 4v3m0 4v9" />
    <circle cx="6" cy="11" r="2" />
    <circle cx="12" cy="15" r="2" />
    <circle cx="18" cy="9" r="2" />
  </LineIcon>
);

export const TypographyIcon = (props: IconProps) => (
  <LineIcon {...props}>
    <path d="M4 7h16M4 12h16M12 17h8" />
  </LineIcon>
);

export const ThemesIcon = (props: IconProps) => (
  <LineIcon {...props}>
    <path d="M4 5a1 1 0 0 1 1-1h5a1 1 0 0 1 1 1v11.5a3.5 3.5 0 0 1-7 0z" />
    <path d="m11 8.5 3-3a1 1 0 0 1 1.4 0L19 9a1 1 0 0 1 0 1.4L10 19.5M15.5 14H19a1 1 0 0 1 1 1v4a1 1 0 0 1-1 1H7.5M7.5 16.5h.01" />
  </LineIcon>
);

export const GratitudeIcon = (props: IconProps) => (
  <LineIcon {...props}>
    <path d="M12 20S3.5 15 3.5 9A4.5 4.5 0 0 1 12 7a4.5 4.5 0 0 1 8.5 2c0 6-8.5 11-8.5 11z" />
  </LineIcon>
);

const FilledIcon = ({ children, className = "size-5", ...props }: IconProps) => (
  <svg viewBox="0 0 24 24" fill="currentColor" aria-hidden="true" className={className} {...props}>
    {children}
  </svg>
);

export const SpotifyIcon = (props: IconProps) => (
  <FilledIcon {...props}>
    <path
      fillRule="evenodd"
      d="M12 2a10 10 0 1 0 0 20 10 10 0 0 0 0-20zM6.6 8.4c3.8-1.1 7.8-.7 11.2 1.2l-.8 1.5c-3-1.7-6.6-2-9.9-1zm.5 3.7c3-.9 6.4-.5 9.2 1.1l-.7 1.3c-2.5-1.4-5.4-1.7-8.1-.9zm.5 3.4c2.5-.7 5-.4 7.2.9l-.6 1.1c-1.9-1.1-4.1-1.3-6.2-.7z"
    />
  </FilledIcon>
);

export const SoundCloudIcon = (props: IconProps) => (
  <FilledIcon {...props}>
    <path d="M2 13h1v4H2zm2-2h1v6.5H4zm2 .5h1v6H6zm2-2.5h1v8.5H8zm2-1.5h1v10h-1zm2-.8a5 5 0 0 1 6.7 4A3.3 3.3 0 1 1 19 17.5h-7z" />
  </FilledIcon>
);

export const YouTubeIcon = (props: IconProps) => (
  <FilledIcon {...props}>
    <path
      fillRule="evenodd"
      d="M12 2a10 10 0 1 0 0 20 10 10 0 0 0 0-20zm0 4.5a5.5 5.5 0 1 1 0 11 5.5 5.5 0 0 1 0-11zm0 1a4.5 4.5 0 1 0 0 9 4.5 4.5 0 0 0 0-9zM10.3 9.5l4.4 2.5-4.4 2.5z"
    />
  </FilledIcon>
);

export const TagsIcon = (props: IconProps) => (
  <LineIcon {...props}>
    <path d="M4 4.5h7l8.5 8.5-6.5 6.5L4.5 11zM8 8.5h.01" />
  </LineIcon>
);

export const ExperimentsIcon = (props: IconProps) => (
  <LineIcon {...props}>
    <path d="M9 3.5h6M10 3.5V9l-5 9a1.7 1.7 0 0 0 1.5 2.5h11A1.7 1.7 0 0 0 19 18l-5-9V3.5M7.5 14.5h9" />
  </LineIcon>
);

export const NotificationsIcon = (props: IconProps) => (
  <LineIcon {...props}>
    <path d="M6 10a6 6 0 0 1 12 0c0 5 2 6.5 2 6.5H4S6 15 6 10M10 20a2.3 2.3 0 0 0 4 0" />
  </LineIcon>
);

export const SecurityIcon = (props: IconProps) => (
  <LineIcon {...props}>
    <rect x="5" y="11" width="14" height="9" rx="2.5" />
    <path d="M8 11V8a4 4 0 0 1 8 0v3" />
  </LineIcon>
);

export const BackupIcon = (props: IconProps) => (
  <LineIcon {...props}>
    <path d="M4 15v3.5A1.5 1.5 0 0 0 5.5 20h13a1.5 1.5 0 0 0 1.5-1.5V15M12 15V4m-4.5 4.5L12 4l4.5 4.5" />
  </LineIcon>
);

export const CloudDriveIcon = (props: IconProps) => (
  <LineIcon {...props}>
    <path d="M7 18.5a4 4 0 0 1-.5-8 6 6 0 0 1 11.5 1.2 3.5 3.5 0 0 1-.5 6.8z" />
  </LineIcon>
);

export const AboutIcon = (props: IconProps) => (
  <LineIcon {...props}>
    <circle cx="12" cy="12" r="9" />
    <path d="M12 11v5M12 8h.01" />
  </LineIcon>
);

export const AppLogoIcon = ({ className = "size-10", ...props }: IconProps) => (
  <LineIcon className={className} {...props}>
    <path d="M11 5H6a2 2 0 0 0-2 2v11a2 2 0 0 0 2 2h11a2 2 0 0 0 2-2v-5M9 15h3l8-8a2.1 2.1 0 0 0-3-3l-8 8z" />
  </LineIcon>
);

export const CompactViewIcon = (props: IconProps) => (
  <LineIcon {...props}>
    <rect x="4" y="4" width="7" height="9" rx="1.5" />
    <rect x="13" y="4" width="7" height="9" rx="1.5" />
    <rect x="4" y="15" width="7" height="5" rx="1.5" />
    <rect x="13" y="15" width="7" height="5" rx="1.5" />
  </LineIcon>
);

export const ThemeSelectedIcon = ({ className = "size-5", ...props }: IconProps) => (
  <svg viewBox="0 0 20 20" fill="currentColor" aria-hidden="true" className={className} {...props}>
    <path d="M16.7 5.3a1 1 0 0 1 0 1.4l-8 8a1 1 0 0 1-1.4 0l-4-4a1 1 0 0 1 1.4-1.4L8 12.6l7.3-7.3a1 1 0 0 1 1.4 0z" />
  </svg>
);
