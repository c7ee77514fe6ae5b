import type { NavigateOptions } from "react-router";
import { letWritingPageSave } from "./letPageSave";

type Navigate = (path: string, options?: NavigateOptions) => unknown;

let navigate: Navigate = (path) => {
  location.hash = path;
};

/** The router hands its own way of navigating over, so that state can travel along. */
export function registerNavigate(routerNavigate: Navigate): void {
  navigate = routerNavigate;
}

/** Every navigation that isn't a link: lets the open page save first, then goes. */
export async function leaveFor(path: string, options?: NavigateOptions): Promise<void> {
  await letWritingPageSave();
  await navigate(path, options);
}
