/*
 * Defines the approval by which a contract in force is changed. Sales enters the change,
 * operations has the agreements signed, and a second station checks them. The change is written to
 * the main contract's record, while the papers signed for it stand in a list of their own with its
 * contracts. Sending the first station runs handInSupplement, sending the second runs listSigned,
 * and the end runs settleSupplement.
 */
import { approval, opinion, sendBack, shown, submit, unitOf, veto } from '@backend/workflow/definition';
import { ACCESSORY, listSigned } from '../accessoryContracts';
import { beginSupplement, demandCover, handInSupplement, settleSupplement } from '../supplements';

/**
 * The third entry is the page, used below as the key of the forms written on it.
 */
const LIST = ['contracts', ['合同清单', 'Contracts'], 'contracts/DrawdownList'] as const;
const CHANGE = ['supplement', ['变更内容', 'What changes'], 'contracts/Supplement', 'factorSupplement'] as const;
const SIGNING = 'contracts/DrawdownSigning';
const signing = unitOf(['signing', ['合同签署', 'Signing'], SIGNING]);
/**
 * The signing station shows the change first and then the contracts, both only to be read.
 */
const read = [CHANGE, LIST].map((one) => shown(unitOf(one)));

export const definitions = [
  approval({
    key: 'SupplementaryAgreement',
    name: ['补充协议流程', 'Supplementary agreement'],
    subject: {
      key: 'factorUniqueId',
      collection: 'contract_main_info',
      form: 'factorSupplement',

      isChosen: true,
    },
    papers: [
      {
        key: 'contractListUniqueId',
        collection: 'contract_accessory_list',
        pages: { [LIST[2]]: 'contractList', [SIGNING]: 'contractSign' },
        parts: {
          contract_accessory_info: {
            field: 'contractListUniqueId',
            pages: { [LIST[2]]: ACCESSORY, [SIGNING]: { forms: [] } },
          },
        },
      },
    ],
    unit: CHANGE,
    more: [LIST],
    steps: [
      [1, ['变更申请', 'Request'], ['Sales'], { onSent: handInSupplement }],
      [
        2,
        ['补充协议签署', 'Signing'],
        ['OP'],
        {
          units: [...read, signing, opinion()],
          operations: [submit(), sendBack(), veto()],
          onSent: listSigned,
        },
      ],
      [3, ['运营复核', 'Check by operations'], ['OPTL'], { units: [shown(unitOf(CHANGE)), shown(signing), opinion()] }],
    ],
    keeps: { creditUniqueId: null, LimitUniqueId: null },
    demands: demandCover,
    onStart: beginSupplement,
    onEnd: settleSupplement,
  }),
];
