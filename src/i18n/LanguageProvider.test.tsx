import { useContext } from "react";
import { beforeEach, expect, test, vi } from "vitest";
import { render } from "vitest-browser-react";
import { createMobileApi } from "#/bridge/mobileApi";
import { LanguageFoundContext, type LanguageValue, useLanguage } from "./context";
import { LanguageProvider, languageOfDevice } from "./LanguageProvider";

let language: LanguageValue;
function Watch() {
  language = useLanguage();
  return null;
}
const show = () => render(<LanguageProvider children={<Watch />} />);

beforeEach(() => {
  window.api = createMobileApi();
});

test.each([
  ["fr-CA", "fr"],
  ["it", "it"],
  ["pt-BR", "en"],
  ["DE-at", "de"],
  ["zh_TW", "en"],
  [undefined, "de"],
])("a device that speaks %s gets %s", (tag, code) => {
  expect(languageOfDevice(tag)).toBe(code);
});

test("a first start takes the device's language and stores it beside the rest", async () => {
  await window.api.settings.set({ userName: "Ada" });
  await show();
  await vi.waitFor(async () =>
    expect(await window.api.settings.get()).toMatchObject({ language: language.lang, userName: "Ada" }),
  );
  expect(language.lang).toBe(languageOfDevice(navigator.language));
});

test("damaged settings leave nobody on a phone before an empty page", async () => {
  localStorage.setItem("qb_settings", "null");
  document.body.classList.add("mobile-web");
  const screen = await render(<LanguageProvider children="here" />);
  document.body.classList.remove("mobile-web");
  await expect.element(screen.getByText("here")).toBeVisible();
});

test("nothing has to be said before the reader's language is there", async () => {
  await window.api.settings.set({ language: "es" });
  const said = new Set<string>();
  function Speak() {
    const { t } = useLanguage();
    if (useContext(LanguageFoundContext)) said.add(t("general.save"));
    return null;
  }
  await render(<LanguageProvider children={<Speak />} />);
  await vi.waitFor(() => expect([...said]).toEqual(["Guardar"]));
  expect(document.documentElement.lang).toBe("es");
});

test("an unknown stored language shows German and stays stored", async () => {
  await window.api.settings.set({ language: "EN" });
  const set = vi.spyOn(window.api.settings, "set");
  await show();
  await new Promise((resolve) => setTimeout(resolve, 50));
  expect(language.t("general.save")).toBe("Speichern");
  expect(set).not.toHaveBeenCalled();
});

test("the latest choice wins over the start-up read and over slower ones", async () => {
  await window.api.settings.set({ language: "it" });
  await show();
  void language.setLang("fr");
  await language.setLang("es");
  await new Promise((resolve) => setTimeout(resolve, 50));
  expect(language.lang).toBe("es");
  expect(language.t("general.save")).toBe("Guardar");
  expect(await window.api.settings.get()).toMatchObject({ language: "es" });
});

test("a choice that can't be stored still shows", async () => {
  await window.api.settings.set({ language: "de" });
  await show();
  const log = vi.spyOn(console, "error").mockReturnValue();
  vi.spyOn(window.api.settings, "set").mockRejectedValue(new Error("full"));
  await language.setLang("en");
  await vi.waitFor(() => expect(language.lang).toBe("en"));
  expect(log).toHaveBeenCalledWith("Failed to persist language setting", expect.any(Error));
});
