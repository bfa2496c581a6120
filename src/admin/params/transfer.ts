/** Parameter types move between installations as files. Those of a single type only show what is in it. */
import { clearAllCacher } from '@/core/cacher';
import { message } from '@/core/notices';
import { saveAs, strictData, strictRequest } from '@/core/request';
import { dispatch, getState } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import type { ParameterItem, ParameterType } from './types';

/**
 * One type in a file. `typesIn` tells parameter files by these two keys, so renaming one makes
 * files exported earlier unreadable.
 */
interface Exported {
  param: ParameterType;
  paramItem: ParameterItem[];
}

/**
 * The path comes first and gives a function that posts its body there: `take('parameter')` posts
 * to `/api/param/import/parameter`.
 */
const take =
  <T>(path: string) =>
  (body: T): Promise<unknown> =>
    strictData(`/api/param/import/${path}`, { method: 'POST', body });

/** Takes the types with their items, all or none of them. */
export const daoruParmas = take<readonly Exported[]>('parameters');
export const daoruOneParma = take<Exported>('parameter');

const save = (content: unknown, name: string) => saveAs(new Blob([JSON.stringify(content, null, 2)]), `${name}.json`);

export async function exportType(param: ParameterType): Promise<void> {
  // The name is encoded because it is a single segment of the path; a slash in it would otherwise
  // split it.
  const path = `/api/param/paramitems/typename/${encodeURIComponent(param.typeName)}`;
  save({ param, paramItem: await strictRequest(path) }, param.name);
}

export const exportTypes = async (params: readonly ParameterType[]): Promise<void> =>
  save(await contentOf(params), `${trStr('参数', 'Code tables')}-${trStr('导出查询结果', 'Export')}`);

/** The file begins with a list of what is in it. */
export async function contentOf(params: readonly ParameterType[]): Promise<[header: object, ...types: Exported[]]> {
  // Types "A" and "B" give "A,B", one request for both. An empty selection gives the empty text,
  // and then nothing is asked.
  const names = params.map(({ typeName }) => typeName).join();
  const items = names
    ? await strictRequest<ParameterItem[]>(`/api/param/paramItems/typeNames/${encodeURIComponent(names)}`)
    : [];
  // A type "Currency" with the `typeName` "ccy" and no `alteredTime` gives `{ size: 1, Currency:
  // ",ccy" }`. `size` is also how `typesIn` knows the header.
  const header = {
    size: params.length,
    ...Object.fromEntries(params.map(({ name, alteredTime = '', typeName }) => [name, `${alteredTime},${typeName}`])),
  };
  // The reply mixes the items of all the types, so they are sorted back by `typeName`. A type
  // without items keeps an empty list, which `typesIn` still accepts.
  const types = params.map((param) => ({
    param,
    paramItem: items.filter(({ typeName }) => typeName === param.typeName),
  }));
  return [header, ...types];
}

/** False when the file isn't one of several types, or the server refused it. */
export async function importTypes(file: File): Promise<boolean> {
  if (!/\.json$/i.test(file.name)) message.warning(`${trStr('请导入json格式模板', 'This should be a json file')}！`);
  const types = typesIn(await file.text());
  if (!types) {
    message.warning(
      `${trStr(
        '参数文件数据格式有问题，请将参数文件发送至开发人员检查',
        'The content of the file is not that of parameters. Please have it checked by the developers',
      )}！`,
    );
    return false;
  }
  // The caches are cleared only once the import has resolved; a rejected one leaves them and the
  // store as they were.
  await daoruParmas(types);
  message.success(`${trStr('导入成功', 'Imported')}！`);
  clearAllCacher();
  // The selects of open screens follow.
  const known = types.map(({ param }) => param.typeName).filter((typeName) => typeName in getState().params);
  // Only types that the store holds already are read again; when it holds none of them, nothing is
  // dispatched.
  if (known.length) await dispatch({ type: 'params/getParamItems', paramCode: known });
  return true;
}

function typesIn(text: string): Exported[] | undefined {
  let content: unknown;
  try {
    content = JSON.parse(text);
  } catch {
    return undefined;
  }
  if (!Array.isArray(content)) return undefined;
  const [first, ...others] = content as (Partial<Exported & { size: number }> | null)[];
  // `[{ size: 2, … }, A, B]` gives `[A, B]`, while a list without a header is taken whole.
  const types = first && 'size' in first ? others : content;
  const [one] = types as Partial<Exported>[];
  // An empty list or a header alone leaves `one` undefined, so it doesn't count as a parameter
  // file.
  return one?.param && one.paramItem ? (types as Exported[]) : undefined;
}
