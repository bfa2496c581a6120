import { trStr } from '@/core/utilsI18n';
import type { RuleSettings, Rules } from '@/engine/rules/pluginContract';
import type { Settings } from '@/engine/settings';
import type { FlowOpinion } from '../calls';
import type { WorkItem } from '../records';

/**
 * Fills the text that goes with an agreement. Where the review committee counts, whoever agrees against two or more of
 * its members is asked again.
 */
const priorDissentConfirm: NonNullable<Rules['linkCalc']>[string] = async (
  { changedValue, params, refData, taskGuideData },
  { ask },
) => {
  if (changedValue !== 'yes') return [changedValue, ''];
  const { operationEntitys = [] } = (taskGuideData ?? {}) as Partial<WorkItem>;
  const isCommitteeAsked = operationEntitys.some(({ attributes }) => attributes.showConfim === 'true');
  const against = ((refData?.opinonList ?? []) as FlowOpinion[]).filter(({ agree }) => agree === 'no').length;
  if (!isCommitteeAsked || against < 2) return ['yes', (params as Record<string, string> | undefined)?.yes];
  const isWithdrawn = await ask({
    title: trStr(
      '前手意见不同意人数大于等于两人，是否继续同意？',
      'At least two earlier opinions disagree. Do you still agree?',
    ),
    okText: trStr('否', 'No'),
    cancelText: trStr('是', 'Yes'),
  });
  return isWithdrawn ? ['no', ''] : ['yes', '同意'];
};

export const linkCalc: Rules['linkCalc'] = { priorDissentConfirm, checkAgree: priorDissentConfirm };

const agreement: Settings = { 'params.yes': { kind: 'text', label: ['同意时的意见', 'Text of an agreement'] } };

export const settings: RuleSettings = { linkCalc: { priorDissentConfirm: agreement, checkAgree: agreement } };
