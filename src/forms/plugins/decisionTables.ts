/** Decisions kept as templates: their branches are conditions on fields, and the leaf that is reached is the answer. */
import { getTemplateByCode } from '@/admin/templates';
import type { FieldSchema } from '@/admin/templates/types';
import type { FormValues } from '@/core/documents';
import { readAmount } from '@/core/money';
import { trStr } from '@/core/utilsI18n';
import type { RuleSettings, Rules, RuleTitles } from '@/engine/rules/pluginContract';
import { sentenceOf } from '@/engine/telling';

const INTERVAL = /^([[(])(-?\d+)?,(-?\d+)?([\])])$/;

/** "[0,100)" holds the numbers from 0 that are less than 100; an open end has none. Any other condition is a value. */
function fulfils(value: unknown, condition: string): boolean {
  const [isInterval, opening, low, high, closing] = INTERVAL.exec(condition) ?? [];
  if (!isInterval) return String(value ?? '') === condition;
  const number = readAmount(value);
  const isBelow = low !== undefined && (opening === '[' ? number < Number(low) : number <= Number(low));
  const isAbove = high !== undefined && (closing === ']' ? number > Number(high) : number >= Number(high));
  return !isBelow && !isAbove;
}

/** The first leaf whose branches all hold; the empty text when there is none. */
export function decide(node: Pick<FieldSchema, 'type' | 'properties'>, formData: FormValues, key = ''): string {
  if (node.type === 'string') return key;
  if (node.type !== 'object') return '';
  for (const [condition, branch] of Object.entries(node.properties ?? {})) {
    const { description: field } = branch;
    const leaf = field && !fulfils(formData[field], condition) ? '' : decide(branch, formData, condition);
    if (leaf) return leaf;
  }
  return '';
}

export const linkCalc: Rules['linkCalc'] = {
  async templateDecisionProcessor({ params, formData }, { message }) {
    const { code } = params as { code: string };
    try {
      const { content } = await getTemplateByCode(code);
      if (content?.schema) return decide(content.schema, formData);
      message.warning(trStr(`模板${code}不存在!`, `The template ${code} does not exist!`));
    } catch (error) {
      message.error(sentenceOf(trStr(`模板${code}读取失败!`, `The template ${code} could not be read!`), error));
    }
    return '';
  },
};

export const settings: RuleSettings = {
  linkCalc: { templateDecisionProcessor: { 'params.code': { kind: 'form', label: ['决策模板', 'Template'] } } },
};

export const titles: RuleTitles = {
  linkCalc: {
    templateDecisionProcessor: ['按决策表取值', 'Value by a decision table'],
  },
};
