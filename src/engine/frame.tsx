/** What all widgets share; see contract.ts. */
import { Form } from 'antd';
import { isPlainObject, memoize } from 'lodash-es';
import { Component, type ReactNode } from 'react';
import { configOf } from '@/admin/templates/fields';
import type { DocumentSchema, FieldSchema, RuleRecord } from '@/admin/templates/types';
import type { BusinessDocument } from '@/core/documents';
import { findPropValue } from '@/core/expressions';
import { readAmount } from '@/core/money';
import { englishNameIn, partedIn, trNotEmptyDefault, trPleaseInput, trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import type { Control, InputAttributes, WidgetClass, WidgetDefinition, WidgetProps } from './contract';
import { initDefaultValue } from './defaults';
import { getFormItemProps, labelOf } from './formItem';
import { renderWidgetValue } from './readonlyValue';
import { onChangeLinkCalc } from './rules/linkCalc';
import { type KitRule, oneLimitEach, wrapRules } from './rules/rules';
import { isAskedByRule, isDisabled, isMust } from './shown';
import { isLate, marked } from './states';
import { isSameInVersions, renderVersionDifferentContent } from './versions';

export function widget<T>(definition: WidgetDefinition<T>): WidgetClass<T> {
  return class FieldWidget extends Frame<T> {
    static readonly definition = definition;
    readonly definition = definition;
  };
}

type Place = Pick<WidgetProps, 'path' | 'label'>;

/** What a document holds in the place of a field. */
export const valueIn = <T,>(document: Partial<BusinessDocument> | undefined, { path, label }: Place): T | undefined =>
  findPropValue(document?.content?.formData, (path ?? [label]).join('.')) as T | undefined;

/** What the field held in the version that the document is compared with. */
export const earlierValueOf = <T,>(field: Place & Pick<WidgetProps, 'historyDocument'>): T | undefined =>
  valueIn(field.historyDocument, field);

/** A name reads in the language of the page, unless the English one has a field of its own. */
export const readable = (
  value: unknown,
  { formData, label, rootSchema }: Pick<WidgetProps, 'formData' | 'label' | 'rootSchema'>,
  earlier?: BusinessDocument,
): unknown =>
  partedIn(label, englishNameIn(earlier?.content?.formData ?? formData, label, rootSchema?.properties) ?? value);

abstract class Frame<T> extends Component<WidgetProps<T>> {
  abstract readonly definition: WidgetDefinition<T>;

  /** Why what stands in the control is no value yet. */
  private problem?: string;

  private readonly begunWith = this.props.value;

  /** What the user has just entered, and how the kit's form hears of a value. */
  private reported?: T;
  private tellKit?: (value: unknown) => void;

  /** One function per rule, so that rules see the data of the moment at which they check. */
  private readonly rulesOf = memoize((own: readonly RuleRecord[] | undefined) => [
    (): KitRule => (this.problem ? failWith(this.problem) : this.requiredRule()),
    (): KitRule => this.valueRule(),
    ...(own ?? []).flatMap(oneLimitEach).map((rule) => (): KitRule => {
      // That it is missing says enough of an empty field.
      if (this.lacks('ownRules') || this.isMissing()) return {};
      const props = this.newest() as WidgetProps;
      return checking(wrapRules([rule], props)[0] ?? {}, props.value);
    }),
  ]);

  override componentDidMount(): void {
    const { props, definition } = this;
    if (this.lacks('default') || this.wasDecided()) return;
    if (!definition.defaultOf) initDefaultValue(this);
    else if (isEmptyValue(props.value) && !props.readonlyPage && !props.refData.__preview) {
      const value = definition.defaultOf(props);
      if (!isEmptyValue(value)) props.onChange(value);
    }
  }

  /** The form of a document tells the kit what rules write into its fields; of cells nobody else would. */
  override componentDidUpdate({ value: before }: WidgetProps<T>): void {
    const { isCell, value } = this.props;
    if (value === before) return;
    if (isCell && value !== this.reported) this.tellKit?.(value);
    this.reported = undefined;
  }

  override render(): ReactNode {
    const { props, definition } = this;
    const isReadonly = this.isReadonly() || definition.isText?.(props);
    if (this.lacks('formItem')) return isReadonly ? this.readonlyContent() : this.control(PLAIN_INPUT);
    const { label } = getFormItemProps(props);
    // Sections may be numbered. What stands alone is called like the page that holds it.
    const isTitled =
      definition.labelAbove &&
      (props.schema.group?.replace(/^\d+、/, '') === props.schema.description || isAlone(props.rootSchema));
    const shownLabel = props.isCell || isTitled ? undefined : label;
    const layout = definition.labelAbove ? 'vertical' : undefined;
    if (isReadonly) {
      return (
        <Form.Item
          label={shownLabel}
          layout={layout}
          className={isNumber(props.schema) ? 'field-text field-number' : 'field-text'}
          required={false}
        >
          {this.readonlyContent()}
        </Form.Item>
      );
    }
    return (
      <Form.Item
        name={props.path ? [...props.path] : [props.label]}
        label={shownLabel}
        layout={layout}
        className={isLate(props) ? 'field-late' : undefined}
        required={this.isRequired() || (!this.lacks('ownRules') && isAskedByRule(props))}
        rules={this.rulesOf(props.schema.uiSchema?.rules)}
        getValueFromEvent={same}
        messageVariables={{ label }}
      >
        <Slot draw={this.control} />
      </Form.Item>
    );
  }

  /** Gives the control what it is drawn from; `kit` is what the kit's form item hands to its input. */
  private readonly control = (kit: KitInput): ReactNode => {
    const { props } = this;
    const { value, onChange, ...attributes } = kit;
    const process = (next: unknown) => void onChangeLinkCalc(this.newest() as WidgetProps, next);
    this.tellKit = onChange;
    const report = (next: T | undefined) => {
      this.reported = next;
      onChange?.(next);
      this.props.onChange(next);
    };
    const disabled = isDisabled(props) || this.isReadonly();
    const control: Control<T> = {
      // What can't be changed reads as it does on a page that only shows it.
      value: disabled && typeof props.value === 'string' ? (readable(props.value, props) as T) : props.value,
      disabled,
      change: (next) => {
        if (!this.lacks('processors')) process(next);
        report(next);
      },
      process,
      report,
      setProblem: (problem) => {
        if (problem === this.problem) return;
        this.problem = problem;
        // Has the kit's form check the field again.
        onChange?.(this.props.value);
      },
      config: configOf(props.schema),
      props: this.newest(),
      placeholder: disabled ? '–' : (props.placeholder ?? configOf(props.schema).placeholder ?? trPleaseInput('')),
      input: {
        ...attributes,
        id: attributes.id ?? props.id,
        autoFocus: props.autofocus,
        onBlur: () => this.props.onBlur?.(props.id, this.props.value),
        onFocus: () => this.props.onFocus?.(props.id, this.props.value),
      },
    };
    return this.definition.draw(control);
  };

  /**
   * Whether the field has been decided on before, if only to leave it empty. A stored document can show a field for the
   * first time: at a later step of a process, or since another answer asks for it. The cells of stored rows are left alone.
   */
  private wasDecided(): boolean {
    const { auditFormData, isCell } = this.props;
    if (!auditFormData?.id) return false;
    return isCell || valueIn(auditFormData, this.props) !== undefined;
  }

  /** The properties with the newest data, whenever it is read. */
  private newest(): WidgetProps<T> {
    const { newest } = this.props;
    if (!newest) return this.props;
    return Object.defineProperties(
      { ...this.props },
      {
        value: { enumerable: true, get: () => newest().value },
        formData: { enumerable: true, get: () => newest().formData },
        rootFormData: { enumerable: true, get: () => newest().rootFormData },
      },
    );
  }

  /** The value, marked if it differs from an earlier version's. A control that stays can hold what has no such text. */
  private readonlyContent(): ReactNode {
    const { props, definition } = this;
    const { asText, keepsControl } = definition;
    const show = (value: T | undefined, earlier?: BusinessDocument) =>
      asText?.(value, props, earlier) ?? asItStands(readable(value, props, earlier));
    const content = keepsControl
      ? this.control(PLAIN_INPUT)
      : marked(
          props,
          renderWidgetValue(this, props.value, () => show(props.value)),
        );
    const earlier = earlierValueOf<T>(props);
    if (!props.historyDocument || isSameInVersions(earlier, props.value) || (keepsControl && !asText)) return content;
    return renderVersionDifferentContent(this, content, show(earlier, props.historyDocument));
  }

  private isReadonly(): boolean {
    const { props, definition } = this;
    return Boolean(props.readonlyPage || props.readonlyFormItem) && !definition.staysEditable?.(props);
  }

  private requiredRule(): KitRule {
    return {
      validator: async () => {
        if (this.isMissing()) throw new Error(this.requireMessage());
      },
    };
  }

  private valueRule(): KitRule {
    return {
      validator: async () => {
        const { schema, value } = this.newest();
        // Limits may be younger than the document. Cells don't know their place in it.
        const before = this.props.isCell ? this.begunWith : valueIn(this.props.auditFormData, this.props);
        if (isBlank(value) || value === before) return;
        const said = objectionTo(value, schema, labelOf(this.props as never));
        if (said) throw new Error(said);
      },
    };
  }

  private isMissing(): boolean {
    const { isEmpty: isNothing = isBlank } = this.definition;
    return this.isRequired() && isNothing(this.newest().value);
  }

  private isRequired(): boolean {
    return isMust(this.props, this.definition.isRequired?.(this.props));
  }

  private readonly requireMessage = () => trNotEmptyDefault(getFormItemProps(this.props).requireMessage);

  private lacks(part: NonNullable<WidgetDefinition<T>['without']>[number]): boolean {
    return this.definition.without?.includes(part) ?? false;
  }
}

/** What the value settings of a field say against a value. */
function objectionTo(value: unknown, schema: FieldSchema, name: string): string | undefined {
  const { format, minLength, maxLength, minimum, maximum } = schema;
  if (format === 'email' && !EMAIL.test(String(value).trim())) {
    return trStr('邮箱格式不正确', 'This is no valid email address');
  }
  if (isNumber(schema)) {
    const amount = readAmount(value);
    if (isLess(amount, minimum)) return trStr(`${name}不能小于${minimum}`, `${name} must be ${minimum} or more`);
    return isLess(maximum, amount)
      ? trStr(`${name}不能大于${maximum}`, `${name} must be ${maximum} or less`)
      : undefined;
  }
  if (typeof value !== 'string') return undefined;
  const { length } = [...value];
  if (isLess(length, minLength))
    return trStr(`${name}至少${minLength}个字符`, `${name} needs at least ${minLength} characters`);
  return isLess(maxLength, length)
    ? trStr(`${name}最多${maxLength}个字符`, `${name} may have ${maxLength} characters at most`)
    : undefined;
}

/** A limit that isn't set, or was emptied, is none. */
const isLess = (one: unknown, other: unknown): boolean =>
  !isEmptyValue(one) && !isEmptyValue(other) && Number(one) < Number(other);

const EMAIL = /^[^\s@]+@[^\s@.]+(\.[^\s@.]+)+$/;

const isNumber = ({ type }: FieldSchema) => type === 'number' || type === 'integer';

/** Where a text belongs, somebody may have stored a record, which would take the whole screen away. */
const asItStands = (value: unknown): ReactNode =>
  [value].flat().some(isPlainObject) ? JSON.stringify(value) : (value as ReactNode);

type KitInput = Partial<InputAttributes> & { value?: unknown; onChange?: (value: unknown) => void };

const PLAIN_INPUT: KitInput = {};

/** Stands in for the input that the kit's form item expects as its child. */
function Slot({ draw, ...kit }: { draw: (kit: KitInput) => ReactNode } & KitInput): ReactNode {
  return draw(kit);
}

const failWith = (message: string): KitRule => ({ validator: () => Promise.reject(new Error(message)) });

const same = (value: unknown) => value;

/** Lets a rule check the field's value itself, since the kit's form may not have heard of it yet. */
function checking({ validator, transform, ...rule }: KitRule, value: unknown): KitRule {
  if (validator) return { ...rule, validator: (own) => validator(own, value) };
  if (!rule.required) return { ...rule, transform: () => (transform ? transform(value) : value) };
  // The kit takes a transformed value for a text, which numbers and lists are not.
  return {
    validator: async () => {
      if (isBlank(value)) throw new Error(rule.message);
    },
  };
}

/** Nothing, blank text, an empty list. */
const isBlank = (value: unknown) =>
  isEmptyValue(value) || (typeof value === 'string' && !value.trim()) || (Array.isArray(value) && !value.length);

const isAlone = (schema: DocumentSchema = {}): boolean => Object.keys(schema.properties ?? {}).length === 1;
