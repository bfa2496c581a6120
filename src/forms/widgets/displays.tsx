/** Fields that show something and never change it. */
import { isPlainObject } from 'lodash-es';
import type { ReactNode } from 'react';
import { configOf } from '@/admin/templates/fields';
import type { FieldSchema } from '@/admin/templates/types';
import { useLookUp } from '@/components/lookUp';
import type { BusinessDocument } from '@/core/documents';
import { findData, findPropValue } from '@/core/expressions';
import { numFormat } from '@/core/money';
import { nameSeparator, trStr } from '@/core/utilsI18n';
import type { WidgetProps } from '@/engine/contract';
import { readable, widget } from '@/engine/frame';
import { findRule, loadDisplay } from '@/engine/rules/plugins';
import { getSchemaValue } from '@/engine/schemaValue';
import type { WidgetSettings, Words } from '@/engine/settings';
import { dateText } from './dates';
import { paramName, precision, timeType } from './parts/declared';
import { paramText, plainParamText } from './parts/params';
import { findOrganization, findUser } from './parts/people';
import { readsAs } from './parts/readsAs';
import type { FieldProps } from './parts/settings';

/**
 * Turns values into text that can't be edited, as a node for the screen or as a promised string
 * where plain text is wanted. The widgets take their value from the field, the reference data or
 * the audit record, and draw no control. Names of users and organisations go before a display
 * function, that before a parameter's name, and dates and numbers come last; the audit widget
 * knows only the display function and the plain form. Display functions are loaded when needed, so
 * their text arrives later, through a lookup on screen.
 */
interface ValueDisplayProps extends Partial<Omit<WidgetProps, 'schema' | 'value'>> {
  value: unknown;
  schema?: FieldSchema;
  /** Gives the text in place of the function that the schema names. */
  update?: (props: object) => unknown;
}

/**
 * Zero is a value; false, NaN, null, undefined and the empty text are not. Callers to whom false
 * matters have to test for it themselves.
 */
const isNothing = (value: unknown) => !value && value !== 0;

/** Shows a value as it is, or as the display function says that the field's schema names. */
export function ValueDisplay(props: ValueDisplayProps): ReactNode {
  const { value } = props;
  const needsAsking = !isNothing(value) && Boolean(props.update || displayFunOf(props));
  // A hook has to run on every render, so it stands before the early return and gets undefined
  // when there is nothing to ask.
  const { value: text } = useLookUp(needsAsking ? questionOf(props) : undefined, () => displayText(props));
  if (isNothing(value)) return null;
  return needsAsking ? text : plain(value);
}

/** An expression also reads other fields, so that its text can change without the value. */
const questionOf = (props: ValueDisplayProps): string =>
  JSON.stringify([props.value, displayFunOf(props) === 'eval' && findRule('displayFun', 'eval')?.(props as never)]);

const displayFunOf = (props: ValueDisplayProps): string | undefined =>
  getSchemaValue<string>({ props }, props.schema, 'uiSchema.uiWidget.uiConfig.displayFun');

/** A function that fails, or that isn't there, leaves the text empty; the console tells why. */
async function displayText(props: ValueDisplayProps): Promise<string> {
  const name = displayFunOf(props);
  try {
    // Loading comes before findRule, which looks the function up by the same name.
    if (name) await loadDisplay(name);
    const show = props.update ?? (name ? findRule('displayFun', name) : undefined);
    // A name without a function gives an empty text; with neither a name nor an update the value
    // itself is shown.
    const text = show ? await show(props as never) : name ? '' : props.value;
    return isNothing(text) ? '' : String(text);
  } catch (error) {
    console.error(error);
    return '';
  }
}

/**
 * Lists are read item by item and joined, so [true, 0, null] gives "Yes", "0" and an empty text,
 * which keeps its place between the separators.
 */
function plain(value: unknown): string {
  if (isNothing(value) && value !== false) return '';
  if (typeof value === 'boolean') return value ? trStr('是', 'Yes') : trStr('否', 'No');
  if (Array.isArray(value)) return value.map(plain).join(nameSeparator());
  return isPlainObject(value) ? JSON.stringify(value) : String(value);
}

/**
 * A user without a name is shown by the id.
 */
const userNames = readsAs<unknown, FieldProps>(async (id) => (await findUser(String(id))).name || String(id));
const organizationNames = readsAs<unknown, FieldProps>(
  async (id) => (await findOrganization(String(id))).organizationName || String(id),
);
const NAMES: Record<string, typeof userNames | undefined> = { user: userNames, group: organizationNames };

/**
 * The order of the cases decides: the first setting that applies wins, whatever else the field has
 * set. Keep it in step with shownPlain, which repeats the first three.
 */
function shown(value: unknown, props: FieldProps): ReactNode {
  const { type, paramCode, displayFun, precision, timeType } = configOf(props.schema);
  const names = NAMES[String(type)];
  if (names) return names.asText(value, props);
  // Some of these functions read the parameter type themselves.
  if (displayFun) return <ValueDisplay {...props} value={value} />;
  if (paramCode) return paramText(value, props, { type: paramCode, separator: nameSeparator() });
  // Keeps empty values away from the date and number formats below; false still becomes "No" here.
  if (isNothing(value)) return plain(value);
  if (timeType) return dateText(value, props);
  // Compared with undefined, because a precision of 0 is a setting too.
  return precision === undefined ? plain(value) : numFormat(value, Number(precision));
}

/**
 * The first three cases need their own versions that wait for the text. For what is left, shown
 * gives its result at once, so it can be turned into a string here.
 */
async function shownPlain(value: unknown, props: FieldProps): Promise<string> {
  const { type, paramCode, displayFun } = configOf(props.schema);
  const names = NAMES[String(type)];
  if (names) return names.plainText(value, props);
  if (displayFun) return displayText({ ...props, value });
  if (paramCode) return plainParamText(value, props, paramCode);
  return String(shown(value, props) ?? '');
}

/**
 * The choices of type are the keys of NAMES; one added here without an entry there would fall
 * through to the other cases.
 */
const reading: WidgetSettings = {
  ...paramName,
  precision,
  timeType,
  type: {
    kind: 'choice',
    label: ['值的含义', 'Whose id it holds'],
    choices: [
      ['user', '人员', "A user's"],
      ['group', '机构', "An organisation's"],
    ],
  },
};

/** Draws nothing to change the value with. */
const display = (
  title: Words,
  read: (value: unknown, props: FieldProps, earlier?: BusinessDocument) => unknown = readable,
  settings: WidgetSettings = reading,
) =>
  widget<unknown>({
    title,
    settings,
    draw: () => null,
    isText: () => true,
    // Only the text on screen is given the earlier document; the plain text is read without it.
    asText: (value, props, earlier) => shown(read(value, props, earlier), props),
    plainText: (value, props) => shownPlain(read(value, props), props),
  });

/** A value by its name: of a parameter item, a user or an organisation. */
export const DisplayWidget = display(['只读显示', 'Text that is only read']);
/**
 * Differs from DisplayWidget in its title alone.
 */
export const ValueDisplayWidget = display(['只读显示值', 'Value that is only read']);

/** A value of the form's reference data. */
export const RefDisplayWidget = display(
  ['引用数据', 'Reference data'],
  (_, props) => findData(props.refData, String(configOf(props.schema).refData ?? '')),
  { refData: { kind: 'refData', label: ['引用数据', 'Reference data'] }, ...reading },
);

/** A value of the document's record itself, such as who created it. */
export const AuditDisplayWidget = widget<unknown>({
  title: ['审批单据的字段', 'Field of the approved document'],
  settings: {
    target: {
      kind: 'text',
      label: ['审计字段', 'Path in the record'],
      hint: ['例如 createUser', 'Such as createUser'],
    },
  },
  draw: () => null,
  isText: () => true,
  // Goes around shown, so settings such as type, paramCode or precision have no effect on an audit
  // value.
  asText: (_, props) => <ValueDisplay {...props} value={auditValue(props)} />,
  plainText: (_, props) => displayText({ ...props, value: auditValue(props) }),
  without: ['default'],
});

/**
 * Reads the audit record instead of the field's own value, which both callers ignore.
 */
const auditValue = (props: FieldProps): unknown =>
  findPropValue(props.auditFormData, String(configOf(props.schema).target ?? ''), '');
