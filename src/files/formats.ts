/** The part behind the last dot: "mp4" of "video.mp4", nothing of "report". */
const extensionOf = (fileName: string): string => /\.([^.]*)$/.exec(fileName)?.[1] ?? '';

/**
 * Whether a file may be uploaded where only some extensions are allowed. Lists that were stored when digits ended an
 * extension hold "mp" for "mp4".
 */
export function isAllowedType(fileName: string, allowed: readonly string[], ignoresCase = false): boolean {
  if (ignoresCase)
    return isAllowedType(
      fileName.toLowerCase(),
      allowed.map((one) => one.toLowerCase()),
    );
  const extension = extensionOf(fileName);
  const clipped = /^[A-Za-z]*/.exec(extension)?.[0] ?? '';
  return !allowed.length || allowed.includes(extension) || allowed.includes(clipped);
}
