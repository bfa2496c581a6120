/** Finds the handler of a request. Of several patterns that fit, the one that says more wins. */
import type { Handler, ServiceModule } from './contract';

interface Route {
  pattern: string;
  method: string;
  shape: RegExp;
  /** Orders patterns: literal segments before named ones, those before names that take several. */
  vagueness: string;
  handler: Handler;
  isOpen: boolean;
  isDownload: boolean;
}

export interface Match {
  handler: Handler;
  isOpen: boolean;
  isDownload: boolean;
  params: Record<string, string>;
}

export class Router {
  readonly #routes: Route[] = [];

  /** `services` by file name; two files must not claim the same route. */
  constructor(services: Record<string, ServiceModule>) {
    const claimed = new Map<string, string>();
    for (const [file, { routes, open = [], downloads = [] }] of Object.entries(services)) {
      for (const [pattern, handler] of Object.entries(routes)) {
        if (!handler) continue;
        const other = claimed.get(pattern);
        if (other) throw new Error(`"${pattern}" is claimed by ${other} and ${file}`);
        claimed.set(pattern, file);
        const isDownload = downloads.includes(pattern);
        this.#routes.push({ ...compile(pattern), handler, isOpen: open.includes(pattern), isDownload });
      }
    }
    this.#routes.sort((one, other) => (one.vagueness < other.vagueness ? -1 : 1));
  }

  /** `path` as it came, still encoded. */
  match(method: string, path: string): Match | undefined {
    for (const { method: own, shape, handler, isOpen, isDownload } of this.#routes) {
      const found = own === method && shape.exec(path);
      if (!found) continue;
      return { handler, isOpen, isDownload, params: { ...found.groups } };
    }
  }
}

function compile(pattern: string): Pick<Route, 'pattern' | 'method' | 'shape' | 'vagueness'> {
  const [method = '', path = ''] = pattern.split(' ');
  const segments = path.split('/').slice(1);
  const shape = segments.map((segment) => {
    if (!segment.startsWith(':')) return `/${segment.replaceAll('.', '\\.')}`;
    return segment.endsWith('+') ? `/(?<${segment.slice(1, -1)}>.+?)` : `/(?<${segment.slice(1)}>[^/]+)`;
  });
  const vagueness = segments.map((one) => (one.startsWith(':') ? (one.endsWith('+') ? 'c' : 'b') : 'a')).join('');
  return { pattern, method, shape: new RegExp(`^${shape.join('')}/?$`), vagueness };
}
