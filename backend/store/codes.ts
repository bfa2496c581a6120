import type { Store } from '@backend/server/contract';

/** The next code of a counter that nobody has given by hand. `bearers` names the field with such codes, by collection. */
export function nextCode(
  store: Store,
  counter: string,
  prefix: string,
  bearers: Readonly<Record<string, string>>,
  width = 4,
): string {
  const isBorne = (code: string) =>
    Object.entries(bearers).some(([collection, field]) =>
      store.all(collection).some(({ content }) => content.formData[field] === code),
    );
  for (;;) {
    const code = prefix + String(store.nextNumber(counter)).padStart(width, '0');
    if (!isBorne(code)) return code;
  }
}
