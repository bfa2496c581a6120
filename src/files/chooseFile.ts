/** Lets the user choose a file, of a type such as ".xlsx"; nothing when the choice was given up. */
export function chooseFile(accept?: string): Promise<File | undefined> {
  const input = Object.assign(document.createElement('input'), { type: 'file', accept });
  return new Promise((resolve) => {
    input.onchange = () => resolve(input.files?.[0]);
    input.oncancel = () => resolve(undefined);
    input.click();
  });
}
