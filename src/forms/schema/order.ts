/** The names in the order that a list gives; the rest takes the place of its "*". */
export function orderProperties(properties: readonly string[], order?: readonly string[]): string[] {
  if (!Array.isArray(order)) return [...properties];
  const named = (names: readonly string[]) =>
    names.length > 1 ? `properties '${names.join("', '")}'` : `property '${names[0]}'`;

  // Names that the properties lack only cause a warning and are dropped; the opposite case, a
  // property that the list lacks, throws below unless there is a "*".
  const extraneous = order.filter((name) => name !== '*' && !properties.includes(name));
  if (extraneous.length) console.warn(`uiSchema order list contains extraneous ${named(extraneous)}`);
  const known = order.filter((name) => name === '*' || properties.includes(name));
  const rest = properties.filter((name) => !known.includes(name));
  const at = known.indexOf('*');
  if (at < 0) {
    if (rest.length) throw new Error(`uiSchema order list does not contain ${named(rest)}`);
    return known;
  }
  if (at !== known.lastIndexOf('*')) throw new Error('uiSchema order list contains more than one wildcard item');
  // For a, b, c and the order b, * the rest is a, c and goes in at index 1: b, a, c.
  return known.toSpliced(at, 1, ...rest);
}
