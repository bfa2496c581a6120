/** From a limit to the documents on which it was granted. */
import { FLOW } from '@/business/credit/records';
import type { Call, SignedIn, Stored } from '../contract';
import { FILES } from '../fileRecords';
import { paramTable } from '../paramTable';
import { isOnLimits, OF_PROCESS } from './limitLife';

const GRANTS: readonly unknown[] = [FLOW.newCredit, FLOW.addition];

/** Customers, and whoever else has one of the roles that the firm has named. */
function readsNoReport({ internals: { store } }: Call, { isPartner, roleCodes }: SignedIn): boolean {
  const items = (paramTable(store, 'noCreditReport')?.content.formData.items ?? []) as { shortName?: string }[];
  return isPartner || items.some(({ shortName = '' }) => roleCodes.includes(shortName));
}

/**
 * The limit as it was granted or enlarged last, with the files of that process. Reviews and amendments give it other
 * applications, which have no such report.
 */
export function limitInformation(call: Call, limitId: unknown): Record<string, unknown>[] {
  const { store, user } = call;
  if (readsNoReport(call, user)) return [];
  const versions = store
    .all('limit_credit_info_his')
    .filter(({ uniqueId }) => uniqueId === limitId)
    .sort((one, other) => (other.version ?? 0) - (one.version ?? 0));
  const processes = store.all('flow_business_record').filter(({ content }) => isOnLimits(content.flowDefId));
  const flowsOf = ({ content }: Stored) =>
    processes.filter((one) => one.content.formData.applyId === content.formData.applyId);
  const granted = versions.find((version) => {
    const flows = flowsOf(version);
    return !flows.length || flows.some(({ content }) => GRANTS.includes(content.flowDefId));
  });
  if (!granted) return [];
  const { applyId } = granted.content.formData;
  const flow = flowsOf(granted).find(({ content }) => GRANTS.includes(content.flowDefId));
  // Of limits from before the processes, the application stands for its own.
  const flowID = flow?.uniqueId ?? applyId;
  const flowFile = store.all(FILES).filter(({ content: { formData } }) => {
    return formData.flowID === flowID && formData.catalogId === OF_PROCESS;
  });
  return [{ ...granted, applyId, flowID, flowCreatedTime: flow?.createdTime, catalogId: OF_PROCESS, flowFile }];
}
