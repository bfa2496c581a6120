/*
 * Checks the policy that pagePolicy builds: both addresses shrink to their origins whatever quotes
 * surround them, the slash after 8443 goes, and of two scripts only the inline one gets a digest.
 */
import { expect, test } from 'vitest';
import { pagePolicy } from './protection';

test('a page runs its own scripts only, and reaches the addresses of the start-up settings', () => {
  const settings = `{ nginxAddress: 'https://platform.example:8443/', ssoServer: "https://sign-on.example" }`;
  const policy = pagePolicy('<script src="/settings.js"></script><script>start()</script>', settings);
  expect(policy).toContain("default-src 'self' data: blob: https://platform.example:8443 https://sign-on.example;");
  // The digest of "start()".
  expect(policy).toContain(
    "script-src 'self' 'wasm-unsafe-eval' 'sha256-DIm7WJS6ZKDYe5qFLPy+h4JFI9Bol5QmYC57mt3Fb00=';",
  );
});
