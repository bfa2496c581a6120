/** From a limit to the documents on which it was granted. */
import { FILES } from '@backend/files/tables';
import type { TemplateText } from '@backend/office/making';
import type { Owned } from '@backend/server/collectionRules';
import type { Call, SignedIn, Store, Stored } from '@backend/server/contract';
import { allBy, firstBy } from '@backend/store/finding';
import { paramTable } from '@backend/store/paramTable';
import { processes } from '@backend/workflow/records';
import { worksOn } from '@backend/workflow/sight';
import { FLOW } from '@/business/credit/records';
import { nameOfState } from '@/workflow/states';
import { isOnLimits, OF_PROCESS, runningFlowsOf } from './limitLife';

const byApplication = allBy(({ content }) => content.formData.applyId);

/**
 * With what an application began. It names limits when they were in force already; of one without a process, from before
 * there were any, the application itself stands for it.
 */
export function beginningOf(store: Store, applyId: unknown) {
  const isNew = !store.find('limit_credit_apply', String(applyId))?.content.formData.limitIds;
  const flows = byApplication(store.all('flow_business_record'), applyId).filter(({ content }) =>
    isOnLimits(content.flowDefId),
  );
  const flow = isNew ? flows.find(({ content }) => content.flowDefId === FLOW.newCredit) : flows[0];
  const flowDefId = isNew ? FLOW.newCredit : flow?.content.flowDefId;
  const isGrant = isNew || flowDefId === FLOW.addition;
  return { flow, flowDefId, isGrant, flowID: String(flow?.uniqueId ?? applyId) };
}

/** What became of an application. Cases that were never kept are long over. */
export function stateOf({ internals }: Call, flow: Stored | undefined): string {
  const known = flow && processes.find(internals.store, flow.id)?.state;
  return known ? nameOfState(known) : flow?.content.flowState === 'R' ? '处理中' : '已完成';
}

/** Customers, and whoever else has one of the roles that the firm has named. */
export function readsNoReport(store: Store, { isPartner, roleCodes }: SignedIn): boolean {
  const items = (paramTable(store, 'noCreditReport')?.content.formData.items ?? []) as { shortName?: string }[];
  return isPartner || items.some(({ shortName = '' }) => roleCodes.includes(shortName));
}

/** What the firm writes about a limit before it decides: where it is filed, and the pages on which it is written and read. */
const WRITTEN = {
  limit_credit_request: { directory: 'request', pages: ['credit/Requests', 'credit/RequestsShown'] },
  limit_credit_report: { directory: 'report', pages: ['credit/Reports', 'credit/ReportsShown'] },
} as const;
export type WrittenOnLimit = keyof typeof WRITTEN;

/** Whether that stays hidden from the user: not the own work, nor what a step at hand shows. Customers never read it. */
export function isBarred(
  { store, user }: { store: Store; user: SignedIn },
  written: WrittenOnLimit,
  applyId: unknown,
  writtenBy?: string,
): boolean {
  if (!readsNoReport(store, user)) return false;
  if (user.isPartner) return true;
  const { pages } = WRITTEN[written];
  return writtenBy !== user.id && !runningFlowsOf(store, applyId).some(({ id }) => worksOn({ store, user }, id, pages));
}

const templateBy = firstBy(({ uniqueCode }) => uniqueCode);

/** Which of them a file tells: where it is filed says so, or what its text was filled with. */
export function writtenIn(store: Store, { content: { formData } }: Owned): WrittenOnLimit | undefined {
  const templates = store.all('sys_template');
  const { lists = {} } = (templateBy(templates, formData.templateSign)?.content ?? {}) as TemplateText;
  const filledWith = Object.values(lists).map(({ form }) => templateBy(templates, form)?.content.collectionName);
  return (Object.keys(WRITTEN) as WrittenOnLimit[]).find(
    (name) =>
      formData.directoryId === WRITTEN[name].directory ||
      filledWith.includes(name) ||
      store.find(name, String(formData.uniqueId ?? '')),
  );
}

/**
 * The limit as it was granted or enlarged last, with the files of that process. Reviews and amendments give it other
 * applications, which have no such report.
 */
export function limitInformation(call: Call, limitId: unknown): Record<string, unknown>[] {
  const { store, user, internals } = call;
  if (readsNoReport(internals.store, user)) return [];
  const granted = store
    .all('limit_credit_info_his')
    .filter(({ uniqueId }) => uniqueId === limitId)
    .sort((one, other) => (other.version ?? 0) - (one.version ?? 0))
    .find(({ content }) => beginningOf(store, content.formData.applyId).isGrant);
  if (!granted) return [];
  const applyId = String(granted.content.formData.applyId);
  const { flow, flowID } = beginningOf(store, applyId);
  const flowFile = store.all(FILES).filter(({ content: { formData } }) => {
    return formData.flowID === flowID && formData.catalogId === OF_PROCESS;
  });
  return [{ ...granted, applyId, flowID, flowCreatedTime: flow?.createdTime, catalogId: OF_PROCESS, flowFile }];
}
