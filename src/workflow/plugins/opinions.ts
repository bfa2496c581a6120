/*
 * One function serves two link rules: it takes a changed answer and returns a pair, the answer
 * that stands and the text beside it. It goes on to ask the user only for a "yes", and only if
 * some operation carries the committee flag and at least two earlier opinions are "no".
 */
import { trStr } from '@/core/utilsI18n';
import type { RuleSettings, Rules, RuleTitles } from '@/engine/rules/pluginContract';
import type { Settings } from '@/engine/settings';
import type { FlowOpinion } from '../calls';
import type { WorkItem } from '../records';

const AGREED = '同意';

/**
 * Fills the text that goes with an agreement, unless the user has written one. Where the review committee counts, whoever
 * agrees against two or more of its members is asked again.
 */
const priorDissentConfirm: NonNullable<Rules['linkCalc']>[string] = async (
  { changedValue, params, formData, refData, taskGuideData },
  { ask },
) => {
  const { yes } = (params ?? {}) as Record<string, string | undefined>;
  const { opinion } = formData;
  // A text equal to the configured one or to `AGREED` counts as filled in by the rule and may be
  // replaced: "同意" is emptied on "no", while "抵押尚未登记" stays.
  const isWritten = Boolean(opinion) && ![yes, AGREED].includes(opinion as string);
  const withText = (agree: unknown, text: string | undefined) => [agree, isWritten ? opinion : text];
  if (changedValue !== 'yes') return withText(changedValue, '');
  const { operationEntitys = [] } = (taskGuideData ?? {}) as Partial<WorkItem>;
  const isCommitteeAsked = operationEntitys.some(({ attributes }) => attributes.showConfim === 'true');
  const against = ((refData?.opinonList ?? []) as FlowOpinion[]).filter(({ agree }) => agree === 'no').length;
  if (!isCommitteeAsked || against < 2) return withText('yes', yes);
  // The buttons are turned round: OK is labelled "No", so confirming the dialog takes the
  // agreement back and changes the answer to "no".
  const isWithdrawn = await ask({
    title: trStr(
      '前手意见不同意人数大于等于两人，是否继续同意？',
      'At least two earlier opinions disagree. Do you still agree?',
    ),
    okText: trStr('否', 'No'),
    cancelText: trStr('是', 'Yes'),
  });
  return isWithdrawn ? withText('no', '') : withText('yes', AGREED);
};

export const linkCalc: Rules['linkCalc'] = { priorDissentConfirm, checkAgree: priorDissentConfirm };

const agreement: Settings = { 'params.yes': { kind: 'text', label: ['同意时的意见', 'Text of an agreement'] } };

export const settings: RuleSettings = { linkCalc: { priorDissentConfirm: agreement, checkAgree: agreement } };

export const titles: RuleTitles = {
  linkCalc: {
    priorDissentConfirm: ['意见文字，多人反对时再次确认', 'Text of an opinion; asks again after dissent'],
    checkAgree: ['意见文字', 'Text of an opinion'],
  },
};
