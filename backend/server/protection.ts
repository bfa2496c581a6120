/** What a browser may do with the pages and answers that come from here. */
import { createHash } from 'node:crypto';

/** The own origin alone puts pages into frames: it does so for the single sign-on. */
const FRAMED_BY = "frame-ancestors 'self'";

export const protection = { 'x-content-type-options': 'nosniff', 'content-security-policy': FRAMED_BY };

/** Pages run their own code and speak with the own origin, and with the addresses that the start-up settings name. */
export function pagePolicy(page: string, settings: string): string {
  const addresses = [...new Set(settings.match(/\bhttps?:\/\/[^\s'"`/?#,;]+/g))].join(' ');
  const scripts = [...page.matchAll(/<script>([\s\S]*?)<\/script>/g)].map(
    ([, script = '']) => `'sha256-${createHash('sha256').update(script).digest('base64')}'`,
  );
  return [
    `default-src 'self' data: blob: ${addresses}`,
    `script-src 'self' 'wasm-unsafe-eval' ${scripts.join(' ')}`,
    "style-src 'self' 'unsafe-inline'",
    // Texts that users write may hold pictures from anywhere.
    `img-src 'self' data: blob: https: ${addresses}`,
    "worker-src 'self' blob:",
    "object-src 'none'",
    "base-uri 'self'",
    FRAMED_BY,
  ]
    .map((rule) => rule.trim())
    .join('; ');
}
