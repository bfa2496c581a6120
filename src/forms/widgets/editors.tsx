/** Fields that hold code, or data as JSON. */
import { isEqual, isPlainObject } from 'lodash-es';
import { Component, type ReactNode } from 'react';
import { configOf } from '@/admin/templates/fields';
import { CodeEditor, type ParseState, parsed, textOf } from '@/components/editors';
import { trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import type { Control, WidgetDefinition } from '@/engine/contract';
import { labelOf } from '@/engine/formItem';
import { widget } from '@/engine/frame';
import type { FieldProps } from './parts/settings';

/** How the values of a field read as texts, and back. */
interface Notation {
  mode: string;
  write: (value: unknown) => string;
  /** The value of a text, or why it has none. */
  read: (state: ParseState) => { value: unknown } | { problem: string };
}

const readJson = ({ format, jsonData }: ParseState): ReturnType<Notation['read']> =>
  format === true ? { value: jsonData } : { problem: format };

/** Texts, or with other settings the values that JSON texts stand for. */
function codeOf(props: Pick<FieldProps, 'schema'>): Notation {
  const { dataType, mode = 'json' } = configOf(props.schema) as { dataType?: string; mode?: string };
  if (dataType !== 'string') return { mode, write: (value) => textOf(value) || '{}', read: readJson };
  if (mode === 'text') return { mode, write: textOf, read: ({ text }) => ({ value: text }) };
  return {
    mode,
    write: (value) => textOf(parsed(String(value))?.value ?? value) || '{}',
    read: (state) => {
      if (state.format === true) return { value: JSON.stringify(state.jsonData) };
      // Scripts and the like are no JSON.
      return mode === 'json' ? readJson(state) : { value: state.text };
    },
  };
}

const SAMPLE = { name: '' };

const recordOf = (): Notation => ({
  mode: 'json',
  write: (value) => textOf(value || SAMPLE),
  read: (state) => {
    const read = readJson(state);
    if ('problem' in read || isPlainObject(read.value)) return read;
    return {
      problem: trStr('内容必须是一个 JSON 对象，例如 {"name": ""}', 'This must be a JSON object such as {"name": ""}'),
    };
  },
});

interface CodeFieldProps {
  control: Control<unknown>;
  notation: Notation;
}

/**
 * While the text in the editor has no value, the field keeps the last one, says what is wrong and fails its checks. The
 * text itself stays whatever happens to the value.
 */
class CodeField extends Component<CodeFieldProps, { held?: string }> {
  /** What the editor is told to show meanwhile. */
  override state: { held?: string } = {};

  override render(): ReactNode {
    const { control, notation } = this.props;
    const { disabled, input, props } = control;
    const { held } = this.state;
    return (
      <div data-unsaved={held === undefined ? undefined : true}>
        <CodeEditor
          className="form-code"
          mode={notation.mode}
          data={held ?? notation.write(control.value)}
          placeholder="{}"
          readOnly={disabled}
          attributes={{ id: input.id, 'aria-label': labelOf({ ...props }) }}
          onFocus={input.onFocus}
          onBlur={input.onBlur}
          onChange={this.handleChange}
        />
      </div>
    );
  }

  private readonly handleChange = (state: ParseState): void => {
    const { control, notation } = this.props;
    const shown = notation.write(control.props.value);
    const read = notation.read(state);
    if ('problem' in read) {
      this.setState(({ held = shown }) => ({ held }));
      const remark = trStr('；改正之前保留原来的内容', '; until it is mended, the former content stays');
      control.setProblem(`${labelOf({ ...control.props })}: ${read.problem}${remark}`);
      return;
    }
    this.setState({ held: undefined });
    control.setProblem(undefined);
    // A new value that the editor was told to show comes back as a change, too.
    if (state.text !== shown && !isEqual(read.value, control.props.value)) control.change(read.value);
  };
}

const codeWidget = (
  notationOf: (props: Pick<FieldProps, 'schema'>) => Notation,
  more: Pick<WidgetDefinition<unknown>, 'title' | 'aliases' | 'settings'>,
) => {
  const read = (value: unknown, props: Pick<FieldProps, 'schema'>) =>
    isEmptyValue(value) ? '' : notationOf(props).write(value);
  return widget<unknown>({
    draw: (control) => <CodeField control={control} notation={notationOf(control.props)} />,
    asText: (value, props) => <code className="form-code-text">{read(value, props)}</code>,
    plainText: read,
    ...more,
    isWide: true,
  });
};

export const CodeTextWidget = codeWidget(codeOf, {
  title: ['代码或 JSON', 'Code or JSON'],
  settings: {
    dataType: {
      kind: 'choice',
      label: ['保存为', 'Kept as'],
      default: 'object',
      choices: [
        ['object', '数据', 'Data'],
        ['string', '文本', 'Text'],
      ],
    },
    mode: {
      kind: 'choice',
      label: ['语言', 'Language'],
      default: 'json',
      choices: [
        ['json', 'JSON', 'JSON'],
        ['javascript', 'JavaScript', 'JavaScript'],
        ['text', '纯文本', 'Plain text'],
      ],
    },
  },
  aliases: ['JsonEditorWidget'],
});
export const JsonObjectWidget = codeWidget(recordOf, { title: ['JSON 对象', 'JSON record'] });
