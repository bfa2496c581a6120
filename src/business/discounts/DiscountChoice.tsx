/*
 * Shows the discount label of a customer and lets the user switch it on for a drawdown. `labelOf`
 * finds the label, `useLookUp` holds the answer, and the switch reports the choice through
 * `onChoose`. The component keeps no choice itself: the caller has to hand the new id back as
 * `chosen`, or the switch stays where it was.
 */
import { Switch } from 'antd';
import type { CustomerId } from '@/business/customers';
import { Field, Fields } from '@/components/Fields';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Section } from '@/components/Section';
import { businessDate } from '@/core/clock';
import { released, strict } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import { getDiscountLabelMapping } from './discountLabelFunctions';
import { titleOf } from './distribution';
import { type DiscountLabel, isInForce, LABEL } from './records';

interface Props {
  custId?: CustomerId;
  /** The label by which the drawdown goes. */
  chosen?: string;
  /** Without it the choice is only shown. */
  onChoose?: (choice: { discountLabelId: string; discountLabelCode: string }) => void;
}

/** What is taken off, by the kind of discount. */
const textOf = ({ discountMode, discountValue }: DiscountLabel): string =>
  discountMode === '2'
    ? trStr(`保理费减免 ${discountValue}%`, `${discountValue}% off the factoring fee`)
    : trStr(`利率下浮 ${discountValue} 个百分点`, `${discountValue} points off the rate`);

/** The discount label that a customer holds, to draw by it. */
export function DiscountChoice({ custId, chosen = '', onChoose }: Props) {
  // The key names both the customer and the choice, since the answer depends on both.
  const known = useLookUp(custId && `${custId} ${chosen}`, () => labelOf(custId ?? '', chosen));
  const title = trStr('折扣标签', 'Discount label');
  if (!known.value) {
    return (
      <Section title={title}>
        <Unanswered {...known} rows={2} />
      </Section>
    );
  }
  const { id, label } = known.value;
  if (!id)
    return <Section title={title}>{trStr('该客户没有有效的折扣标签', 'The customer holds no discount label')}</Section>;
  const { discountLabelCode = '', effectiveDate, dueDate } = label;
  const choose = (isChosen: boolean) => {
    // Switching off hands over two empty texts, not `undefined`. Once the caller passes the empty
    // id back, `labelOf` goes by the mapping again, so a label that has run out disappears from
    // view.
    onChoose?.({ discountLabelId: isChosen ? id : '', discountLabelCode: isChosen ? discountLabelCode : '' });
  };
  return (
    <Section title={title}>
      <Fields>
        <Field label={trStr('标签', 'Label')} text={titleOf(label)} />
        <Field label={trStr('折扣', 'Discount')} text={textOf(label)} />
        <Field label={trStr('有效期', 'In force')} text={`${effectiveDate} – ${dueDate}`} />
        <Field label={trStr('本次使用', 'Use it')}>
          <Switch
            aria-label={trStr('本次使用', 'Use it')}
            checked={chosen === id}
            disabled={!onChoose}
            onChange={choose}
          />
        </Field>
      </Fields>
    </Section>
  );
}

/** What was chosen stays on show; otherwise it is the label that the customer holds now. */
async function labelOf(custId: CustomerId, chosen: string): Promise<{ id?: string; label: DiscountLabel }> {
  // An empty `chosen` counts as no choice, hence `||`. With a choice the mapping isn't read at
  // all.
  const id = chosen || (await getDiscountLabelMapping()).find((one) => one.custId === custId)?.discountLabelId;
  const label = id ? await strict.getDocumentByUniqueId({ ...released(LABEL), id }) : undefined;
  const formData: DiscountLabel = label?.content.formData ?? {};
  // With `chosen` = `L1` the label is returned even if it ran out yesterday. If `L1` comes only
  // from the mapping, it must be in force today, else the `id` is missing and the section says
  // that there is none.
  return chosen || isInForce(formData, businessDate()) ? { id, label: formData } : { label: {} };
}
