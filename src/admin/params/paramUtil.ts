/**
 * Parameter types are the business code tables behind selects, labels and trees. Each is read once and then kept, until
 * one of its items is saved or the user signs out.
 */
import { createCacher } from '@/core/cacher';
import type { BusinessDocument } from '@/core/documents';
import { replyAs } from '@/core/documents/replies';
import { strictData, strictRequest } from '@/core/request';
import { isEnglish, trParam, trStr } from '@/core/utilsI18n';
import type { ParameterItem, ParamItem } from './types';

/** Stands for the items of a type that could not be read, where an empty list means that nobody configured any. */
export const UNREAD = Object.freeze([]) as unknown as ParamItem[];

const cacher = createCacher();

const readItems = cacher(async (typeName: string): Promise<ParamItem[] | undefined> => {
  try {
    const reply = await strictRequest(`/api/param/paramitems/typename/${encodeURIComponent(typeName)}`);
    return nodesOf(replyAs('list', reply) as ParameterItem[]);
  } catch (error) {
    console.error('调用方法时出错了', error);
    return undefined;
  }
});

/** All items of a type in the server's order, invalid ones included; `UNREAD` after a failure. */
const get = async (typeName: string): Promise<ParamItem[]> => (await readItems(typeName)) ?? UNREAD;

/** The same for whoever can't go on without them: rejects after a failure. */
export async function demandItems(typeName: string): Promise<ParamItem[]> {
  const items = await paramUtil.get(typeName);
  if (items !== UNREAD) return items;
  throw new Error(trStr('参数读取失败，请重试', 'The parameters could not be read, please try again'));
}

/** After a change of items or types: the next read asks the server. */
export const forgetParams = (): void => cacher.clear();

type Items = readonly ParameterItem[] | null | undefined;

/** The label of a stored code in the current language; a code without an item is its own label. */
function display(items: Items, code: unknown): string {
  const item = items?.find(({ name }) => isSameCode(name, code));
  if (item) return labelOf(item);
  return code ? String(code) : '';
}

/** The item of a code, or an empty record. */
const getParam = (items: Items, code: unknown): Partial<ParamItem> =>
  items?.find(({ name }) => isSameCode(name, code)) ?? {};

/** The item of a code with those above it, the top one first. */
export function pathTo(items: readonly ParamItem[], code: unknown): ParamItem[] {
  const path: ParamItem[] = [];
  let next = items.find(({ name }) => name === code);
  while (next && !path.includes(next)) {
    path.unshift(next);
    const { parentId } = next;
    next = items.find(({ id }) => String(id) === String(parentId));
  }
  return path;
}

/** The items as a tree. Those whose parents lead nowhere are not in it. */
const initTree = (items: readonly ParameterItem[]): ParamItem[] => rootsOf(nodesOf(items));

export const rootsOf = (nodes: readonly ParamItem[]): ParamItem[] =>
  nodes.filter(({ parentId }) => String(parentId) === '0');

/** The nodes below the first one with this code, looking level by level. */
function getShowTree(roots: readonly ParamItem[], code: unknown): ParamItem[] | undefined {
  for (let level = roots; level.length; level = level.flatMap(({ children }) => children)) {
    const found = level.find(({ name }) => isSameCode(name, code));
    if (found) return found.children;
  }
}

function nodesOf(items: readonly ParameterItem[]): ParamItem[] {
  const nodes = items.map(
    (item): ParamItem => ({
      ...item,
      // Read when it is shown, so that it follows the language and a dictionary that arrives later.
      get title() {
        return labelOf(item);
      },
      value: item.name,
      key: item.id,
      children: [],
    }),
  );
  const byId = new Map(nodes.map((node) => [String(node.id), node]));
  for (const node of nodes) byId.get(String(node.parentId))?.children.push(node);
  return nodes;
}

function labelOf(item: ParameterItem): string {
  // The icon legend keeps the name of an icon style where other types have the English label.
  const enName = item.enName?.startsWith('icon-') ? undefined : item.enName;
  if (isEnglish() && !enName && !/[\u4E00-\u9FA5]/.test(item.shortName)) return item.shortName;
  return trParam({ ...item, enName }) ?? '';
}

/** Documents hold codes as texts and as numbers; a number finds every way of writing it. */
const isSameCode = (name: string, code: unknown) =>
  typeof code === 'number' ? name !== '' && Number(name) === code : name === code;

export interface CatalogueNode extends Partial<BusinessDocument<{ parentId?: string; showName?: string }>> {
  id: string;
  children: CatalogueNode[];
}

/** The file catalogues as a tree, with a second root for the files of processes. */
function initTreefile(catalogues: readonly BusinessDocument<{ parentId?: string }>[]): CatalogueNode[] {
  const root = (id: string, showName: string): CatalogueNode => ({
    id,
    children: [],
    content: { formData: { showName } },
  });
  const top = root('root', 'root');
  const nodes = catalogues
    .filter(({ id }) => id !== 'root')
    .map((catalogue): CatalogueNode => ({ ...catalogue, children: [] }));
  const byId = new Map([top, ...nodes].map((node) => [node.id, node]));
  for (const node of nodes) byId.get(node.content?.formData.parentId ?? '')?.children.push(node);
  return [top, root('flowCatalog', '流程附件')];
}

/** The server's label of a code; rejects when it can't be had, for the caller to tell. */
export const converCodeToName = (paramType: string, paramCode: string): Promise<string> =>
  strictData(`/api/param/convertCodeToName?${new URLSearchParams({ paramType, paramCode })}`);

export const paramUtil = { get, display, getParam, initTree, getShowTree, initTreefile };
export default paramUtil;
