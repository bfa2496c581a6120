/** Loans that were paid out are repaid otherwise, or others stand in for them, with the contracts that this changes. */
import { ACCESSORY, listSigned } from '@backend/business/contracts/accessoryContracts';
import type { Store } from '@backend/server/contract';
import {
  approval,
  opinion,
  type Sent,
  type Station,
  sendBack,
  shown,
  submit,
  unitOf,
  veto,
} from '@backend/workflow/definition';
import { AMENDMENTS, asksFor, CHANGE } from '@/business/schedules/loanChanges';
import type { ContextFacts } from '@/workflow/context';
import {
  beginWithContracts,
  changesContracts,
  handInChanged,
  isResolvedOn,
  isToBeSealed,
  settleContracts,
} from '../amendedContracts';
import { amountsOfAmendment, demandAmendment, handInAmendment, remarksOnLate, settleAmendment } from '../amendments';
import { renewRequest } from '../security';

const amendment = unitOf(['amendment', ['变更申请', 'Request'], 'credit/PostLoanAmendment']);
/**
 * Whether the contracts must be filled in is decided by a function and not by a fixed flag, since
 * some requests leave the contracts as they are.
 */
const contracts = unitOf(['amendedContracts', ['变更合同', 'Contracts'], 'contracts/PostLoanContracts'], {
  required: changesContracts,
});
/**
 * Two conditions work on this unit: one says whether it is there at all, the other whether it must
 * be filled in.
 */
const resolutions = unitOf(['guaranteeDecision', ['担保决议', 'Resolutions'], 'contracts/GuaranteeDecision'], {
  required: isResolvedOn,
  // The context holds the kinds as one joined string that the process works out itself further
  // down. Without a kind, asksFor gets an empty text instead of the word "undefined".
  when: ({ applyType }) => asksFor({ applyType: String(applyType ?? '') }, CHANGE.guarantees),
});
/**
 * Belongs to step 4 alone. Its page is a key in the paper below, where the single contracts get no
 * forms on it.
 */
const sealing = unitOf(['amendedSealing', ['合同盖章', 'Seals'], 'contracts/PostLoanSealing']);
const filledIn = [amendment, contracts, resolutions];
/**
 * What steps 2 to 4 show of the request. Step 4 puts the sealing in front of it.
 */
const read = [...filledIn.map(shown), opinion()];

/**
 * A step takes one function on sending, so this joins two. The request goes first: if that throws,
 * the changed contracts aren't handed in.
 */
function handIn(sent: Sent): void {
  handInAmendment(sent);
  handInChanged(sent);
}

/**
 * Stored kinds may be one value or a list, and flattening treats both alike: 'a' stays 'a', ['a',
 * 'b'] becomes 'a,b', and a missing request or kind gives an empty text.
 */
const kindsOf = (store: Store, { applyId }: ContextFacts): string =>
  [store.find(AMENDMENTS, String(applyId))?.content.formData.applyType ?? []].flat().join();

/**
 * Spread into steps 1 to 3, so that the security request is renewed whenever one of them is
 * opened. Step 4 goes without it.
 */
const renewed: Partial<Station> = {
  onOpened({ store, context, user }) {
    const request = store.find(AMENDMENTS, String(context.applyId))?.content.formData ?? {};
    // Asks the stored request and not the context, so a kind chosen since the process last noted
    // its facts already counts. A request that isn't found is read as one without kinds.
    if (asksFor(request, CHANGE.guarantees)) renewRequest(store, AMENDMENTS, context.applyId, user.id);
  },
};

/**
 * Step 3 decides how the process goes on: it leads to step 4 only if isToBeSealed is exactly true,
 * and ends the process otherwise. That fact and applyType are worked out from the store by
 * "knows", so the branch doesn't depend on what a page has sent.
 */
export const definitions = [
  approval({
    key: 'postLoanAmendment',
    name: ['贷后变更流程', 'Change after funding'],
    subject: {
      key: 'applyId',
      collection: AMENDMENTS,
      form: 'postLoanAmendment',
      immaterial: ['remark'],
    },
    papers: [
      {
        key: 'contractListUniqueId',
        collection: 'contract_accessory_list',
        pages: {
          [contracts.page]: 'postLoanContractList',
          [sealing.page]: 'WorkoutContractSigning',
        },
        parts: {
          contract_accessory_info: {
            field: 'contractListUniqueId',
            pages: {
              [contracts.page]: ACCESSORY,
              [resolutions.page]: 'guaranteeDecision',
              [sealing.page]: { forms: [] },
            },
          },
        },
      },
    ],
    unit: ['amendment', ['变更申请', 'Request'], amendment.page, 'postLoanAmendment'],
    steps: [
      [1, ['变更申请', 'Request'], ['Sales'], { units: filledIn, onSent: handIn, ...renewed }],
      [2, ['部门负责人审批', 'Approval by the head of division'], ['SalesHead'], { units: read, ...renewed }],
      [
        3,
        ['运营复核', 'Check by operations'],
        ['OPTL'],
        {
          units: read,
          ...renewed,
          next: [{ to: 4, when: ({ context }) => context.isToBeSealed === true }, { to: 'end' }],
        },
      ],
      [
        4,
        ['合同用印', 'Sealing'],
        ['OP'],
        { units: [sealing, ...read], operations: [submit(), sendBack(), veto()], onSent: listSigned },
      ],
    ],
    keeps: { contractListUniqueId: null },
    // What is changed stands in the request, whatever its page has told the process.
    knows: (store, context) => ({ applyType: kindsOf(store, context), isToBeSealed: isToBeSealed(store, context) }),
    amounts: amountsOfAmendment,
    remarks: remarksOnLate,
    onStart: beginWithContracts,
    demands: demandAmendment,
    // Both get the same end, contracts before the request. If settling the contracts throws, the
    // request isn't settled either, so keep the order when adding a step.
    onEnd(end) {
      settleContracts(end);
      settleAmendment(end);
    },
  }),
];
