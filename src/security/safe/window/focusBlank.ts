/** A note is saved only with a title and a text: the one that is missing takes the focus. */
export function focusBlank(form: HTMLFormElement): void {
  const fields = form.querySelectorAll<HTMLInputElement | HTMLTextAreaElement>("input.field, textarea.field");
  [...fields].find(({ value }) => !value.trim())?.focus();
}
