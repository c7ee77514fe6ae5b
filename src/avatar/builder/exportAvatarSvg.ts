import { startOutgoingFile } from "#/platform/share";

const FILE_NAME = "quillaby-avatar.svg";

/** Gives the drawn preview to the user as a picture file, which goes on moving. */
export async function exportAvatarSvg(): Promise<void> {
  const picture = document.querySelector(".avatar-preview svg");
  if (!picture) return;
  try {
    const file = await startOutgoingFile(FILE_NAME);
    await file.write(new TextEncoder().encode(new XMLSerializer().serializeToString(picture)));
    await file.handOver();
  } catch (error) {
    // On a phone this is also how somebody changes their mind.
    console.error("Failed to export avatar:", error);
  }
}
