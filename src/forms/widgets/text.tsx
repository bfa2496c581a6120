/** Texts, in one line or several. */
import { Input, type InputProps, type InputRef } from 'antd';
import { Component, createRef, type ReactNode } from 'react';
import { trStr } from '@/core/utilsI18n';
import type { Control } from '@/engine/contract';
import { widget } from '@/engine/frame';
import type { Setting } from '@/engine/settings';
import { NumberField } from './numbers';

/** The kit's input over a field's text. */
export const BaseInput = ({ control, ...input }: { control: Control<string> } & InputProps): ReactNode => (
  <Input
    {...control.input}
    value={control.value}
    disabled={control.disabled}
    placeholder={control.placeholder}
    maxLength={lengthOf(control)}
    onChange={({ target }) => control.change(target.value || (control.props.options?.emptyValue as string) || '')}
    {...input}
  />
);

/**
 * The setting may arrive as text or be missing: '20' gives 20, while '', 0, 'abc' and undefined
 * all end as undefined, which leaves the input without a limit.
 */
const lengthOf = ({ config }: Pick<Control<string>, 'config'>): number | undefined =>
  Number(config.maxLength) || undefined;

/**
 * Returns a draw function, so that widgets differing only in the HTML input type share one body.
 * Without a type the input keeps its default one.
 */
const inputOf = (type?: string) => (control: Control<string>) => <BaseInput control={control} type={type} />;

/**
 * Asks the schema, not the value: a field of type integer that now holds '12' or nothing still
 * counts as one for numbers.
 */
const holdsNumber = ({ props }: Control<string>) => props.schema.type === 'number' || props.schema.type === 'integer';

/**
 * Shared by the widgets that limit their text. The key must stay maxLength, because lengthOf reads
 * the configured value under that name.
 */
const maxLength: Setting = { kind: 'number', label: ['最大长度', 'Greatest length'] };

/** Most text fields. On a field that holds a number it reports numbers. */
export const InputWidget = widget<string>({
  title: ['单行文本', 'Text'],
  // The choice is made anew at each drawing. The cast is needed because the widget is typed for
  // text, while NumberField reports numbers through the same control.
  draw: (control) =>
    holdsNumber(control) ? (
      <NumberField control={control as unknown as Control<number>} maxLength={lengthOf(control)} />
    ) : (
      inputOf()(control)
    ),
  settings: { maxLength },
  aliases: ['TextWidget'],
});

/**
 * The type reaches the HTML input, where phones choose a fitting keyboard by it.
 */
export const URLWidget = widget<string>({
  title: ['网址', 'Web address'],
  draw: inputOf('url'),
  settings: { maxLength },
});
export const EmailWidget = widget<string>({
  title: ['邮箱', 'Mail address'],
  draw: inputOf('email'),
  settings: { maxLength },
});

export const TextAreaWidget = widget<string>({
  title: ['多行文本', 'Text of several lines'],
  // Doesn't go through BaseInput, so cleared text is reported as '' and the emptyValue option
  // plays no part. The counter shows only where there is a limit and the field can be edited.
  draw: (control) => {
    const { value, disabled, change, input, placeholder } = control;
    const maxLength = lengthOf(control);
    return (
      <Input.TextArea
        {...input}
        value={value}
        disabled={disabled}
        placeholder={placeholder}
        autoSize={{ minRows: 2, maxRows: 12 }}
        maxLength={maxLength}
        showCount={Boolean(maxLength) && !disabled}
        onChange={({ target }) => change(target.value)}
      />
    );
  },
  // An empty value is returned as it is, so no empty span is drawn.
  asText: (value) => value && <span className="form-lines">{String(value)}</span>,
  plainText: (value) => value ?? '',
  settings: { maxLength },
  aliases: ['TextareaWidget'],
  isWide: true,
});

/**
 * Spreading the text counts code points, so an emoji gives one mark and not two. 'secret' becomes
 * six times '* ', with a space at the end; null and undefined give ''.
 */
const masked = (value: unknown) => '* '.repeat([...String(value ?? '')].length);

export const PasswordWidget = widget<string>({
  title: ['密码', 'Password'],
  // The fallback to '' keeps the input controlled when there is no value yet. The autoComplete
  // value asks browsers not to fill in a saved password.
  draw: ({ value, disabled, change, input, placeholder }) => (
    <Input.Password
      {...input}
      value={value ?? ''}
      disabled={disabled}
      placeholder={placeholder}
      autoComplete="new-password"
      onChange={({ target }) => change(target.value)}
    />
  ),
  asText: masked,
  plainText: masked,
  without: ['processors', 'ownRules'],
});

interface EnterInputProps {
  /**
   * Read only when the input mounts; a later change of this prop doesn't alter the text on show.
   */
  defaultValue?: string;
  /**
   * Gets the text, not the event, each time the input loses focus, even when the text is
   * unchanged.
   */
  onChange?: (text: string) => void;
}

/** Reports its text when the user leaves it; Enter leaves it. */
export class EnterInput extends Component<EnterInputProps> {
  private readonly input = createRef<InputRef>();

  /**
   * Enter reports nothing itself: it takes the focus away, and onBlur then reports. With one way
   * out, the text isn't reported twice.
   */
  override render(): ReactNode {
    const { defaultValue, onChange } = this.props;
    return (
      <Input
        ref={this.input}
        defaultValue={defaultValue}
        placeholder={trStr('请输入')}
        onPressEnter={() => this.input.current?.blur()}
        onBlur={({ target }) => onChange?.(target.value)}
      />
    );
  }
}
