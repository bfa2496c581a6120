/** What the window of a document asks the local back end. */
import { createOnce, fetchFile, RequestFailure, strictRequest } from '@/core/request';

const ADDRESS = '/api/archive/officeDocument';

export interface Version {
  fileVersion: number;
  /** The name of who saved it; a version that nobody changed has none. */
  changedBy?: string;
  changedTime?: string;
}

export interface OpenDocument extends Version {
  id: string;
  tableName: 'webfs_file' | 'pageoffice_file';
  name: string;
  typeName: string;
  earlier: Version[];
  mayChange: boolean;
}

/** `query` holds the key of a request, or the id of a stored file. */
export const findDocuments = (query: string): Promise<OpenDocument[]> =>
  strictRequest<OpenDocument[]>(`${ADDRESS}?${query}`);

const fileQuery = (values: Record<string, string | number>) =>
  new URLSearchParams(Object.entries(values).map(([name, value]) => [name, String(value)]));

/** Nothing after a failure, which the user was told of. */
export const readFile = ({ id, tableName }: OpenDocument): Promise<Blob | undefined> =>
  fetchFile(`/api/webfs/appfiledownload?${fileQuery({ id, tableName })}`);

export const readEarlier = ({ id }: OpenDocument, { fileVersion }: Version): Promise<Blob | undefined> =>
  fetchFile(`${ADDRESS}/earlier?${fileQuery({ id, fileVersion })}`);

/**
 * Resolves with `isLate` and the newest version when somebody else has saved one meanwhile. A save whose answer was lost
 * is no such one: `changes` tells whether more was typed since.
 */
export async function saveFile(
  document: OpenDocument,
  { file, changes }: { file: Blob; changes: unknown },
  query: string,
): Promise<{ isLate: boolean; newest: OpenDocument }> {
  const body = new FormData();
  body.set('file', file, `${document.name}.docx`);
  const store = ({ id, fileVersion }: OpenDocument, once?: object) => {
    const path = `${ADDRESS}?${query}&${fileQuery({ id, fileVersion })}`;
    return strictRequest<OpenDocument>(path, { method: 'PUT', body, once });
  };
  try {
    return { isLate: false, newest: await createOnce(document, changes, () => store(document, document), store) };
  } catch (error) {
    if (!(error instanceof RequestFailure) || error.code !== 409) throw error;
    return { isLate: true, newest: (error.details.body as { data: OpenDocument }).data };
  }
}
