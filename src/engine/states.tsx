/** Fields that say how something stands show a mark in front of their word, and what is late is red. */
import type { ReactNode } from 'react';
import { configOf } from '@/admin/templates/fields';
import type { FieldSchema } from '@/admin/templates/types';
import { Late, type StateKind, StateMark } from '@/components/StateMark';
import type { FormValues } from '@/core/documents';
import { getState } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';

/** The first pattern that fits counts; a state that none knows is over. A field may say otherwise of its own codes. */
const KINDS: readonly [RegExp, StateKind][] = [
  [/逾期|否决|拒绝|不同意|驳回|失败|异常|黑名单|不通过|未通过/, 'bad'],
  [/^待|^未(发布|核销|完成|支付|开票|确认|认领)|草拟|草稿|暂存|退回|补充/, 'waiting'],
  [/中$|^部分/, 'running'],
  [
    /^(有效|正常|生效|在租|同意|通过|成功|合格)|^已(发布|生效|核销|完成|支付|同意|通过|审批|批准|确认|开票|放款|认领)/,
    'good',
  ],
];

const stateKindOf = (word: string): StateKind => KINDS.find(([pattern]) => pattern.test(word))?.[1] ?? 'over';

const NOTHING: ReadonlySet<string> = new Set(['-', '--', '—— ——']);

interface MarkedField {
  schema: FieldSchema;
  value?: unknown;
  /** The record that holds the field, and its name there. */
  formData: FormValues;
  label: string;
}

/** Whether a field tells of something that is late now. */
export const isLate = ({ schema, formData }: Pick<MarkedField, 'schema' | 'formData'>): boolean => {
  const { lateBy } = configOf(schema);
  return Boolean(lateBy && Number(formData?.[lateBy]) > 0);
};

/** What a field reads as, marked where the field says that it holds a state, or is late with its record. */
export function marked(field: MarkedField, content: ReactNode): ReactNode {
  const { schema, value, label } = field;
  const { isState, paramCode, lateBy } = configOf(schema);
  // Documents hold several signs for nothing; all read as the dash of an empty place.
  if (typeof content === 'string' && NOTHING.has(content)) return null;
  if (isEmptyValue(value)) return content;
  const isRed = isLate(field);
  // No days late are nothing to read.
  if (lateBy === label && !isRed) return null;
  if (!isState) return isRed ? <Late>{content}</Late> : content;
  const own = typeof isState === 'object' ? isState[String(value)] : undefined;
  // The Chinese word is the same in all languages of the page.
  const item = paramCode ? getState().params[paramCode]?.find(({ name }) => name === String(value)) : undefined;
  return (
    <StateMark kind={isRed ? 'bad' : (own ?? stateKindOf(item?.shortName ?? String(value)))}>
      {typeof content === 'string' ? trStr(content) : content}
    </StateMark>
  );
}
