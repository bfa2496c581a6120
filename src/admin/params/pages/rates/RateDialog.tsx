/*
 * Two forms for entering rates: `editRate` takes one rate, new or existing, and `addQuotes` takes
 * one day with a value for several levels. Both check the chosen day with `whyNot` against the
 * stored history while the form is validated. On saving they read that history again and let
 * `withChange` work out the distance to the preceding rate, so the form values alone are not what
 * gets stored. The kind decides which table is read and written.
 */
import { Form, Input, InputNumber, Select } from 'antd';
import { DayBox } from '@/components/DayBox';
import { Field } from '@/components/Fields';
import { LookUpFailure, useLookUp } from '@/components/lookUp';
import { openRecord } from '@/components/RecordDialog';
import { numFormat } from '@/core/money';
import { message } from '@/core/notices';
import { trPleaseInput, trPleaseSelect, trStr } from '@/core/utilsI18n';
import { changeSince } from '../../rateChange';
import { previousOf, whyNot, withChange } from './history';
import type { NewRate, Offered, Rate, RateKind } from './kinds';

/**
 * Inputs round to the same number of decimals that `figure` shows, so what is typed and what the
 * table displays agree.
 */
const DECIMALS = 4;
export const figure = (value: number | undefined) => numFormat(value, DECIMALS);

/**
 * Leaves out the rate being changed. Otherwise it would collide with itself: saving it on its
 * unchanged day would be refused because that day already has a rate. Without an id the whole
 * history stays.
 */
const othersOf = async (kind: RateKind, of: string, id?: string) =>
  (await kind.history(of)).filter((rate) => rate.id !== id);

/** Adds a rate, or changes one. */
export function editRate(kind: RateKind, offered: Offered, rate: Rate | undefined, onSaved: () => unknown): void {
  openRecord<NewRate>({
    title: `${trStr(...kind.title)}—${rate ? trStr('修改', 'Edit') : trStr('新增', 'Add')}`,
    initial: rate,
    async save(values) {
      // Uses the level in the form, which may differ from `rate.of` if it was changed, and a fresh
      // history instead of the one behind the preview.
      const whole = withChange(values, await othersOf(kind, values.of, rate?.id));
      // The form values are typed without an id, so a change has to put it back. A single new rate
      // still travels as a list, since `add` picks the single or the bulk call by its length.
      await (rate ? kind.change({ ...whole, id: rate.id }) : kind.add([whole]));
      message.success(rate ? trStr('修改成功！', 'Changed') : trStr('添加成功！', 'Added'));
    },
    fields: <RateFields kind={kind} offered={offered} before={rate} />,
    onSaved,
  });
}

interface Props {
  kind: RateKind;
  offered: Offered;
  before?: Rate;
}

/**
 * Needs the surrounding form, whose level, value and day it watches. A change to one of these
 * redraws the three lines that are only shown: the rate before, the change, and the change in
 * percent.
 */
function RateFields({ kind, offered, before }: Props) {
  const form = Form.useFormInstance<NewRate>();
  const of = Form.useWatch('of', form);
  const value = Form.useWatch('value', form);
  const startDate = Form.useWatch('startDate', form);
  // The level is the key of the look-up, so another level asks for another history. Until there is
  // an answer the list is empty and no earlier rate is shown.
  const { value: others = [], ...lookUp } = useLookUp(of, () => othersOf(kind, of, before?.id));
  // What is added to a series follows its newest rate, also while the day is still a wrong one.
  const day = kind.isSeries && !before ? undefined : startDate;
  // Without a day this is the newest rate, otherwise the newest that began before it. With rates
  // from 2024-03-01 and 2024-01-01, the day 2024-02-10 gives the one from 2024-01-01. Days compare
  // as text, which works because they are written year first.
  const previous = previousOf(others, day);
  // The same calculation as in `withChange`, so the preview agrees with what is saved as long as
  // the history stays the same.
  const { amplitude, adjustmentRatio } = changeSince(previous?.value, value, 100);
  const labels = { of: trStr(...kind.of), value: trStr(...kind.value), startDate: trStr('启用日期', 'Start date') };
  return (
    <>
      <Field name="of" label={labels.of} rules={[{ required: true, message: trPleaseSelect(labels.of, labels.of) }]}>
        <Select options={offered} showSearch optionFilterProp="label" />
      </Field>
      <Field
        name="startDate"
        label={labels.startDate}
        dependencies={['of']}
        validateFirst
        rules={[
          { required: true, message: trPleaseSelect(labels.startDate, labels.startDate) },
          {
            // `day` is here the value of the field, not the outer `day`, which is left undefined
            // for an addition to a series. `validateFirst` stops at the required rule, so it is
            // filled in by now.
            async validator(_, day: string) {
              const level = form.getFieldValue('of') as string | undefined;
              // Without a level there is no history to compare with, and the level's own required
              // rule reports what is missing.
              if (!level) return;
              // The old place counts only within the same level. In a series, a rate from
              // 2024-02-01 between 2024-01-01 and 2024-03-01 must stay strictly between these two.
              // Moved to another level it is treated as a new one and must be later than the
              // newest there.
              const reason = whyNot(
                kind,
                await othersOf(kind, level, before?.id),
                day,
                before?.of === level ? before : undefined,
              );
              if (reason) throw new Error(reason);
            },
          },
        ]}
      >
        <DayBox />
      </Field>
      <Field
        name="value"
        label={labels.value}
        rules={[{ required: true, message: trPleaseInput(labels.value, labels.value) }]}
      >
        <InputNumber precision={DECIMALS} />
      </Field>
      <Field
        label={trStr('上次', 'Before')}
        text={
          lookUp.hasFailed ? (
            <LookUpFailure {...lookUp} />
          ) : (
            previous && `${figure(previous.value)}（${previous.startDate}）`
          )
        }
      />
      <Field label={trStr('幅度', 'Change')} text={figure(amplitude)} isNumber />
      <Field label={trStr('调整比例（%）', 'Change (%)')} text={figure(adjustmentRatio)} isNumber />
      <Field name="description" label={trStr('说明', 'Remark')} size="full">
        <Input.TextArea rows={2} maxLength={200} />
      </Field>
    </>
  );
}

/**
 * What the form of `addQuotes` holds. The day and the remark are shared by all rates made from it.
 */
interface Quotes {
  startDate: string;
  /** By level. */
  values: Record<string, number | null | undefined>;
  description?: string;
}

/** Adds what was announced for several levels on one day. */
export function addQuotes(kind: RateKind, levels: Offered, onSaved: () => unknown): void {
  const startDate = trStr('启用日期', 'Start date');
  // Levels that are no longer valid get no input. Saving still goes through all levels, but finds
  // no number for these and passes over them.
  const valid = levels.filter(({ disabled }) => !disabled);
  openRecord<Quotes>({
    title: `${trStr(...kind.title)}—${trStr('批量增加', 'Add several')}`,
    async save({ values, ...shared }) {
      // Makes one rate for each level that has a number. With 3.45 for one level and a cleared
      // input, which is null, for another, only the first becomes a rate. A zero counts as a
      // number.
      const rates = levels.flatMap(({ value: of }) => {
        const value = values[of];
        return typeof value === 'number' ? [{ ...shared, of, value }] : [];
      });
      // Each rate is measured against the history of its own level. Only when all of these are
      // read does a single `add` send the rates together, so a failed read stores nothing.
      await kind.add(await Promise.all(rates.map(async (rate) => withChange(rate, await kind.history(rate.of)))));
      message.success(trStr('添加成功！', 'Added'));
    },
    fields: (
      <>
        <Field
          name="startDate"
          label={startDate}
          size="full"
          rules={[{ required: true, message: trPleaseSelect(startDate, startDate) }]}
        >
          <DayBox />
        </Field>
        {valid.map(({ value: level, label }, at) => (
          <Field
            key={level}
            name={['values', level]}
            label={label}
            dependencies={['startDate']}
            rules={[
              ({ getFieldsValue }) => ({
                async validator(_, value?: number | null) {
                  const { startDate: day, values = {} } = getFieldsValue() as Partial<Quotes>;
                  // A single number anywhere is enough, since not every level has to be announced
                  // on the same day.
                  const isEmpty = !Object.values(values).some((one) => typeof one === 'number');
                  // Only the first input reports an empty form, otherwise the same message would
                  // stand under every level.
                  if (isEmpty && at === 0)
                    throw new Error(trStr('请至少填写一项利率', 'Please enter at least one rate'));
                  // An empty level is allowed, and a missing day is reported by the field of the
                  // day itself.
                  if (typeof value !== 'number' || !day) return;
                  const reason = whyNot(kind, await kind.history(level), day);
                  if (reason) throw new Error(reason);
                },
              }),
            ]}
          >
            <InputNumber precision={DECIMALS} suffix="%" />
          </Field>
        ))}
        <Field name="description" label={trStr('说明', 'Remark')} size="full">
          <Input.TextArea rows={2} maxLength={200} />
        </Field>
      </>
    ),
    onSaved,
  });
}
