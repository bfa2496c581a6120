/** Rules of the forms in which discount labels are given to customers. */
import type { FormValues } from '@/core/documents';
import type { RuleSettings, Rules, RuleTitles } from '@/engine/rules/pluginContract';
import { LABEL } from '../records';

const isTicked = (value: unknown): boolean => value === true || Number(value) === 1;

export const linkCalc: Rules['linkCalc'] = {
  /** What a ticked customer is given, by whom and when; nothing once the tick has gone. */
  async discountLabelDetail({ params, formData, parentFormData = {} }, { strict }) {
    const { select, discountLabelId } = params as { select: string; discountLabelId: string };
    if (!isTicked(formData[select])) return ['', '', ''];
    const id = String(parentFormData[discountLabelId] ?? '');
    const label = id ? await strict.getDocumentByUniqueId({ ...LABEL, id }) : undefined;
    const { assignorName, labelDistributionDate } = parentFormData as FormValues;
    return [label?.content.formData.discountLabelName ?? '', assignorName, labelDistributionDate];
  },
};

export const settings: RuleSettings = {
  linkCalc: {
    discountLabelDetail: {
      'params.select': { kind: 'field', label: ['勾选字段', 'Field that is ticked'] },
      'params.discountLabelId': { kind: 'text', label: ['标签字段', 'Field of the document with the label'] },
    },
  },
};

export const titles: RuleTitles = {
  linkCalc: { discountLabelDetail: ['带出折扣标签信息', 'Details of the discount label'] },
};
