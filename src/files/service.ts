/**
 * The file service: lists and deletes file records, uploads files, and brings stored and generated files to the user.
 * Files stand in forms, so no failure takes the screen away: the callers tell it.
 */
import { isNil, omit, omitBy } from 'lodash-es';
import { replyAs, strict, whereForm } from '@/core/documents';
import { fetchFile, getDefaultProps, RequestFailure, saveAs, sessionValue, strictRequest } from '@/core/request';
import { settings } from '@/core/settings';
import { isEmptyValue } from '@/core/values';
import type { FileExample, FileFields, FileRecord } from './types';

const FILES = { collectionName: 'webfs_file', serviceName: 'webfs' };

/** Rejects when the list could not be read: "no files" decides whether a step of a process is done. */
export const getFileList = (example?: FileExample): Promise<FileRecord[]> =>
  strict.getDocuments<FileRecord>({ ...FILES, condition: example?.content?.formData ?? {} });

/** The files of several owners, in one question where their conditions differ in a single value. */
export async function getFilesOfEach(conditions: readonly Partial<FileFields>[]): Promise<FileRecord[][]> {
  const [first = {}] = conditions;
  const [field, ...more] = Object.keys(first).filter((name) => conditions.some((one) => one[name] !== first[name]));
  if (!field || more.length) return Promise.all(conditions.map((formData) => getFileList({ content: { formData } })));
  const values = conditions.map((one) => one[field]);
  const searchFactors = [...whereForm(omit(first, field)), ...whereForm({ [field]: values }, 'in')];
  const files = await strict.getDocumentsByCondition<FileRecord>({ payLoad: { ...FILES, searchFactors } });
  return values.map((value) => files.filter(({ content }) => content.formData[field] === value));
}

/**
 * Whether a file belongs to what the condition says. Rejects when that can't be found out. What has no identity yet owns
 * no files, since a condition without a value would find those of everybody.
 */
export async function isUpload(condition: Partial<FileFields>): Promise<boolean> {
  if (!Object.values(condition).length || Object.values(condition).some(isEmptyValue)) return false;
  return (await getFileList({ content: { formData: condition } })).length > 0;
}

/** Rejects where the server keeps the file: it knows who may still delete it. */
export async function deleteFile(id: string): Promise<void> {
  if ((await deleteFiles(id)) > 0) return;
  const said = '该文件已提交或由他人上传，不能删除 / This file was handed in, or is somebody else’s: it stays';
  throw new RequestFailure('refused', { said, isWhole: true });
}

/** `ids` joined by "&ids=". Resolves with the number of files that are gone. */
export const deleteFiles = (ids: string): Promise<number> => deleteRecords('webfs_file', ids);

export async function deleteRecords(collectionName: string, ids: string): Promise<number> {
  const keys = ids.split('&ids=').filter(Boolean).map(encodeURIComponent);
  if (!keys.length) return 0;
  const path = `/api/webfs/documents?collectionName=${encodeURIComponent(collectionName)}&ids=${keys.join('&ids=')}`;
  const reply = replyAs('done', await strictRequest(path, { method: 'DELETE' })) as { count?: number } | undefined;
  // A server that doesn't count has removed them all.
  return reply?.count ?? keys.length;
}

/** The properties of an upload control, which tells of failed files; `links` become fields of the new file record. */
export const uploadProps = (links: Partial<FileFields> = {}) => ({
  ...getDefaultProps({ stays: true }),
  action: `${settings.nginxAddress}/api/webfs/fileupload`,
  name: 'file',
  // A form would send a missing value as the text "undefined".
  data: omitBy(links, isNil),
});

type PhoneDownload = (address: string, fileName: string, method?: 'POST') => void;

interface Road {
  method?: 'POST';
  body?: unknown;
  /** The file lies beside this page. */
  ownOrigin?: boolean;
}

/**
 * In the app its own downloader saves and opens the file; everywhere else the browser saves it. Stored files go through
 * the app only where `usePlus` says so, exports, which are asked for with POST, always.
 */
async function bring(path: string, fileName: string, { method, body, ownOrigin }: Road = {}): Promise<void> {
  const download = Reflect.get(globalThis, 'createDownloadTask') as PhoneDownload | undefined;
  const isForApp = 'phoneBridge' in globalThis && (settings.usePlus === '1' || method === 'POST');
  // The app's downloader sends no content.
  if (isForApp && download && !ownOrigin && !body) {
    const token = encodeURIComponent(sessionValue('currentToken'));
    return download(`${settings.nginxAddress}${path}&token=${token}`, fileName, method);
  }
  const file = await fetchFile(path, { method, body, ownOrigin });
  if (file) saveAs(file, fileName);
}

const query = (values: Record<string, string | undefined>) =>
  Object.entries(values)
    .map(([name, value]) => `${name}=${encodeURIComponent(value ?? '')}`)
    .join('&');

export const download = ({ id, filename }: { id: string; filename: string }): Promise<void> =>
  bring(`/api/webfs/filedownload?${query({ id })}`, filename);

interface StoredDownload {
  id: string;
  filename: string;
  typeName?: string;
  /** The collection that holds the file; without it, the files that the office-document control made. */
  tableName?: string;
}

export const pageDownload = ({
  id,
  filename,
  typeName,
  tableName = 'pageoffice_file',
}: StoredDownload): Promise<void> =>
  bring(`/api/webfs/appfiledownload?${query({ id, tableName })}`, withExtension(filename, typeName));

/** The names of made documents have none, but may hold a dot: "合同V1.2". */
const withExtension = (fileName: string, typeName = '') =>
  !typeName || fileName.toLowerCase().endsWith(`.${typeName.toLowerCase()}`) ? fileName : `${fileName}.${typeName}`;

export const pageofficedownload = ({ id, filename }: { id: string; filename: string }): Promise<void> =>
  bring(`/api/webfs/pageofficedownload?${query({ id })}`, filename, { ownOrigin: true });

interface RentDownload {
  objId: string;
  flowType: string;
  collectionName: string;
  fileName: string;
}

export const loadRentDownload = ({ objId, flowType, collectionName, fileName }: RentDownload): Promise<void> =>
  bring(`/api/rent/downLoadRent/${encodeURIComponent(objId)}?&${query({ flowType, collectionName })}`, fileName);

type LeasesDownload = Record<'leaseId' | 'leasePackageId' | 'packageName' | 'schemaCode', string>;

export const leasesDownload = ({ leaseId, leasePackageId, packageName, schemaCode }: LeasesDownload): Promise<void> =>
  bring(`/api/imexport/export?${query({ leaseId, leasePackageId, packageName, schemaCode })}`, '租赁物清单.xlsx', {
    method: 'POST',
  });

/** Documents that the server generated on an earlier request and keeps under a key. */
const generated =
  (path: string) =>
  ({ redisKey, fileName }: { redisKey: string; fileName: string }): Promise<void> =>
    bring(`${path}?${query({ redisKey })}`, fileName, { method: 'POST' });

export const CollectionDownload = generated('/api/archive/exportPDF');
/** Browsers say the key in the request itself, too; the app's downloader sends only an address. */
export const collectionReportDownload = ({ redisKey, fileName }: { redisKey: string; fileName: string }) =>
  'phoneBridge' in globalThis
    ? CollectionDownload({ redisKey, fileName })
    : bringMade('/api/archive/exportPDF', { redisKey }, fileName, redisKey);
export const paymentAdviceDownload = generated('/api/contract/downloadOne');
export const ExcelOrPdfDownload = generated('/api/archive/exportExcelOrPdf');

/** Files that the server makes when they are asked for; in the browser they lie beside this page. */
export const bringMade = (path: string, values: Record<string, string>, fileName: string, body?: unknown) =>
  bring(`${path}?${query(values)}`, fileName, { method: 'POST', body, ownOrigin: !('phoneBridge' in globalThis) });
