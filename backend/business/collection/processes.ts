/** What collectors ask for, and who decides on it. */
import { approval, opinion, sendBack, shown, submit, unitOf } from '@backend/workflow/definition';
import { approvalOfSeveral, areFilledIn } from '@backend/workflow/several';
import { beginChecks, CHECKS } from './checks';
import { LATE, owedIn } from './customerProcesses';
import { areAddressed, areWritten, beginLetters, LETTERS, lettersOn, noteLetters, remarksOnPaid } from './letters';
import { beginLoanRelief, beginRelief, demandRelief, settleRelief } from './relief';
import { areGivenAway, beginTransfer, settleTransfer, TRANSFERS, transfersOn } from './transfers';

/** The late charges of which the customer is let off. */
const WAIVED = {
  subject: { key: 'waiveUniqueId', collection: 'lpc_waive_info', amount: 'applyWaiveAmount', immaterial: ['reason'] },
  demands: demandRelief,
  onEnd: settleRelief,
} as const;

/** Its own number is written once it is stored, and what is open is read anew. */
const APPLICATION = { forms: ['waiveApplication'], besides: ['waiveUniqueId', 'overdueAmount'] };
/**
 * Used only by `liquDamaRelief`: beside `relief` in its first step, and again through
 * `RELIEF_SHOWN` for both approvers. It is marked as not required, while `relief` is given no such
 * option.
 */
const details = unitOf(['waiveDetail', ['违约金明细', 'Late charges'], 'contracts/WaiveDetail'], { required: false });
/**
 * The waiver process repeats the id, name and page of this unit in its own `unit` list and adds
 * `APPLICATION` there, so a change to one of the three here reaches both places.
 */
const relief = unitOf(['relief', ['减免申请', 'Waiver application'], 'contracts/Relief']);
/**
 * Steps 2 and 3 of `liquDamaRelief` share this one object, so both approvers get the same units.
 * Only `relief` goes through `shown`; `details` is passed as it stands.
 */
const RELIEF_SHOWN = { units: [shown(relief), details, opinion()] };

/**
 * The `undefined` holds the fourth place, where the waivers put `APPLICATION`, so that
 * `areAddressed` lands in the fifth. Dropping it would shift the function into the wrong place.
 */
const letters = unitOf([
  'letters',
  ['催收函申请', 'Letters to customers'],
  'collection/Letters',
  undefined,
  areAddressed,
]);
/**
 * Comes in only at step 3, next to the letters in their `shown` form, and carries `areWritten`
 * where the application carries `areAddressed`.
 */
const files = unitOf(['letterFiles', ['函件附件', 'The letters'], 'collection/LetterFiles', undefined, areWritten]);

/**
 * Neither step of `caseTransfer` names units of its own, so this one reaches them through the
 * `units` of the process.
 */
const transfer = unitOf([
  'caseTransfer',
  ['案件移交', 'Hand-over of cases'],
  'collection/CaseTransfer',
  undefined,
  areGivenAway,
]);

/**
 * Step 3 makes a copy with `required: false` and spreads these `attributes` before adding `right`.
 * Without that inner spread the copy would lose `templateSign` and `document`, as the new object
 * replaces the old one whole.
 */
const report = unitOf(['visitReport', ['检查报告', 'Visit report'], 'files/Document'], {
  attributes: { templateSign: 'visitReport', document: 'custId' },
});
/**
 * The file types are one string parted by commas, not a list. The reviewer's copy overrides
 * `required` alone and so keeps them.
 */
const pictures = unitOf(['visitPictures', ['现场照片', 'Pictures'], 'files/Attachments'], {
  attributes: { allowType: 'pdf,jpg,png' },
});
const projects = unitOf(['projects', ['项目资料', 'Project documents'], 'contracts/AfterRentProjects'], {
  required: false,
});
/**
 * The kind goes into both the id and the condition, and the page into both the unit and
 * `areFilledIn`: 'lease' gives the id `checks-lease`, filled in on 'collection/LeasingChecks'.
 * Passing each once keeps the pairs in step.
 */
const checksOf = (kind: string, page: string) =>
  unitOf([`checks-${kind}`, ['检查信息', 'What was found'], page, undefined, areFilledIn(CHECKS, page)], {
    // An exact comparison with the `checkKind` that the process keeps: 'lease' fits the first unit
    // only, and the initial null fits neither.
    when: ({ checkKind }) => checkKind === kind,
  });
/**
 * Both kinds stand in every step of the check, and `when` picks between them. The words must match
 * the `checkKind` values that the process holds, or neither condition comes true.
 */
const checks = [checksOf('lease', 'collection/LeasingChecks'), checksOf('factoring', 'collection/FactoringChecks')];

/**
 * The two waivers spread `WAIVED` first, so they share subject, demands and ending and differ in
 * how they start and what they keep; a key written below the spread would override the shared one.
 * The other three go through `approvalOfSeveral`, with `LETTERS`, `TRANSFERS` or `CHECKS` as its
 * first argument. Step numbers need not begin at 1 or be without gaps: `LPCWaive` runs from 4 to
 * 6, and the check goes from 1 to 3.
 */
export const definitions = [
  approval({
    ...WAIVED,
    key: 'LPCWaive',
    name: ['逾期费减免流程', 'Waiver of late charges'],
    unit: ['lpcWaive', ['减免申请', 'Waiver application'], 'collection/LateChargeWaiver', APPLICATION],
    steps: [
      [4, ['减免申请', 'Waiver application'], ['Collector']],
      [5, ['部门负责人审批', 'Approval by the head of division'], ['SalesHead']],
      [6, ['财务总监审批', 'Approval by the CFO'], ['CFO']],
    ],
    keeps: { procInstId: null, loanId: null, loanNum: null, contractId: null, contractCode: null },
    onStart: beginLoanRelief,
  }),
  approval({
    ...WAIVED,
    key: 'liquDamaRelief',
    name: ['违约金减免流程', 'Relief of late charges on a contract'],
    unit: [relief.id, relief.name, relief.page, APPLICATION],
    steps: [
      [1, ['减免申请', 'Waiver application'], ['Collector'], { units: [relief, details] }],
      [2, ['部门负责人审批', 'Approval by the head of division'], ['SalesHead'], RELIEF_SHOWN],
      [3, ['财务总监审批', 'Approval by the CFO'], ['CFO'], RELIEF_SHOWN],
    ],
    keeps: { procInstId: null, loanId: null, contractId: null, contractCode: null },
    onStart: beginRelief,
  }),
  approvalOfSeveral(LETTERS, {
    key: 'JoxWaive',
    name: ['催收函流程', 'Letters to customers'],
    units: [letters],
    steps: [
      [1, ['催收函申请', 'Letters to customers'], ['Collector']],
      [2, ['法务审核', 'Legal check'], ['Legal']],
      [
        3,
        ['函件寄送', 'The letters go out'],
        ['Collector'],
        {
          usersFrom: 'creator.id',
          units: [shown(letters), files, opinion()],
          operations: [submit(), sendBack()],
        },
      ],
    ],
    keeps: { custIdList: null },
    onStart: beginLetters,
    figures: lettersOn,
    amounts: owedIn(LETTERS),
    remarks: remarksOnPaid,
    onEnd: noteLetters,
  }),
  approvalOfSeveral(TRANSFERS, {
    key: 'caseTransfer',
    name: ['案件移交流程', 'Hand-over of cases'],
    units: [transfer],
    steps: [
      [1, ['移交申请', 'Request'], ['Collector']],
      [2, ['风险总监审批', 'Approval by the CRO'], ['CRO']],
    ],
    keeps: { custIdList: null, custEntity: null, caseTransferId: null },
    onStart: beginTransfer,
    figures: transfersOn,
    amounts: owedIn(TRANSFERS, LATE),
    onEnd: settleTransfer,
  }),
  approvalOfSeveral(CHECKS, {
    key: 'afterRentCheckProcess',
    name: ['贷后检查流程', 'Check after the payout'],
    units: [report, pictures, ...checks, projects],
    steps: [
      [1, ['现场检查', 'Visit'], ['Collector']],
      [
        3,
        ['部门负责人复核', 'Review by the head of division'],
        ['SalesHead'],
        {
          units: [
            { ...report, required: false, attributes: { ...report.attributes, right: 'true' } },
            { ...pictures, required: false },
            ...checks.map(shown),
            projects,
            opinion(),
          ],
        },
      ],
    ],
    keeps: { custIdList: null, custId: null, checkYear: null, checkQuarter: null, checkKind: null },
    onStart: beginChecks,
  }),
];
