/** How the time of the server's frequent questions grows from 1,000 records to 10,000: ten times is in proportion. */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { SignedIn } from '@backend/server/contract';
import { Journal } from '@backend/store/journal';
import { MemoryStore } from '@backend/store/store';
import { definitions } from '@backend/workflow/definitions';
import { passed } from '@backend/workflow/lists';
import { processes, workItems } from '@backend/workflow/records';
import { taskguideConstants as words } from '@/workflow/constants';

const user = { id: 'user', roleCodes: [] as string[] } as SignedIn;
const times = [1000, 10_000];

function filled(store: MemoryStore, count: number): MemoryStore {
  const [key = ''] = definitions.keys();
  const startedAt = '2027-01-01 00:00:00';
  store.together(() => {
    for (let n = 0; n < count; n++) {
      const id = `p${n}`;
      const process = {
        id,
        number: id,
        key,
        creatorId: user.id,
        startedAt,
        state: words.STATE_RUNNING,
        attributes: {},
      };
      processes.put(store, process);
      const item = {
        processId: id,
        act: 0,
        kind: 'step' as const,
        group: id,
        takers: [],
        holderId: user.id,
        startedAt,
      };
      workItems.put(store, { ...item, id: `i${n}`, state: words.STATE_COMPLETED, done: [], attributes: {} });
      store.put('customer', { id, content: { formData: { note: 'x'.repeat(500) } } });
      store.put('contact', { id, content: { formData: { customerId: id, note: 'x'.repeat(500) } } });
    }
  });
  return store;
}

const WITH_CONTACTS = [
  { $match: { id: 'p1' } },
  { $lookup: { from: 'contact', localField: 'id', foreignField: 'content.formData.customerId', as: 'contacts' } },
];

/** The median of some rounds, in milliseconds. */
function timeOf(work: () => unknown): number {
  const rounds = Array.from({ length: 7 }, () => {
    const start = performance.now();
    work();
    return performance.now() - start;
  });
  return rounds.sort((one, other) => one - other)[3] ?? 0;
}

export function growth(): { name: string; small: number; large: number }[] {
  const stores = times.map((count) => filled(new MemoryStore(), count));
  const measured = (name: string, work: (store: MemoryStore, count: number) => unknown) => {
    const [small = 0, large = 0] = stores.map((store, at) => timeOf(() => work(store, times[at] ?? 0)));
    return { name, small, large };
  };
  const folder = mkdtempSync(join(tmpdir(), 'growth-'));
  try {
    for (const count of times) {
      const written = new MemoryStore({ journal: new Journal(join(folder, String(count))) });
      filled(written, count).close();
    }
    return [
      measured('running processes', (store) => passed({ store, user, now: new Date() }, {}, true)),
      measured('one customer, joined', (store) => store.aggregate('customer', WITH_CONTACTS)),
      measured('start', (_, count) => new MemoryStore({ journal: new Journal(join(folder, String(count))) }).close()),
    ];
  } finally {
    rmSync(folder, { recursive: true, force: true });
  }
}
