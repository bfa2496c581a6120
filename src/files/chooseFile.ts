/** Lets the user choose a file, of a type such as ".xlsx"; nothing when the choice was given up. */
export const chooseFile = async (accept?: string): Promise<File | undefined> => (await choose({ accept }))[0];

export const chooseFiles = (accept?: string): Promise<File[]> => choose({ accept, multiple: true });

function choose(settings: { accept?: string; multiple?: boolean }): Promise<File[]> {
  const input = Object.assign(document.createElement('input'), { type: 'file', ...settings });
  return new Promise((resolve) => {
    input.onchange = () => resolve([...(input.files ?? [])]);
    input.oncancel = () => resolve([]);
    input.click();
  });
}
