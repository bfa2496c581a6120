/**
 * Takes over what the enterprise-information service knows of a customer. What is new is stored first, and only then goes
 * what the service doesn't name: a step that breaks off loses nothing, and a second run adds nothing.
 */
import { get, isEqual } from 'lodash-es';
import { type BusinessDocument, strict } from '@/core/documents';
import { message } from '@/core/notices';
import { RequestFailure } from '@/core/request';
import { type Step, writeInSteps } from '@/core/steps';
import { trStr } from '@/core/utilsI18n';
import type { CustomerId } from '../records';
import { releaseChildren } from '../releasing';
import { changeSchedule } from './attachedSchedule';
import { type Answer, enterpriseDataApi } from './client';
import { type FieldMappingRow, mergeByMapping } from './mapping';
import {
  type EventConfig,
  eventConfigs,
  guaranteeConfig,
  managerConfig,
  type SyncStepConfig,
  shareholderConfig,
} from './tables';

/** Said of what is read, in both languages: it stands in the toasts and in front of a refusal. */
type Subject = readonly [chinese: string, english: string];

const GUARANTEES: Subject = ['对外担保', 'guarantees'];
const MANAGERS: Subject = ['高管', 'management'];
const SHAREHOLDERS: Subject = ['股东构成', 'shareholders'];
const EVENTS: Subject = ['重大事项', 'major events'];

/** Reads all four kinds of data, one after the other. A step that fails says so, and the next one has its turn. */
export async function syncEnterpriseInfo(customerId: CustomerId, customerName: string): Promise<void> {
  const owner = { id: customerId, name: customerName };
  const steps: [key: string, subject: Subject, run: () => Promise<number>][] = [
    ['syncGuarantees', GUARANTEES, () => syncGuarantees(customerId, customerName, guaranteeConfig())],
    ['syncSenior', MANAGERS, () => syncSenior(customerId, customerName, managerConfig(owner))],
    ['syncShareholder', SHAREHOLDERS, () => syncShareholder(customerId, customerName, shareholderConfig(owner))],
    ['syncMajorInfo', EVENTS, () => syncMajorInfo(customerId, customerName, eventConfigs(owner))],
  ];
  for (const [key, subject, run] of steps) {
    const toast = { key, duration: 0 };
    const [chinese, english] = [`读取"${customerName}"天眼查${subject[0]}数据`, `${subject[1]} of "${customerName}"`];
    message.loading({ ...toast, content: trStr(`${chinese}...`, `Reading the ${english} …`) });
    try {
      const count = await run();
      message.success({ ...toast, content: trStr(`${chinese}${count}条`, `Read the ${english}: ${count}`) });
    } catch (error) {
      // Whose session has ended knows it, and gets no further.
      if (error instanceof RequestFailure && error.told) return closeLater(steps.map(([name]) => name));
      const why = error instanceof Error ? error.message : String(error);
      message.error({ ...toast, content: trStr(`${chinese}失败：${why}`, `Could not read the ${english}: ${why}`) });
    }
  }
  closeLater(steps.map(([key]) => key));
}

/** The results stay together until they are read. */
function closeLater(keys: readonly string[]): void {
  setTimeout(() => {
    for (const key of keys) message.destroy(key);
  }, 5000);
}

const GUARANTEE_LIST = { list: 'ExternalGuarantee_list', flag: 'showExternalGuarantee' };

export async function syncGuarantees(id: CustomerId, name: string, config: SyncStepConfig): Promise<number> {
  const items = itemsOf(await enterpriseDataApi.guarantees(name), config, name, GUARANTEES);
  if (items.length) {
    const merge = (rows: object[]) => mergeByMapping(rows as Record<string, unknown>[], items, config.mergeConfigs);
    await changeSchedule(id, GUARANTEE_LIST, merge);
  }
  return items.length;
}

interface Manager {
  isFromTianYanCha?: boolean;
  idNum?: string;
}

/** Managers that somebody has entered stay if they are known by their identity number. */
export async function syncSenior(id: CustomerId, name: string, config: SyncStepConfig): Promise<number> {
  const senior = await enterpriseDataApi.seniorExecutive(name);
  const isKnown = Boolean(senior) && !isNothing(senior?.response?.result);
  const answer = isKnown ? senior : await enterpriseDataApi.staff(name);
  const items = itemsOf(answer, config, name, MANAGERS);
  const rows = (!isKnown && config.mergeConfigs2) || config.mergeConfigs;
  await takeOver<Manager>(
    id,
    MANAGER_RECORDS,
    items,
    rows,
    ({ isFromTianYanCha, idNum }) => !isFromTianYanCha && !idNum,
  );
  return items.length;
}

/** The service's list replaces ours; who stands in both stays the same record. */
export async function syncShareholder(id: CustomerId, name: string, config: SyncStepConfig): Promise<number> {
  const items = itemsOf(await enterpriseDataApi.shareholders(name), config, name, SHAREHOLDERS);
  await takeOver(id, SHAREHOLDER_RECORDS, items, config.mergeConfigs, () => true);
  return items.length;
}

/** Events only ever come on top. */
export async function syncMajorInfo(id: CustomerId, name: string, configs: readonly EventConfig[]): Promise<number> {
  const found: [items: unknown[], rows: readonly FieldMappingRow[]][] = [];
  let unanswered = 0;
  for (const { apiName, tianYanChaDataSourceLocation: place, mergeConfigs } of configs) {
    const answer = await enterpriseDataApi[apiName](name);
    if (!answer) unanswered += 1;
    const listed: unknown = get(answer, place);
    // Of this kind there is one event at most.
    const items = apiName === 'briefCancel' && !isNothing(listed) ? [listed] : listed;
    if (Array.isArray(items)) found.push([items, mergeConfigs]);
  }
  const count = found.reduce((sum, [items]) => sum + items.length, 0);
  await change(id, EVENT_RECORDS, async (records) => {
    for (const [items, rows] of found) await mergeByMapping(records, items, rows);
    return [];
  });
  if (!unanswered) return count;
  throw new Error(
    trStr(
      `${unanswered}类数据请求失败，其余${count}条已读取`,
      `${unanswered} kinds were not answered, ${count} others were read`,
    ),
  );
}

/** A refusal, or no answer, is no empty list. */
function itemsOf(answer: Answer | undefined, config: SyncStepConfig, name: string, subject: Subject): unknown[] {
  const { error_code: code, reason = '' } = answer?.response ?? {};
  if (!answer?.response) throw new Error(trStr('请求失败', 'The service did not answer'));
  if (code !== 0) throw new Error(trStr(`${name}${subject[0]}${reason}`, `${name}, ${subject[1]}: ${reason}`));
  const items: unknown = get(answer, config.tianYanChaDataSourceLocation);
  return Array.isArray(items) ? items : [];
}

const isNothing = (result: unknown) =>
  !result || (typeof result === 'object' && !Object.keys(result).length) || get(result, 'total') === 0;

interface Records {
  collectionName: string;
  serviceName: string;
  /** The template of the records, by which they are released. */
  code: string;
}

const records = (collectionName: string, code: string): Records => ({ collectionName, code, serviceName: 'customer' });
const MANAGER_RECORDS = records('customer_manage_info', 'manageInfo');
const SHAREHOLDER_RECORDS = records('customer_shareholder_info', 'shareholderInfo');
const EVENT_RECORDS = records('customer_majorInfo_info', 'majorInfo');

/** Stores the items, then removes what they don't name, as far as that `mayGo`. An empty list says nothing. */
const takeOver = async <F extends object>(
  id: CustomerId,
  place: Records,
  items: unknown[],
  rows: readonly FieldMappingRow[],
  mayGo: (formData: F) => boolean,
): Promise<void> => {
  if (!items.length) return;
  await change<F>(id, place, async (stored) => {
    const left = [...stored];
    const named = new Set(await mergeByMapping(stored, items, rows, true));
    return left.filter((record) => !named.has(record) && mayGo(record.content.formData));
  });
};

type Stored<F extends object> = BusinessDocument<F> & Record<string, unknown>;

/**
 * Stores what `merge` changes in the customer's records, removes those that it answers and releases the rest, as after
 * any change of a customer's lists.
 */
async function change<F extends object>(
  customerUniqueId: CustomerId,
  { code, ...place }: Records,
  merge: (records: Stored<F>[]) => Promise<Stored<F>[]>,
): Promise<void> {
  const stored = await strict.getDocuments<Stored<F>>({ ...place, condition: { customerUniqueId } });
  const before = new Map(stored.map(({ id, content }) => [id, structuredClone(content)]));
  const gone = await merge(stored);
  const changed = stored.filter((record) => !gone.includes(record) && !isEqual(record.content, before.get(record.id)));
  const steps: Step[] = [];
  if (changed.length) {
    steps.push({
      name: trStr('保存', 'storing them'),
      write: (how) => strict.upsertDocuments({ ...place, documents: changed }, how),
    });
  }
  if (gone.length) {
    steps.push({
      name: trStr('删除已不存在的', 'removing the former ones'),
      write: (how) => strict.deleteDocuments({ ...place, ids: gone.map(({ id }) => id) }, how),
    });
  }
  if (!steps.length) return;
  const release = () => releaseChildren(customerUniqueId, [code]);
  await writeInSteps([...steps, { name: trStr('发布', 'releasing them'), write: release }]);
}
