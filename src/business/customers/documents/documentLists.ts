/** The list of documents of a customer: found, made, checked and taken away. */
import { type FormValues, strict, whereForm } from '@/core/documents';
import { RequestFailure } from '@/core/request';
import { type Step, writeInSteps } from '@/core/steps';
import { trStr } from '@/core/utilsI18n';
import { fieldsOf } from '@/engine/rules/otherDocuments';
import { isMissing } from '@/files/checklists/PaperTable';
import type { CustomerId } from '../records';
import { readPapers } from './papers';
import {
  DOCUMENT_LISTS,
  type DocumentFlags,
  type DocumentList,
  type DocumentListFields,
  type FlowFlag,
  kindOfFlow,
  SCHEDULES,
} from './records';

interface Place {
  custId: CustomerId;
  applyId: string;
}

export const findList = async ({ custId, applyId }: Place): Promise<DocumentList | undefined> =>
  (await strict.getDocuments<DocumentList>({ ...DOCUMENT_LISTS, condition: { custId, applyId } }))[0];

interface Wanted extends Place {
  flowFlag?: FlowFlag;
  /** What the list keeps besides its rows. */
  values: DocumentFlags & Omit<DocumentListFields, 'custId' | 'applyId'>;
}

/** The customer's list for the application; made when there is none yet, and kept in step with what the application says. */
export async function ensureList({ custId, applyId, flowFlag, values }: Wanted): Promise<DocumentList> {
  const found = await findList({ custId, applyId });
  if (!found) return makeList({ custId, applyId, flowFlag, values });
  const { formData } = found.content;
  const changed = Object.entries(values).filter(
    ([name, value]) => value !== undefined && formData[name as keyof DocumentListFields] !== value,
  );
  if (!changed.length) return found;
  const news = Object.fromEntries(changed);
  await strict.updateFields(fieldsOf(DOCUMENT_LISTS, found.uniqueId, news));
  return { ...found, content: { ...found.content, formData: { ...formData, ...news } } };
}

/** Two who open an application at the same moment make the same list: the second call is refused, and reads the first's. */
async function makeList({ custId, applyId, flowFlag, values }: Wanted): Promise<DocumentList> {
  const id = `documentlist${custId}${applyId}`;
  const formData = { ...(await configuredRows()), ...values, custId, applyId };
  const document = { id, uniqueId: id, schemaUniqueCode: kindOfFlow(flowFlag).code, content: { formData } };
  await strict.createDocuments({ ...DOCUMENT_LISTS, documents: [document] }).catch((error) => {
    if (!(error instanceof RequestFailure) || error.kind !== 'refused') throw error;
  });
  const made = await findList({ custId, applyId });
  if (!made) throw new RequestFailure('missing');
  return made;
}

/** What new lists begin with. */
async function configuredRows(): Promise<FormValues> {
  const [configured] = await strict.getReleasedDocuments({
    collectionName: 'documentList_list',
    serviceName: 'credit',
    condition: { DocumentList: 'DocumentList' },
  });
  if (configured) return configured.content.formData;
  const said = trStr(
    '没有查询到资料管理配置的最新数据！！！',
    'Nobody has configured yet which documents customers hand in',
  );
  throw new RequestFailure('missing', { said });
}

/**
 * What is still missing of the documents that a customer has to hand in: a text for each group, none when all are there.
 * Rejects when that can't be found out.
 */
export async function checkCustomerDocumentListUpload(
  custId: CustomerId,
  applyId: string,
  getconfFlag?: unknown,
  flowFlag?: FlowFlag,
  uploadBusLinessRuleFlag?: unknown,
  uploadJudicialFlag?: unknown,
): Promise<string[]> {
  const place = { custId, applyId };
  const list = await findList(place);
  if (!list) return [trStr('没有保存资料清单，请保存', 'The list of documents was not saved yet, please save it')];
  const flags = { getconfFlag, uploadBusLinessRuleFlag, uploadJudicialFlag };
  const groups = await readPapers({ ...place, flowFlag, flags }, list);
  return groups.filter(({ papers }) => papers.some(isMissing)).map(({ group }) => trStr(...group.missing));
}

interface Participants {
  collectionName: string;
  field: string;
  /** Marks the customers that hand in documents. */
  mark: readonly [name: string, value: string];
}

const HANDS_IN = ['annualProvideInfo', '0'] as const;
const CHOSEN: Participants = {
  collectionName: 'limit_annual_choose',
  field: 'addCustomerChooseList',
  mark: HANDS_IN,
};
const PARTICIPANTS: Readonly<Record<string, Participants>> = {
  AnnualReview: { ...CHOSEN, field: 'annualCustomerChooseList' },
  Correct: { collectionName: 'flow_business_record', field: 'customerListAdd', mark: ['addState', '1'] },
};

/** Who hands in documents for an application on existing limits, or for new parties to it. */
async function participantsOf(applyId: string, flow?: FlowFlag): Promise<readonly CustomerId[]> {
  const { collectionName, field, mark } = PARTICIPANTS[flow ?? ''] ?? CHOSEN;
  const asked = { collectionName, serviceName: 'credit', condition: { applyId } };
  const [choice] = await strict.getDocuments(asked);
  const customers = (choice?.content.formData[field] ?? []) as (FormValues & { custId: CustomerId })[];
  return customers.filter((customer) => customer[mark[0]] === mark[1]).map(({ custId }) => custId);
}

/** Removes the lists of customers that no longer take part in an application, with their schedules. */
export async function deleteCustomerDocumentList(applyId: string, flow?: FlowFlag): Promise<void> {
  const condition = { applyId };
  const staying: readonly unknown[] = await participantsOf(applyId, flow);
  const lists = await strict.getDocuments<DocumentList>({ ...DOCUMENT_LISTS, condition });
  const ids = lists.filter(({ content }) => !staying.includes(content.formData.custId)).map(({ uniqueId }) => uniqueId);
  if (!ids.length) return;
  // A schedule is found by its list, which goes last: whoever tries again still finds what is left.
  await writeInSteps([
    ...ids.map(
      (documentId): Step => ({
        name: trStr('资料附表', 'schedules'),
        write: (how) =>
          strict.deleteDocumentsByCondition(
            {
              payLoad: {
                ...SCHEDULES,
                searchFactors: whereForm({ documentId }),
              },
            },
            how,
          ),
      }),
    ),
    {
      name: trStr('资料清单', 'lists of documents'),
      write: (how) => strict.deleteDocuments({ ...DOCUMENT_LISTS, ids }, how),
    },
  ]);
}
