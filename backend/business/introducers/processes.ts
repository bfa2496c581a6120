/** Introducers are assessed, several together if need be, before the firm takes business from them. */
import { changeCustomer } from '@backend/business/customers/changing';
import { text } from '@backend/server/texts';
import {
  abort,
  approve,
  opinion,
  type ProcessDefinition,
  type ProcessEnd,
  type ProcessStart,
  sendBack,
  submit,
  type UnitOfStation,
  unitOf,
  veto,
} from '@backend/workflow/definition';
import { EngineFailure } from '@backend/workflow/failure';
import { runningRecords } from '@backend/workflow/records';
import { CHECKED, STATE } from '@/business/introducers/records';
import { idsIn } from '@/core/values';
import type { ContextFacts } from '@/workflow/context';

const assessment = unitOf(['IAAccessApplication', ['介绍人评估', 'Assessment'], 'introducers/Assessment']);
const shown: UnitOfStation = { ...assessment, page: 'introducers/AssessmentShown', required: false };
const checklist = unitOf(['IAChecklist', ['资料清单', 'Documents'], 'introducers/Checklist']);
const report = unitOf(['IAReportPageOffice', ['评估报告', 'Report'], 'files/Document'], {
  attributes: { templateSign: 'introducerReport', document: 'accessUniqueId' },
});
const toRead = (unit: UnitOfStation): UnitOfStation => ({
  ...unit,
  required: false,
  attributes: { ...unit.attributes, right: 'true' },
});

export const definitions: ProcessDefinition[] = [
  {
    key: 'introducerAccess',
    name: text(['介绍方准入流程', 'Admission of an introducer']),
    stations: [
      {
        act: 1,
        name: text(['准入申请', 'Application']),
        usersFrom: 'creator.id',
        roles: ['BD'],
        units: [assessment, checklist],
        operations: [submit(), abort()],
      },
      {
        act: 2,
        name: text(['部门负责人审批', 'Approval by the head of division']),
        roles: ['BDHead'],
        units: [shown, toRead(checklist), opinion()],
        operations: [approve(), sendBack(), veto()],
      },
      {
        act: 3,
        name: text(['CA', 'Credit analysis']),
        roles: ['CA'],
        units: [
          // What was applied for stands beside what risk management makes of it.
          { ...shown, id: 'IAApplied', name: text(['准入申请', 'Application']) },
          assessment,
          toRead(checklist),
          report,
          opinion(),
        ],
        operations: [submit(), sendBack(), veto()],
      },
      {
        act: 4,
        name: text(['风险总监审批', 'Approval by the CRO']),
        roles: ['CRO'],
        units: [toRead(report), shown, toRead(checklist), opinion()],
        operations: [approve(), sendBack(), veto()],
      },
    ],
    subject: {
      key: 'accessUniqueId',
      collection: 'introducer_assessment_info',
      pages: {
        [assessment.page]: {
          forms: ['fullAssessment', 'lightCheck', 'sellerDD'],
          besides: ['custIds', 'BpNumber', ...CHECKED],
          // The customers' records may say something else by now.
          isRenewed: true,
          isRepeated: true,
        },
      },
      parts: {
        introducer_checklist: { field: 'accessUniqueId', pages: { [checklist.page]: 'introducerChecklist' } },
      },
      follows: ['FirstSubmitTime'],
    },
    keeps: { custId: null, IntroducerStates: null },
    onStart,
    onEnd,
  },
];

const CUSTOMERS = 'customer_basic_info';

/** Customers who are being assessed are in one process only, also when their mark could not be written. */
function onStart({ definitionId, context, store }: ProcessStart): ContextFacts {
  const wanted = idsIn(context.custId);
  for (const { content } of runningRecords(store)) {
    if (content.flowDefId !== definitionId) continue;
    const taken = idsIn(content.formData.custId).find((id) => wanted.includes(id));
    if (!taken) continue;
    const { custName, custEnglishName = custName } = store.find(CUSTOMERS, taken)?.content.formData ?? {};
    throw new EngineFailure([`${custName}正在准入流程中`, `${custEnglishName} is being assessed already`]);
  }
  // They are marked once there is a process for them: a mark that is there already was left behind.
  const states = wanted.map((id) => {
    const { introducerState = '' } = store.find(CUSTOMERS, id)?.content.formData ?? {};
    return introducerState === STATE.assessed ? '' : introducerState;
  });
  return { custId: wanted.join(), IntroducerStates: states.map((state) => `${state},`).join('') };
}

/**
 * The good end admits the customers. Any other gives them back the state that they had before: a customer whose mark stayed
 * could never be assessed again. Only who is marked gets one back: only who looks after a customer can mark it.
 */
function onEnd({ outcome, context, record, store }: ProcessEnd): void {
  const by = record.createdUserId;
  // One was in no state before: its place stays.
  const before = String(context.IntroducerStates ?? '').split(',');
  for (const [at, id] of idsIn(context.custId).entries()) {
    const isMarked = store.find(CUSTOMERS, id)?.content.formData.introducerState === STATE.assessed;
    if (outcome !== 'approved' && !isMarked) continue;
    const introducerState = outcome === 'approved' ? STATE.admitted : (before[at] ?? '');
    changeCustomer(store, id, { introducerState }, { by });
  }
}
