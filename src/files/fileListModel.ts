import { serviceModel } from '@/core/store/serviceModel';
import { getFileList } from './service';
import type { FileExample, FileRecord } from './types';

interface Query {
  _data: FileExample;
  callback?: (files: FileRecord[]) => void;
}

/** A model that keeps the files of the last query. It resolves with nothing, and calls nobody back, after a failure. */
export const fileListModel = (namespace: string) =>
  serviceModel(namespace, { filesList: [] as FileRecord[] }, ({ ask, put }) => {
    const list = ask(({ _data }: Query) => getFileList(_data), { keep: 'filesList' });
    return {
      async apiGetFileList(query: Query): Promise<FileRecord[] | undefined> {
        const files = await list(query);
        // The files of the query before belong to something else.
        if (!files) put({ filesList: [] });
        return files;
      },
    };
  });
