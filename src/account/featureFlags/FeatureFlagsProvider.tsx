import type { ReactNode } from "react";

/** Adds nothing yet: the context's own default stands. */
export const FeatureFlagsProvider = ({ children }: { children: ReactNode }) => children;
