/**
 * A repayment plan in segments, each from its first to its last term. They follow each other without a gap: whoever moves
 * one end of a segment moves its neighbour along.
 */
import type { FormValues } from '@/core/documents';
import { readAmount } from '@/core/money';
import { changeDocument } from '@/engine/rules/changeDocument';
import type { ProcessorCall, Rules, RuleTitles } from '@/engine/rules/pluginContract';

/** The list of segments that belongs to each algorithm of repayment. */
type Lists = Readonly<Record<string, string>>;

const COMBINATIONS: Lists = { 1: 'combinationRepaymentWay', 3: 'fiexedCapital' };
const PAY_DETAILS: Lists = { 1: 'mixedPayDetails', 2: 'fixedPayDetails' };

/** By the end that was moved: where the neighbour stands, and its end that follows. */
const NEIGHBOURS = {
  startTerm: { step: -1, end: 'endTerm' },
  endTerm: { step: 1, end: 'startTerm' },
} as const;

const moved = (lists: Lists, end: keyof typeof NEIGHBOURS) => (call: ProcessorCall) => {
  const id = call.auditFormData?.uniqueId;
  const term = readAmount(call.changedValue);
  return changeDocument(call, `${end} of ${id}`, 1000, (data) => {
    const list = lists[String(data.algTemplate)];
    const segments = (list && data[list]) as readonly FormValues[] | undefined;
    const at = id ? (segments?.findIndex(({ uniqueId }) => uniqueId === id) ?? -1) : -1;
    if (!list || !segments || at < 0 || Number.isNaN(term)) return undefined;
    const { step, end: follower } = NEIGHBOURS[end];
    const follow = (segment: FormValues, place: number) => {
      if (place === at) return { ...segment, [end]: term };
      return place === at + step ? { ...segment, [follower]: term + step } : segment;
    };
    return { [list]: segments.map(follow) };
  });
};

export const linkCalc: Rules['linkCalc'] = {
  setCombinationStartTerm: moved(COMBINATIONS, 'startTerm'),
  setCombinationEndTerm: moved(COMBINATIONS, 'endTerm'),
  setPayDetailStartTerm: moved(PAY_DETAILS, 'startTerm'),
  setPayDetailEndTerm: moved(PAY_DETAILS, 'endTerm'),
};

export const titles: RuleTitles = {
  linkCalc: {
    setCombinationStartTerm: ['分段首期（组合）', 'First term of a combination'],
    setCombinationEndTerm: ['分段末期（组合）', 'Last term of a combination'],
    setPayDetailStartTerm: ['分段首期（还款明细）', 'First term of a repayment detail'],
    setPayDetailEndTerm: ['分段末期（还款明细）', 'Last term of a repayment detail'],
  },
};
