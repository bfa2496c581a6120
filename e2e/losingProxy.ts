/**
 * Stands between browser and back end and closes the connection once the answer to a write arrives, the first time for
 * each: the work is done, and nobody hears of it. Browsers then send the write again by themselves.
 */
import { request as ask, createServer } from 'node:http';
import type { AddressInfo, Socket } from 'node:net';

export interface LosingProxy {
  url: string;
  /** The writes whose answer was lost, as "POST /api/…". */
  readonly lost: string[];
  stop(): Promise<void>;
}

/** What only reads, though it isn't asked with GET. Losing these as well would leave no connection for the writes. */
const READS = /\/(example|conditions|query|getList)\b/;

export async function startLosingProxy(target: string): Promise<LosingProxy> {
  const lost: string[] = [];
  const known = new Set<unknown>();
  const used = new WeakSet<Socket>();
  const server = createServer({ keepAliveTimeout: 120_000 }, (request, response) => {
    const { method = 'GET', url = '', headers, socket } = request;
    const forwarded = ask(target + url, { method, headers }, (answer) => {
      const mark = headers['idempotency-key'];
      // After a connection that never brought anything, a browser gives up at once.
      const isLost = method !== 'GET' && !READS.test(url) && !known.has(mark) && used.has(socket);
      known.add(mark);
      used.add(socket);
      if (isLost) {
        lost.push(`${method} ${url}`);
        answer.resume();
        socket.destroy();
        return;
      }
      response.writeHead(answer.statusCode ?? 500, answer.headers);
      answer.pipe(response);
    });
    forwarded.on('error', () => socket.destroy());
    request.pipe(forwarded);
  });
  await new Promise<void>((listening) => server.listen(0, '127.0.0.1', listening));
  return {
    url: `http://127.0.0.1:${(server.address() as AddressInfo).port}`,
    lost,
    async stop() {
      server.closeAllConnections();
      await new Promise((closed) => server.close(closed));
    },
  };
}
