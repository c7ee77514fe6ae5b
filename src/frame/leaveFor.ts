import type { NavigateOptions } from "react-router";
import { letWritingPageSave } from "./letPageSave";

type Navigate = (path: string, options?: NavigateOptions) => unknown;

const changeAddress: Navigate = (path, options) => {
  if (options?.replace) location.replace(`#${path}`);
  else location.hash = path;
};
let navigate = changeAddress;

/**
 * The router hands its own way of navigating over, so that state can travel along. Answers how to take it
 * back: without its pages it leads nowhere.
 */
export function registerNavigate(routerNavigate: Navigate): () => void {
  navigate = routerNavigate;
  return () => {
    if (navigate === routerNavigate) navigate = changeAddress;
  };
}

/** Every navigation that isn't a link: lets the open page save first, then goes. */
export async function leaveFor(path: string, options?: NavigateOptions): Promise<void> {
  await letWritingPageSave();
  await navigate(path, options);
}
