import { type ReactNode, useState } from "react";
import { classNames } from "#/ui/classNames";
import { faceOf } from "./faces";

interface AvatarFaceProps {
  /** As the settings hold it. */
  avatarUrl: string;
  /** What a picture is called, where nothing else says it. */
  alt?: string;
  /** The size of an emoji. */
  className?: string;
  /** Stands there without a face, and for a picture that can't be shown. */
  children?: ReactNode;
}

/** The face that somebody has chosen. It fills its frame, which also gives it its shape. */
export function AvatarFace({ avatarUrl, alt = "", className, children }: AvatarFaceProps) {
  const [broken, setBroken] = useState("");
  const face = faceOf(avatarUrl);
  if (face.kind === "initials" || (face.kind === "picture" && broken === face.address)) return children;

  const background = face.color && `linear-gradient(135deg, ${face.color})`;
  if (face.kind === "emoji") {
    return (
      <span
        className={classNames("grid size-full place-items-center font-emoji", className)}
        style={{ background }}
      >
        {face.emoji}
      </span>
    );
  }
  return (
    <img
      src={face.address}
      alt={alt}
      className="size-full object-cover"
      style={{ background }}
      onError={() => {
        console.error("Avatar failed to load. URL:", face.address.slice(0, 100));
        setBroken(face.address);
      }}
    />
  );
}
