/**
 * Types for browser.mjs, so that TypeScript code can import its browser look-up.
 */
export const HOW_TO_GET_ONE: string;
export function findBrowser(): string | undefined;
export function installBrowser(): void;
