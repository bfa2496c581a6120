/** Turns what an outside register lists into records, and finds those that are stored already. */
import { get, isEqual, mergeWith, set } from 'lodash-es';
import { now } from '@/core/clock';
import { evaluate } from '@/core/expressions';
import { signedInUser } from '@/core/user';

export type Item = Record<string, unknown>;
type StoredRecord = Record<string, unknown>;

interface TransformContext {
  /** The item; a transformer may add to it what later rows read. */
  src: Item;
  srcList: readonly Item[];
  /** The record, and its key, as the rows before this one have made them. */
  transformed: StoredRecord;
  distinct: StoredRecord;
  config: FieldMappingRow;
  configs: readonly FieldMappingRow[];
  destList: StoredRecord[];
}

export type Transformer = (value: unknown, context: TransformContext) => unknown;

/** Where one value of a record comes from. The rows of a table run in their order. */
export interface FieldMappingRow {
  /** A path in the record: "content.formData.name". */
  targetFieldLocation: string;
  /** A path in the item; the empty text reads nothing. */
  sourceFieldLocation: string;
  /** Stands in place of a value of the item. */
  sourceData?: unknown;
  /** Changes the value, or is a text with places for values of the item: "${name}". */
  transfomer?: Transformer | string;
  /** Records with the same values here are the same. */
  isDistinctField?: boolean;
}

const isPresent = (value: unknown) => Boolean(value) || value === 0;

/**
 * Merges items into stored records, which change in place, and answers all of them; with `returnTouched` those that stand
 * for the items, in their order. A record that is found again stays the one that it is and takes over the new values.
 */
export async function mergeByMapping(
  destList: StoredRecord[],
  srcList: unknown,
  configs: readonly FieldMappingRow[],
  returnTouched = false,
): Promise<StoredRecord[]> {
  const touched: StoredRecord[] = [];
  for (const src of Array.isArray(srcList) ? (srcList as Item[]) : []) {
    const { transformed, distinct, keys } = await convert(src, { srcList: srcList as Item[], configs, destList });
    const found = keys.length
      ? destList.find((record) => keys.every((path) => isEqual(get(record, path), get(distinct, path))))
      : undefined;
    if (found) {
      const { id, uniqueId, commitId, ...values } = transformed;
      mergeWith(found, values, (_, value: unknown) => (Array.isArray(value) ? value : undefined));
    } else destList.push(transformed);
    touched.push(found ?? transformed);
  }
  return returnTouched ? touched : destList;
}

async function convert(src: Item, lists: Pick<TransformContext, 'srcList' | 'configs' | 'destList'>) {
  const transformed: StoredRecord = {};
  const distinct: StoredRecord = {};
  const keys: string[] = [];
  for (const config of lists.configs) {
    const { targetFieldLocation: target, sourceFieldLocation: source, sourceData, isDistinctField } = config;
    const given: unknown = isPresent(sourceData) ? sourceData : source && get(src, source);
    const value = await convertedValue(given, { src, transformed, distinct, config, ...lists });
    if (!isPresent(value)) continue;
    set(transformed, target, value);
    if (!isDistinctField) continue;
    set(distinct, target, value);
    keys.push(target);
  }
  return { transformed, distinct, keys };
}

/** One value that can't be converted doesn't cost the others: it stays as the register wrote it. */
async function convertedValue(value: unknown, context: TransformContext): Promise<unknown> {
  const { transfomer } = context.config;
  if (!transfomer) return value;
  try {
    return typeof transfomer === 'string' ? filled(transfomer, context.src) : await transfomer(value, context);
  } catch (error) {
    console.error('字段转换出错', context.config, context.src, error);
    return value;
  }
}

const filled = (text: string, item: Item): string =>
  text.replace(/<%=(.+?)%>|\$\{(.+?)\}/g, (_, one?: string, other?: string) =>
    String(evaluate((one ?? other ?? '').trim(), item) ?? ''),
  );

const time: Transformer = () => String(now().valueOf());
const user: Transformer = () => signedInUser().currentUser?.id;

const computed = (targetFieldLocation: string, transfomer: Transformer): FieldMappingRow => ({
  targetFieldLocation,
  sourceFieldLocation: '',
  transfomer,
});

/** What ends the table of documents: each arrives as the released first version of itself. */
export const standardDocumentRows: readonly FieldMappingRow[] = [
  computed('commitId', (_, { transformed }) => `${transformed.id}_1`),
  computed('status', () => 'RELEASE'),
  computed('version', () => '1'),
  computed('createdTime', time),
  computed('alteredTime', time),
  computed('createdUserId', user),
  computed('schemaUniqueCode', () => 'tianyancha'),
  computed('alteredUserId', user),
];
