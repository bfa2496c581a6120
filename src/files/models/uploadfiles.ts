/** The catalogues in which files are kept, and the files of the chosen one. */
import { type CatalogueNode, paramUtil } from '@/admin/params/paramUtil';
import { strict } from '@/core/documents';
import { getState } from '@/core/store';
import { type ShapeOf, serviceModel } from '@/core/store/serviceModel';
import { deleteFile, deleteRecords, getFileList } from '../service';
import type { CatalogueRecord, FileExample, FileRecord } from '../types';

const state = {
  /** Two roots: "root" with all catalogues below it, and "flowCatalog" for the files of processes. */
  newTree: [] as CatalogueNode[],
  catalogueList: [] as CatalogueRecord[],
  filesList: [] as FileRecord[],
  /** The keys chosen in the tree. */
  showId: [] as string[],
  newfilesList: [] as FileRecord[],
};

const readCatalogues = () =>
  strict.getDocumentsByCondition<CatalogueRecord>({
    payLoad: { serviceName: 'webfs', collectionName: 'fileManagement' },
  });

/** Screens that ask for the tree at the same moment share one call. */
let reading: Promise<CatalogueRecord[]> | undefined;
function readOnce(): Promise<CatalogueRecord[]> {
  reading ??= readCatalogues().finally(() => {
    reading = undefined;
  });
  return reading;
}

const uploadfiles = serviceModel(
  'uploadfiles',
  state,
  ({ ask, done }) => {
    const keepTree = {
      keep: (catalogueList: CatalogueRecord[]) => ({ catalogueList, newTree: paramUtil.initTreefile(catalogueList) }),
    };
    const load = done((_: Loaded) => readOnce(), keepTree);
    const list = ask(({ _data }: { _data: FileExample }) => getFileList(_data), { keep: 'filesList' });
    return {
      /** Loads the tree unless it is there; false when it could not be read. */
      async selectAll(payload?: Loaded): Promise<boolean> {
        if (!getState().uploadfiles.newTree.length) return load(payload);
        payload?.callback?.();
        return true;
      },
      /** Reads the tree anew, after a catalogue was added or changed. */
      reload: load,
      apiGetFileList: list,
      apiDeleteFile: done(
        ({ _data }: Deletion) => deleteFile(_data.deleteId).then(() => getFileList(_data.selectData)),
        {
          keep: 'filesList',
        },
      ),
      apiDeleteCatalog: done(
        ({ _data }: Deletion) => deleteRecords('fileManagement', _data.deleteId).then(readCatalogues),
        keepTree,
      ),
    };
  },
  {
    changeShowId: (before: typeof state, showId: string[]) => ({ ...before, showId }),
  },
);

type Loaded = { callback?: () => void } | undefined;

interface Deletion {
  /** Ids joined by "&ids=". */
  _data: { deleteId: string; selectData?: FileExample };
}

declare module '@/core/store' {
  interface Models {
    uploadfiles: ShapeOf<typeof uploadfiles>;
  }
}
export default uploadfiles;
