import { lateView } from "#/frame/lateView";

const round = <span aria-hidden="true" className="block size-full rounded-full bg-bg-200" />;

/** The avatar for places that everybody sees: the drawings come only to people who have chosen one. */
export const LateAvatar = lateView(async () => (await import("./AvatarWidget")).AvatarWidget, {
  waiting: round,
  failed: round,
});
