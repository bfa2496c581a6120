/** The dialogs of a sheet's designer. All selected cells take over what is suspicious in them. */
import { Form, Input, InputNumber, Radio, type RadioGroupProps, Select, Slider, Switch } from 'antd';
import type { ReactNode } from 'react';
import { Field } from '@/components/Fields';
import { openRecord } from '@/components/RecordDialog';
import { trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import {
  cellAt,
  columnAt,
  editedText,
  layoutOf,
  type Selection,
  type SheetCell,
  type SheetEditor,
  setCellsKeyValue,
  typeInto,
  type WarnInfo,
} from '@/forms/grid';
import { isCondition } from '../warnings';

/**
 * What the dialog holds while it is open. The switches are derived from the stored warnings on
 * opening and dropped again by warnInfoOf, so they never reach a cell.
 */
interface WarningForm extends WarnInfo {
  /** Switches for the three kinds of warnings. */
  changeType?: boolean;
  continuityChangeType?: boolean;
  lastChangeRemind?: boolean;
}

/**
 * The dialog shows the warnings of the cell where the selection starts, but OK writes the result
 * to the whole selection. Cells that had other warnings lose them, also when the result is
 * undefined.
 */
export function editWarnings(editor: SheetEditor, selected: Selection): void {
  // A missing cell, or one without warnings, gives an empty object, so all three switches start
  // off.
  const warnInfo = cellAt(editor.props.grid, selected.start)?.warnInfo ?? {};
  // A group counts as switched on as soon as one of its parts is stored: an upper limit of 10
  // without a lower one is enough for the range.
  const { up, down, warnStandard, continuityChangeValue, lastChangeWarn } = warnInfo;
  openRecord<WarningForm>({
    title: trStr('指标预警', 'Warnings'),
    initial: {
      ...warnInfo,
      changeType: !isEmptyValue(up) || !isEmptyValue(down),
      continuityChangeType: Boolean(warnStandard) || !isEmptyValue(continuityChangeValue),
      lastChangeRemind: Boolean(lastChangeWarn),
    },
    fields: <WarningFields />,
    saveText: trStr('确定', 'OK'),
    // The switches are resolved once, before the change, so all selected cells get the same
    // result.
    save: async (values) => {
      const value = warnInfoOf(values);
      editor.change((grid) => setCellsKeyValue({ grid, ...selected, key: 'warnInfo', value }));
    },
    // Nothing is left to do here, because save has already put the result into the grid.
    onSaved: () => undefined,
  });
}

/** What is switched off isn't kept. */
function warnInfoOf(values: WarningForm): WarnInfo | undefined {
  const { changeType, continuityChangeType, lastChangeRemind } = values;
  // Spreading false or undefined adds no keys, so a group that is switched off is left out even if
  // its fields still hold numbers.
  const info: WarnInfo = {
    ...(changeType && { up: values.up, down: values.down }),
    ...(continuityChangeType && {
      warnStandard: values.warnStandard,
      continuityChangeValue: values.continuityChangeValue,
    }),
    ...(lastChangeRemind && { lastChangeWarn: values.lastChangeWarn }),
  };
  // Fields left blank in a group that is on are dropped too: a rise of 10 with no fall leaves only
  // `up`.
  const filled = Object.entries(info).filter(([, value]) => !isEmptyValue(value));
  // With nothing filled in the result is undefined, not an empty object. A range switched on
  // without limits therefore shows as off when the dialog is opened again.
  return filled.length ? Object.fromEntries(filled) : undefined;
}

/**
 * Has to be rendered inside the form of the dialog, whose instance it takes from the context.
 * Fields are disabled rather than removed, so numbers come back if a switch is turned off and on
 * again before saving.
 */
function WarningFields(): ReactNode {
  const form = Form.useFormInstance<WarningForm>();
  // A watched value is undefined until the form has supplied it, which the negation treats as off.
  const isRangeOff = !Form.useWatch('changeType', form);
  // Besides disabling the fields this empties their rules. A disabled field that was still
  // required would block OK without a way to fill it in.
  const isRowOff = !Form.useWatch('continuityChangeType', form);
  const isLastOff = !Form.useWatch('lastChangeRemind', form);
  return (
    <>
      <SwitchField name="changeType" label={trStr('变动范围', 'Allowed change')} />
      <PointsField name="up" label={trStr('上升不超过', 'Rises by at most')} disabled={isRangeOff} />
      <PointsField name="down" label={trStr('下降不超过', 'Falls by at most')} disabled={isRangeOff} />

      <SwitchField name="continuityChangeType" label={trStr('连续变动', 'Changes in a row')} />
      <KindField name={['warnStandard', 'selectValue']} disabled={isRowOff} />
      <Field
        name={['warnStandard', 'numberValue']}
        label={trStr('连续期数', 'Periods in a row')}
        rules={isRowOff ? [] : [{ required: true, message: trStr('请输入连续期数', 'Please enter the periods') }]}
      >
        <InputNumber min={1} precision={0} disabled={isRowOff} />
      </Field>
      <PointsField name="continuityChangeValue" label={trStr('变动标准', 'Threshold')} disabled={isRowOff} />

      <SwitchField name="lastChangeRemind" label={trStr('上期变动', 'Previous change')} />
      <KindField name={['lastChangeWarn', 'selectValue']} disabled={isLastOff} />
      <PointsField
        name={['lastChangeWarn', 'numberValue']}
        label={trStr('变动标准', 'Threshold')}
        disabled={isLastOff}
      />
    </>
  );
}

/**
 * A Switch takes its state as `checked`, so the form must be told not to pass it as `value`.
 */
const SwitchField = ({ name, label }: { name: string; label: string }) => (
  <Field size="full" name={name} label={label} valuePropName="checked">
    <Switch />
  </Field>
);

interface PartProps {
  /**
   * A path of two names writes into a nested object: ['warnStandard', 'numberValue'] fills
   * warnStandard.numberValue.
   */
  name: string | string[];
  disabled: boolean;
}

/**
 * The percent sign is only shown beside the number: 10% is stored as 10, not as 0.1. No rule makes
 * the field required.
 */
const PointsField = ({ name, label, disabled }: PartProps & { label: string }) => (
  <Field name={name} label={label}>
    <InputNumber suffix="%" disabled={disabled} />
  </Field>
);

/**
 * The option values are what the cells store as `selectValue`, so they must stay as they are for
 * warnings already saved; the labels may change freely.
 */
const KindField = ({ name, disabled }: PartProps) => (
  <Field
    name={name}
    label={trStr('变动方向', 'Direction')}
    rules={disabled ? [] : [{ required: true, message: trStr('请选择变动方向', 'Please select the direction') }]}
  >
    <Select
      disabled={disabled}
      options={[
        { value: 'up', label: trStr('上升超过', 'Rises by more than') },
        { value: 'down', label: trStr('下降超过', 'Falls by more than') },
        { value: 'high', label: trStr('高于', 'Above') },
        { value: 'low', label: trStr('低于', 'Below') },
      ]}
    />
  </Field>
);

/**
 * Works like the warnings: the condition of the first cell is offered, and OK gives it to the
 * whole selection.
 */
export function editArticulation(editor: SheetEditor, selected: Selection): void {
  openRecord<{ articulationWarn?: string }>({
    title: trStr('勾稽提醒', 'Figures that must fit'),
    size: 'small',
    initial: { articulationWarn: cellAt(editor.props.grid, selected.start)?.articulationWarn },
    fields: <ArticulationWarnForm />,
    saveText: trStr('确定', 'OK'),
    save: async ({ articulationWarn }) => {
      // Trimmed as in the validator, so that what was checked is what is stored. An emptied field,
      // or one with only spaces, removes the condition.
      const value = articulationWarn?.trim() || undefined;
      editor.change((grid) => setCellsKeyValue({ grid, ...selected, key: 'articulationWarn', value }));
    },
    onSaved: () => undefined,
  });
}

const ArticulationWarnForm = () => (
  <Field
    size="full"
    name="articulationWarn"
    label={trStr('提醒条件', 'Condition')}
    extra={trStr(
      'B3>B7,B5>0 须同时成立；“;”隔开其他情形。按本列的行号比较。',
      'B3>B7,B5>0 must both hold; “;” parts other cases. Rows are compared in the cell’s own column.',
    )}
    rules={[
      {
        // Blank text passes, because that is how a condition is removed. Throwing is how the
        // validator reports its message at the field.
        validator: async (_, text?: string) => {
          if (text?.trim() && !isCondition(text.trim())) {
            throw new Error(trStr('格式如 B3>B7,B5>0;B8<B9', 'Please write it like B3>B7,B5>0;B8<B9'));
          }
        },
      },
    ]}
  >
    <Input />
  </Field>
);

/** One cell, and the width of its column. */
export function editProperties(editor: SheetEditor, { start }: Selection): void {
  const { grid } = editor.props;
  // The width belongs to the header cell in row 0, and the layout tells which column the selected
  // cell stands in.
  const column = columnAt(layoutOf(grid), start);
  const { readOnly, textAlign, paddingLeft, ...rest } = cellAt(grid, start) ?? {};
  // Kept until saving, where it tells whether the content was edited at all.
  const value = editedText(rest);
  openRecord<SheetCell>({
    title: trStr('单元格属性', 'Properties of the cell'),
    initial: { value, readOnly, textAlign, paddingLeft, columnWidth: grid[0]?.[column]?.columnWidth ?? 120 },
    fields: <CellPropertiesForm />,
    saveText: trStr('确定', 'OK'),
    save: async ({ columnWidth, value: typed, ...look }) =>
      editor.change((all) => {
        // Both cells are looked up again in the grid that the change hands over. Those read on
        // opening belong to the grid of that time and must not be written to.
        const [cell, header] = [cellAt(all, start), all[0]?.[column]];
        // Set before the check for the cell, so the width is kept even where there is no cell at
        // the selected place.
        if (header) header.columnWidth = columnWidth;
        if (!cell) return;
        Object.assign(cell, look);
        // Content is entered only if its text differs from what was shown. Changing just the
        // alignment thus leaves a formula or figure untouched, while clearing the field enters an
        // empty text.
        if (typed !== value) typeInto(cell, String(typed ?? ''));
      }),
    onSaved: () => undefined,
  });
}

/**
 * The field names are keys of the cell, since save assigns them to it directly. A new field is
 * written to the cell in the same way unless save takes it out first, as it does with the width
 * and the content.
 */
const CellPropertiesForm = () => (
  <>
    <Field size="full" name="value" label={trStr('单元格内容', 'Content')}>
      <Input />
    </Field>
    <Field size="full" name="readOnly" label={trStr('只读控制', 'Read-only')} valuePropName="checked">
      <Switch />
    </Field>
    <Field size="full" name="textAlign" label={trStr('文本对齐', 'Alignment')}>
      <Choice
        options={[
          { value: 'left', label: trStr('左对齐', 'Align left') },
          { value: 'center', label: trStr('居中对齐', 'Align centre') },
          { value: 'right', label: trStr('右对齐', 'Align right') },
        ]}
      />
    </Field>
    <Field size="full" name="paddingLeft" label={trStr('缩进级别', 'Indent')}>
      <Choice
        options={[
          { value: 1, label: trStr('一级', 'Level 1') },
          { value: 2, label: trStr('二级', 'Level 2') },
          { value: 3, label: trStr('三级', 'Level 3') },
        ]}
      />
    </Field>
    <Field size="full" name="columnWidth" label={trStr('列宽度', 'Column width')}>
      <Slider min={40} max={480} step={10} />
    </Field>
  </>
);

/**
 * The surrounding field injects value and onChange into its child, and the spread passes them on
 * to the group; without it a choice would not reach the form.
 */
const Choice = (props: RadioGroupProps) => <Radio.Group optionType="button" {...props} />;
