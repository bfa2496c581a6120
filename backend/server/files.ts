/** The bytes of uploaded files: one file each below the data folder, or in memory where nothing is kept. */
import { mkdirSync } from 'node:fs';
import { readFile, rename, rm, writeFile } from 'node:fs/promises';
import { join } from 'node:path';

export interface Files {
  /** Everything is on disk when this resolves. */
  write(id: string, content: Buffer): Promise<void>;
  read(id: string): Promise<Buffer | undefined>;
  remove(ids: readonly string[]): Promise<void>;
}

export function filesIn(dataDir: string): Files {
  if (dataDir === 'memory') return filesInMemory();
  const folder = join(dataDir, 'files');
  mkdirSync(folder, { recursive: true });
  // Ids come with requests; nothing but a plain name may reach the disk.
  const pathOf = (id: string) => join(folder, encodeURIComponent(id).replaceAll('.', '%2E'));
  return {
    async write(id, content) {
      const path = pathOf(id);
      const begun = `${path}.new`;
      try {
        await writeFile(begun, content, { flush: true });
        await rename(begun, path);
      } catch (error) {
        // On a full disk, half a file would leave no room for what others save.
        await rm(begun, { force: true });
        throw error;
      }
    },
    read: (id) =>
      readFile(pathOf(id)).catch((error: NodeJS.ErrnoException) => {
        if (error.code === 'ENOENT') return undefined;
        throw error;
      }),
    remove: async (ids) => void (await Promise.all(ids.map((id) => rm(pathOf(id), { force: true })))),
  };
}

function filesInMemory(): Files {
  const kept = new Map<string, Buffer>();
  return {
    write: async (id, content) => void kept.set(id, content),
    read: async (id) => kept.get(id),
    remove: async (ids) => ids.forEach((id) => void kept.delete(id)),
  };
}
