/** Fields that hold codes of a parameter type. */
import { Alert, Button, Select } from 'antd';
import { Component, type ReactNode } from 'react';
import { ParamItemsView } from '@/admin/params';
import { paramUtil } from '@/admin/params/paramUtil';
import type { ParamItem } from '@/admin/params/types';
import { configOf } from '@/admin/templates/fields';
import { clearable } from '@/components/clearable';
import { LookedUpText, LookUpFailure } from '@/components/lookUp';
import { usePhone } from '@/core/device';
import { findData } from '@/core/expressions';
import { nameSeparator, trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import type { Control } from '@/engine/contract';
import { labelOf } from '@/engine/formItem';
import { widget } from '@/engine/frame';
import { optionLines, paramChoice, paramName } from './parts/declared';
import {
  Checks,
  type ChoiceProps,
  choiceOf,
  DropDown,
  type Option,
  type OptionValue,
  pleaseSelect,
  Radios,
} from './parts/options';
import { PickerBox } from './parts/PickerBox';
import {
  codesOf,
  itemsAtHand,
  labelConfigOf,
  labelOfItem,
  loadItems,
  paramOptions,
  paramText,
  plainParamText,
  useItems,
  wrapOption,
} from './parts/params';
import { computed, type FieldProps, functionOf, isOn, settingOf } from './parts/settings';
import { Wheels } from './parts/Wheels';

export { wrapOption };

/** Documents also hold codes as numbers. */
const itemCode = (code: unknown, options: readonly Option[]): unknown =>
  typeof code === 'number' ? (options.find(({ value }) => Number(value) === code)?.value ?? code) : code;

/** For phones: a box that opens a wheel from the bottom of the screen in place of a drop-down list. */
class WheelSelect extends Component<ChoiceProps<unknown>, { isOpen: boolean; wasOpen: boolean }> {
  /**
   * `wasOpen` turns true at the first opening and stays so. Until then no wheel is mounted;
   * afterwards it stays mounted and is opened and shut by `isOpen`.
   */
  override state = { isOpen: false, wasOpen: false };
  /** Clearing the box, and coming back to the browser, focus it without a wish to choose. */
  private ignoresFocus = false;

  private readonly open = (): void => this.setState({ isOpen: true, wasOpen: true });
  private readonly close = (): void => this.setState({ isOpen: false });

  /**
   * Both undefined and an empty text mean that the box was cleared, and the field then gets its
   * configured `emptyValue`, or undefined if there is none. A code such as 0 is no clearing and
   * goes through as it is.
   */
  private choose(code: OptionValue | undefined): void {
    const { change, props } = this.props.control;
    change(code === undefined || code === '' ? props.options?.emptyValue : code);
  }

  override render(): ReactNode {
    const { control, offered } = this.props;
    const { disabled, input } = control;
    const { isOpen, wasOpen } = this.state;
    // The options' values can be texts while the document holds a number: with the options "01"
    // and "02", a stored 2 becomes "02" here. Without a match the number stays.
    const value = itemCode(control.value, offered.options) as string | undefined;
    // Disabled options can't be turned to on the wheel. The one the field already holds is kept,
    // or the box would lose its label and show the bare code.
    const wheel = offered.options
      .filter((option) => !option.disabled || option.value === value)
      .map((option) => ({ value: option.value as string, label: option.content ?? option.label }));
    return (
      <>
        <Select
          {...input}
          autoFocus={false}
          open={false}
          value={value ?? undefined}
          disabled={disabled}
          {...clearable}
          placeholder={disabled ? '–' : pleaseSelect()}
          suffix={disabled ? null : undefined}
          options={wheel}
          // Of a code that is no longer among them, the kit would keep the former name.
          labelRender={({ value: code }) => wheel.find((one) => one.value === code)?.label ?? code}
          onChange={(code?: string) => this.choose(code)}
          onClear={() => {
            // The focus that follows the clearing of a shut box would open the wheel, so it is
            // marked to be passed over.
            this.ignoresFocus = !isOpen;
            this.close();
          }}
          onOpenChange={(isWanted) => isWanted && this.open()}
          onFocus={({ target }) => {
            // The form hears of the focus in either case, whether or not the wheel opens.
            input.onFocus();
            // The button that clears the box can be focused, too.
            if (!this.ignoresFocus && target instanceof HTMLInputElement) this.open();
            // The mark covers a single focus; if it stayed, the next real tap would not open the
            // wheel.
            this.ignoresFocus = false;
          }}
          onBlur={({ target }) => {
            // When the whole browser window loses the focus, the blurred input remains the
            // document's active element; when the user moves on to another field, it doesn't. So
            // the mark is set for a mere switch of windows, and the focus on coming back opens
            // nothing.
            this.ignoresFocus = document.activeElement === target;
            input.onBlur();
          }}
        />
        {wasOpen && (
          <Wheels
            isOpen={isOpen}
            isLoading={offered.isLoading}
            title={labelOf({ ...control.props })}
            wheels={[wheel]}
            value={[value]}
            onClose={this.close}
            onConfirm={([code]) => {
              // A confirmed wheel without a code gives undefined here, which `choose` turns into
              // the empty value.
              this.close();
              this.choose(code);
            }}
          />
        )}
      </>
    );
  }
}

/** At a desk the codes drop down at their place and are filtered by what is typed. */
const ParamSelect = ({ control, offered }: ChoiceProps<unknown>): ReactNode =>
  usePhone() ? (
    <WheelSelect control={control} offered={offered} />
  ) : (
    <DropDown control={{ ...control, value: itemCode(control.value, offered.options) }} offered={offered} />
  );

/** The field may be told to show a value of the form's reference data in place of its own. */
function shownCode(value: unknown, { schema, refData }: FieldProps): unknown {
  // What is found in the reference data counts if it is truthy. An empty text, 0 or a path that
  // leads nowhere falls back to the field's own value.
  const { refDataPath } = schema;
  return (typeof refDataPath === 'string' && findData(refData, refDataPath)) || value;
}

/**
 * Drawing works on the field's own value, while both kinds of text go through `shownCode` first
 * and may thus read a value of the reference data.
 */
export const SelectParamWidget = widget<unknown>({
  title: ['下拉选择参数', 'Options of a parameter type'],
  settings: paramChoice,
  draw: choiceOf(paramOptions, ParamSelect),
  asText: (value, props) => paramText(shownCode(value, props), props, { separator: nameSeparator() }),
  plainText: (value, props) => plainParamText(shownCode(value, props), props),
  // Compared with the text "true": a boolean true in the schema does not turn this field into text
  // here.
  isText: ({ schema }) => schema.readonly === 'true',
});

/**
 * Undefined unless `singleLine` is on. Otherwise the object alone asks for the layout in lines,
 * and `isAPPSpace` decides whether these are indented.
 */
const linesOf = (props: FieldProps) =>
  isOn(configOf(props.schema).singleLine) ? { isIndented: isOn(settingOf(props, 'isAPPSpace')) } : undefined;

/**
 * A stored number is matched to its option by `itemCode` before drawing, as a radio button is
 * checked by the option's exact value. Unlike the drop-down field, the texts read the field's own
 * value and take no notice of `refDataPath`.
 */
export const RadioParamWidget = widget<unknown>({
  title: ['单选参数', 'Parameter items as radio buttons'],
  settings: { ...paramChoice, ...optionLines },
  draw: choiceOf(paramOptions, ({ control, offered }) => (
    <Radios
      control={{ ...control, value: itemCode(control.value, offered.options) }}
      offered={offered}
      lines={linesOf(control.props)}
    />
  )),
  asText: (value, props) => paramText(value, props, { separator: nameSeparator() }),
  plainText: plainParamText,
});

/**
 * One option may exclude all others: checking it clears them, checking another clears it. A second one may be named
 * that can stay beside it.
 */
export function withExclusion(checked: OptionValue[], excluding?: unknown, companion?: unknown): OptionValue[] {
  // An unset or empty setting counts as not checked, so a field without these settings keeps its
  // list untouched.
  const holds = (code: unknown): code is OptionValue => Boolean(code) && checked.includes(code as OptionValue);
  // Without the excluding option among the codes there is nothing to clear, and the very same
  // array goes back.
  if (!holds(excluding)) return checked;
  // The last code of the list wins, so its order matters. With "N" excluding, ["A", "N"] becomes
  // ["N"] and ["N", "A"] becomes ["A"]. With "M" as companion, ["N", "A", "M"] becomes ["N", "M"],
  // whatever the order.
  return holds(companion) ? [excluding, companion] : checked.slice(-1);
}

function ParamChecks({ control, offered }: ChoiceProps<unknown>): ReactNode {
  const { changeDisabled, notChangeValue } = control.config;
  return (
    <Checks
      control={{ ...control, value: codesOf(control.value).map((code) => itemCode(code, offered.options)) }}
      offered={offered}
      lines={linesOf(control.props)}
      onReport={(codes) => {
        // With `isRadio` on, the check boxes act like radio buttons: of ["A", "B"] the last one,
        // "B", is kept.
        const checked = isOn(settingOf(control.props, 'isRadio')) ? codes.slice(-1) : codes;
        // `process` gets the codes before the exclusion is applied, `report` the ones left after
        // it. Swapping the two lists would change what the field stores.
        control.process(checked);
        control.report(withExclusion(checked, changeDisabled, notChangeValue));
      }}
    />
  );
}

/**
 * Takes a list of codes. `ParamChecks` narrows a new choice in two steps, first by `isRadio`, then
 * by the excluding option and its companion.
 */
export const CheckboxesParamWidget = widget<unknown>({
  title: ['多选参数', 'Parameter items as check boxes'],
  settings: {
    ...paramChoice,
    ...optionLines,
    changeDisabled: {
      kind: 'paramItem',
      label: ['禁用选项', 'Option that excludes the others'],
      hint: ['勾选后清除其他选项', 'Ticking it clears the others'],
    },
    notChangeValue: { kind: 'paramItem', label: ['可共存选项', 'Option that may stay beside it'] },
    isRadio: { kind: 'switch', label: ['只选一项', 'Takes one option'], isComputed: true },
    isEachParamUseOneLine: { kind: 'switch', label: ['只读时每行一项', 'Reads one a line'], isComputed: true },
  },
  draw: choiceOf(paramOptions, ParamChecks),
  // An earlier state of the document can be given. Its form data then takes the place of the
  // current one, so that settings computed while the names are looked up follow the data of that
  // time. The separator is still decided by the current props.
  asText: (value, props, earlier) => {
    const separator = isOn(settingOf(props, 'isEachParamUseOneLine')) ? undefined : nameSeparator();
    const rootFormData = earlier?.content?.formData;
    return paramText(value, rootFormData ? { ...props, rootFormData, auditFormData: earlier } : props, { separator });
  },
  plainText: plainParamText,
});

/** The settings of the tree may also name a field of the form by "$" and its bare name. */
function ownOrField(setting: unknown, props: FieldProps): string | undefined {
  // With "$kind" and form data { kind: "A1" } the result is "A1". If the form has no such field,
  // the whole setting is computed as an expression. A field that exists but is empty gives
  // undefined and doesn't fall back to the expression.
  const field = typeof setting === 'string' && setting.startsWith('$') ? setting.slice(1) : '';
  const value = field in props.rootFormData ? props.rootFormData[field] : computed(setting, props);
  return value ? String(value) : undefined;
}

/**
 * Drawing and both kinds of text take the type from here, so they agree on it even when it depends
 * on another field. Undefined means that no type is configured or that the named field is still
 * empty.
 */
const treeTypeOf = (props: FieldProps) => ownOrField(configOf(props.schema).paramCode, props);

/** An item's name, or its names from the top of the tree down. */
function treeItemText(code: unknown, items: readonly ParamItem[], props: FieldProps): string {
  if (isEmptyValue(code)) return '';
  const { optionFormat } = labelConfigOf(props);
  // Of the label settings just `optionFormat` is passed on, because the result has to be plain
  // text that can be joined; icons would be lost in `String`.
  const formatted = (name: string) => (optionFormat ? String(wrapOption(name, code, { optionFormat })) : name);
  if (!isOn(settingOf(props, 'showAllName'))) return formatted(paramUtil.display(items, code));
  // Keyed by text, as ids and `parentId` are compared as texts: 7 and "7" meet.
  const byId = new Map(items.map((item) => [String(item.id), item]));
  const names: string[] = [];
  // Guards against items that name each other as parent. Without it the climb below would go round
  // for ever.
  const passed = new Set<ParamItem>();
  // The code is sought in the item's `name`; the readable text comes from `labelOfItem`.
  let item = items.find(({ name }) => name === String(code));
  if (!item) console.warn(`参数找不到${code} in`, items);
  // Climbs from the item to its parents until a `parentId` leads to no item. Each name goes in
  // front of the former ones, so C below B below A reads "A/B/C".
  for (; item && !passed.has(item); item = byId.get(String(item.parentId))) {
    passed.add(item);
    names.unshift(formatted(labelOfItem(item, props)));
  }
  // A code without an item reads as the code itself, so the value stays visible.
  return names.length ? names.join(String(configOf(props.schema).linkMark || '/')) : String(code);
}

/**
 * The box with the chosen item's name, and the tree in its dialog. The hook that loads the items
 * has to run before the early return for a missing type, since hooks must be called in the same
 * order at every drawing.
 */
function TreePicker({ control }: { control: Control<string> }): ReactNode {
  const { value, props, report, change } = control;
  const type = treeTypeOf(props);
  const { value: items = [], ...lookUp } = useItems(type);
  if (!type)
    return (
      <Alert
        type="error"
        showIcon
        title={`${labelOf({ ...props })}${trStr('：请配置paramCode', ': paramCode is not configured')}`}
      />
    );
  // The icon configured for the chosen code, if there is one. `wrapOption` gets an empty label and
  // a copy of the icon's settings with the name hidden, because the box already shows the name as
  // its text.
  const mark = labelConfigOf(props).iconConfig?.[String(value)];
  const marker = mark && wrapOption('', value, { iconConfig: { [String(value)]: { ...mark, isHideName: 'true' } } });
  return (
    <>
      <PickerBox
        control={control}
        text={lookUp.isLoading ? '' : treeItemText(value, items, props)}
        prefix={mark?.position === 'left' && marker}
        suffix={mark?.position === 'right' && marker}
        title={trStr(settingOf<string>(props, 'modelTitle')) || undefined}
        width="max(60%, min(100%, 480px))"
        centered
        bodyHeight={window.innerHeight < 800 ? '400px' : '500px'}
        footer={(close) => (
          <>
            <Button
              onClick={() => {
                report('');
                close();
              }}
            >
              {trStr('空值', 'Empty')}
            </Button>
            <Button onClick={close}>{trStr('取消', 'Cancel')}</Button>
          </>
        )}
      >
        {(close) => (
          <ParamItemsView
            paramcode={type}
            filterId={ownOrField(configOf(props.schema).filterId, props)}
            onlyLeaf={isOn(settingOf(props, 'onlyLeaf'))}
            isItemSelectReturn={functionOf(props, 'isItemSelectReturn')}
            drawLabel={(label, code) => wrapOption(label, code, labelConfigOf(props))}
            onClick={({ code }) => {
              // Picking an item writes its code and shuts the dialog at once; there is no separate
              // step to confirm.
              change(code);
              close();
            }}
          />
        )}
      </PickerBox>
      <LookUpFailure {...lookUp} />
    </>
  );
}

/**
 * `paramCode` and `filterId` may depend on other fields, so they are worked out from the props at
 * each use and not kept.
 */
export const InputPopupWidget = widget<string>({
  title: ['弹窗选择参数树', 'Item of a parameter tree'],
  settings: {
    ...paramName,
    filterId: {
      kind: 'text',
      label: ['显示节点', 'Node whose items are offered'],
      isComputed: true,
      hint: ['参数项的 id；留空则提供全部', 'Id of an item; all items if empty'],
    },
    showAllName: { kind: 'switch', label: ['是否显示全称', 'Names with those above'], isComputed: true },
    linkMark: { kind: 'text', label: ['连接标志', 'Joins the names'], default: '/' },
    onlyLeaf: { kind: 'switch', label: ['只允许选择叶节点', 'Only items without others below'], isComputed: true },
    isItemSelectReturn: { kind: 'function', label: ['可选条件', 'Which items can be chosen'] },
    modelTitle: { kind: 'text', label: ['弹窗标题', 'Title of the dialog'], isComputed: true },
  },
  draw: (control) => <TreePicker control={control} />,
  asText: (value, props) => {
    // Text has to be returned at once, so items already loaded are used directly. Without a type
    // or a value there is nothing to load either. Otherwise a component is returned that loads the
    // items and then shows the name.
    const type = treeTypeOf(props);
    const items = itemsAtHand(type);
    if (items || !type || !value) return treeItemText(value, items ?? [], props);
    return <LookedUpText of={`${type} ${value}`} ask={async () => treeItemText(value, await loadItems(type), props)} />;
  },
  // Plain text can be waited for, so the items are loaded first and no component is needed.
  plainText: async (value, props) => {
    const type = treeTypeOf(props);
    return treeItemText(value, type ? await loadItems(type) : [], props);
  },
});
