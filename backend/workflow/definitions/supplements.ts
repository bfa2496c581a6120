/*
 * Describes one process, the supplementary agreement, which decides on changed contract terms and
 * on the list of contracts that goes with them. Sales enters both, operations has the contracts
 * signed, and a last step checks the result. Units that one step fills in return in later ones as
 * pages to read, derived from the same constants.
 */
import { type Title, text } from '../../exampleTexts';
import { dropLeftOut } from '../accessoryContracts';
import { approval, opinion, sendBack, submit, type UnitOfStation, veto } from '../definition';
import { beginSupplement } from '../supplements';

/**
 * A const tuple, so that LIST[2] is known to be the page when the paper names it.
 */
const LIST = ['contracts', ['合同清单', 'Contracts'], 'contracts/DrawdownList'] as const;
const CHANGE = ['supplement', ['变更内容', 'What changes'], 'contracts/Supplement'] as const;
/**
 * Used by the paper, by the unit that signs and, with 'Shown' added, by the last check, so that
 * the three can't drift apart.
 */
const SIGNING = 'contracts/DrawdownSigning';
/**
 * Turns a unit to be filled in into one to read: shown(CHANGE) keeps the id 'supplement' and gets
 * the page 'contracts/SupplementShown'. Such a page has to exist for each unit passed in.
 */
const shown = ([id, name, page]: readonly [string, Title, string]): UnitOfStation => ({
  id,
  name: text(name),
  page: `${page}Shown`,
  required: false,
});
const signing: UnitOfStation = { id: 'signing', name: text(['合同签署', 'Signing']), page: SIGNING };

export const definitions = [
  approval({
    key: 'SupplementaryAgreement',
    name: ['补充协议流程', 'Supplementary agreement'],
    subject: {
      key: 'factorUniqueId',
      collection: 'contract_main_info',
      form: 'factorSupplement',
      decided: ['accountsReceivableList1', 'chargeList', 'supplementReason', 'startDate'],
      isChosen: true,
    },
    papers: [
      {
        key: 'contractListUniqueId',
        collection: 'contract_accessory_list',
        pages: [LIST[2], SIGNING],
        parts: { contract_accessory_info: 'contractListUniqueId' },
        decided: ['contractList'],
      },
    ],
    unit: CHANGE,
    more: [LIST],
    steps: [
      [1, ['变更申请', 'Request'], ['Sales']],
      [
        2,
        ['补充协议签署', 'Signing'],
        ['OP'],
        { units: [shown(CHANGE), shown(LIST), signing, opinion()], operations: [submit(), sendBack(), veto()] },
      ],
      [
        3,
        ['运营复核', 'Check by operations'],
        ['OPTL'],
        { units: [shown(CHANGE), { ...signing, page: `${SIGNING}Shown`, required: false }, opinion()] },
      ],
    ],
    keeps: { creditUniqueId: null, LimitUniqueId: null },
    onStart: beginSupplement,
    onEnd: dropLeftOut,
  }),
];
