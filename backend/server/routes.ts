/** Finds the handler of a request. Of several patterns that fit, the one that says more wins. */
import type { Handler, ServiceModule, Who } from './contract';

interface Route {
  pattern: string;
  method: string;
  shape: RegExp;
  /** Orders patterns: literal segments before named ones, those before names that take several. */
  vagueness: string;
  handler: Handler;
  callers: Who | 'anybody';
  isDownload: boolean;
}

export interface Match {
  handler: Handler;
  /** Who may call; "anybody" needs no session. */
  callers: Who | 'anybody';
  isDownload: boolean;
  params: Record<string, string>;
}

export class Router {
  readonly #routes: Route[] = [];

  get routes(): readonly Pick<Route, 'pattern' | 'callers'>[] {
    return this.#routes;
  }

  /** `services` by file name; two files must not claim the same route. */
  constructor(services: Record<string, ServiceModule>) {
    const claimed = new Map<string, string>();
    for (const [file, service] of Object.entries(services)) {
      const { routes, open = [], downloads = [] } = service;
      const strays = [...open, ...Object.keys(rows(service))].filter((one) => one !== OTHERS && !(one in routes));
      if (strays.length) throw new Error(`${file} says who may call what it doesn't answer: ${strays.join(', ')}`);

      for (const [pattern, handler] of Object.entries(routes)) {
        if (!handler) continue;
        const other = claimed.get(pattern);
        if (other) throw new Error(`"${pattern}" is claimed by ${other} and ${file}`);
        claimed.set(pattern, file);
        const callers = open.includes(pattern) ? 'anybody' : callersOf(service, pattern);
        this.#routes.push({ ...compile(pattern), handler, callers, isDownload: downloads.includes(pattern) });
      }
    }
    this.#routes.sort((one, other) => (one.vagueness < other.vagueness ? -1 : 1));
  }

  /** `path` as it came, still encoded. */
  match(method: string, path: string): Match | undefined {
    for (const { method: own, shape, handler, callers, isDownload } of this.#routes) {
      const found = own === method && shape.exec(path);
      if (!found) continue;
      return { handler, callers, isDownload, params: { ...found.groups } };
    }
  }
}

const OTHERS = 'others';

const rows = ({ callers }: ServiceModule): Readonly<Record<string, Who>> =>
  callers === undefined ? {} : isWho(callers) ? { [OTHERS]: callers } : callers;

const isWho = (callers: Who | object): callers is Who => typeof callers === 'string' || Array.isArray(callers);

/** What a service doesn't say is for the staff. */
const callersOf = (service: ServiceModule, pattern: string): Who =>
  rows(service)[pattern] ?? rows(service)[OTHERS] ?? 'staff';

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
