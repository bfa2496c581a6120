/** Whoever secures a limit signs for it: the contracts, what companies have resolved about them, and their renewal. */

import type { Store } from '@backend/server/contract';
import { text } from '@backend/server/texts';
import {
  approval,
  opinion,
  type Station,
  sendBack,
  shown,
  submit,
  type UnitOfStation,
  unitOf,
  veto,
} from '@backend/workflow/definition';
import type { ContextFacts } from '@/workflow/context';
import {
  ACCESSORY,
  beginAccessories,
  beginRenewal,
  dropLeftOut,
  listContracts,
  listSigned,
  settleRenewal,
} from '../accessoryContracts';
import { demandSecured, renewSecured, renewSigned } from '../securedLimits';

/**
 * The label doubles as the key of the object that amounts returns, so a change of wording renames
 * the key too.
 */
const TOTAL = text(['额度总额', 'Total']);

/**
 * The total is read from the stored limit, not from the form being filled in. Number turns a
 * stored text such as "500000" into 500000. When no limit is found the result is an empty object,
 * so no total is given rather than a 0.
 */
const amounts = (store: Store, { creditUniqueId }: ContextFacts) => {
  const limit = store.find('limit_credit_info_res', String(creditUniqueId));
  return limit ? { [TOTAL]: Number(limit.content.formData.totalLimitAmount) } : {};
};

const SEALING = 'contracts/Sealing';
const DECISIONS = 'contracts/GuaranteeDecision';
/**
 * The order of the entries matters: LIST[2] is the page, which the subject uses as a key for what
 * that page writes.
 */
const LIST = ['accessoryList', ['合同清单', 'Contracts'], 'contracts/AccessoryList', 'contractAccessoryList'] as const;
const FILES = ['contractFiles', ['合同文件', 'Texts'], 'contracts/AccessoryFiles', 'accessoryContractFiles'] as const;
const list = shown(unitOf(LIST));
const files = shown(unitOf(FILES));

/**
 * Only the first argument is passed on to listContracts. The signing process spreads this object
 * and then sets its own onOpened, which wins because it comes last.
 */
const drawingUp: Partial<Station> = { onOpened: renewSecured, onSent: (sent) => listContracts(sent) };

/** The last station: the contracts that were decided on are sealed. */
const sealing = (...read: UnitOfStation[]): Partial<Station> => ({
  units: [...read, unitOf(['sealing', ['合同盖章', 'Seals'], SEALING]), opinion()],
  operations: [submit({ id: 'submitQS' }), sendBack(), veto()],
  onSent: listSigned,
});

/**
 * Both processes copy this, so isChosen can be added for the renewal alone.
 */
const subject = {
  key: 'contractListUniqueId',
  collection: 'contract_accessory_list',
  pages: { [SEALING]: 'accessorySealing' },
  parts: {
    contract_accessory_info: {
      field: 'contractListUniqueId',
      // What is sealed is what was decided on: the day of the signing is said in the list.
      pages: { [LIST[2]]: ACCESSORY, [DECISIONS]: 'guaranteeDecision', [SEALING]: { forms: [] } },
    },
  },
} as const;

/**
 * The two processes share subject, amounts and demands, and differ in how they begin and end. Only
 * the signing has the unit of contract files, so only its sealing station shows them.
 */
export const definitions = [
  approval({
    key: 'contractAccessoryProcess',
    name: ['担保合同签订流程', 'Signing of guarantees'],
    subject: { ...subject },
    unit: LIST,
    more: [['guaranteeDecision', ['担保决议', 'Resolutions'], DECISIONS], FILES],
    steps: [
      [1, ['合同制作', 'Drawing up'], ['Legal'], { ...drawingUp, onOpened: renewSigned }],
      [2, ['合同复核', 'Check of the contracts'], ['OPTL']],
      [3, ['合同用印', 'Sealing'], ['OP'], sealing(list, files)],
    ],
    amounts,
    keeps: { creditUniqueId: null },
    demands: demandSecured,
    onStart: beginAccessories,
    onEnd: dropLeftOut,
  }),
  approval({
    key: 'GuaranteeContractRenewal',
    name: ['担保合同续签流程', 'Renewal of guarantees'],
    subject: { ...subject, isChosen: true },
    unit: LIST,
    steps: [
      [1, ['续签申请', 'Renewal request'], ['Sales'], drawingUp],
      [2, ['法务审核', 'Legal check'], ['Legal']],
      [3, ['合同用印', 'Sealing'], ['OP'], sealing(list)],
    ],
    amounts,
    keeps: { creditUniqueId: null },
    demands: demandSecured,
    onStart: beginRenewal,
    onEnd: settleRenewal,
  }),
];
