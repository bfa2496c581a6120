/** What is set up of a scorecard beside its sheet: how a cell is filled in, and what the scorecard hands over. */
import { DeleteOutlined, PlusOutlined } from '@ant-design/icons';
import { Button, Form, Input, Select, Switch } from 'antd';
import { Field, Fields } from '@/components/Fields';
import { Nothing } from '@/components/Nothing';
import { Section } from '@/components/Section';
import { trStr } from '@/core/utilsI18n';
import styles from './panels.module.css';
import type { CellConfig, RatingInput } from './scorecard';

/**
 * Functions and not texts, so that the language is chosen when the panel is drawn and not when the
 * module loads.
 */
const KINDS = {
  select: () => trStr('下拉选择', 'Drop-down'),
  radio: () => trStr('单选按钮', 'Radio button'),
  number: () => trStr('数字', 'Number'),
  text: () => trStr('文本', 'Text'),
};
type Kind = keyof typeof KINDS;

/**
 * Reads the kind back from what `choose` writes. An input with no type, or with one not known
 * here, counts as text.
 */
const kindOf = ({ component, props }: CellConfig): Kind => {
  if (component === 'select') return 'select';
  return props?.type === 'radio' || props?.type === 'number' ? props.type : 'text';
};

interface CellProps {
  /**
   * Undefined while no cell is chosen, which leaves only a hint in the panel.
   */
  address: string | undefined;
  config: CellConfig | undefined;
  /** Nothing: the cell isn't filled in. */
  onChange: (config: CellConfig | undefined) => void;
}

/**
 * Keeps no state: each change builds a whole new config from the current one and hands it to
 * `onChange`.
 */
export function CellPanel({ address, config, onChange }: CellProps) {
  if (!address) return <Nothing isInside>{trStr('请先点选一个单元格', 'Choose a cell of the sheet first')}</Nothing>;
  const kind = config && kindOf(config);
  const choose = (next: Kind | undefined) => {
    // Clearing the select gives undefined, which takes the config away, so the cell is no longer
    // filled in.
    if (!next) return onChange(undefined);
    // A cell without a config starts from nothing; otherwise its settings and `isMust` outlast a
    // change of kind.
    const { props, options, values, isMust } = config ?? {};
    // The old type is removed first, because a select and a text field are known by having none.
    const { type: _, ...others } = props ?? {};
    // The first option is an empty one, so that there is a row to type into.
    if (next === 'select')
      return onChange({ component: 'select', props: others, options: options ?? [''], values, isMust });
    // `options` and `values` aren't carried over, so turning a select into another kind loses its
    // choices.
    onChange({ component: 'input', props: next === 'text' ? others : { ...others, type: next }, isMust });
  };
  // Merges into the props there are, so setting the name of a radio button keeps its value.
  const setProps = (props: CellConfig['props']) => onChange({ ...config, props: { ...config?.props, ...props } });
  return (
    <Section title={`${trStr('单元格: ', 'Cell: ')}${address}`}>
      <Form component={false}>
        <Fields>
          <Field label={trStr('填写方式', 'Filled in by')}>
            <Select
              aria-label={trStr('填写方式', 'Filled in by')}
              allowClear
              value={kind}
              placeholder={trStr('不填写', 'Not filled in')}
              options={Object.entries(KINDS).map(([value, label]) => ({ value: value as Kind, label: label() }))}
              onChange={choose}
            />
          </Field>
          {config && (
            <Field label={trStr('是否必填', 'Required')}>
              <Switch
                aria-label={trStr('是否必填', 'Required')}
                checked={Boolean(config.isMust)}
                onChange={(isMust) => onChange({ ...config, isMust })}
              />
            </Field>
          )}
          {kind === 'radio' && (
            <>
              <Field label={trStr('填入单元格', 'Entered in cell')}>
                <Input
                  aria-label={trStr('填入单元格', 'Entered in cell')}
                  placeholder={address}
                  value={config?.props?.name}
                  onChange={({ target }) => setProps({ name: target.value.toUpperCase() || undefined })}
                />
              </Field>
              <Field label={trStr('代表的值', 'Stands for')}>
                <Input
                  aria-label={trStr('代表的值', 'Stands for')}
                  value={config?.props?.value}
                  onChange={({ target }) => setProps({ value: numberOrText(target.value) })}
                />
              </Field>
            </>
          )}
        </Fields>
      </Form>
      {kind === 'select' && config && <Options config={config} onChange={onChange} />}
    </Section>
  );
}

/** Formulas calculate with numbers, so what looks like one is one. */
const numberOrText = (text: string): string | number =>
  text.trim() !== '' && String(Number(text)) === text ? Number(text) : text;

/**
 * Shows options and values as pairs of texts and writes them back as two lists of equal length.
 */
function Options({ config, onChange }: { config: CellConfig; onChange: (config: CellConfig) => void }) {
  const { options = [], values = options } = config;
  // Missing values are filled with their options here, so the first change of any row stores a
  // value for each of them.
  const rows = options.map((option, at) => [String(option), String(values[at] ?? option)] as const);
  // Values that look like numbers become numbers again, so "3" is stored as 3, while "007" stays a
  // text. Labels remain texts.
  const write = (next: readonly (readonly [string, string])[]) =>
    onChange({
      ...config,
      options: next.map(([label]) => label),
      values: next.map(([, value]) => numberOrText(value)),
    });
  return (
    <Rows
      titles={[trStr('选项', 'Option'), trStr('值', 'Value')]}
      rows={rows}
      // A new option is its own value until another one is given.
      onChange={(next, at) => {
        // A value follows its label only while both were equal and the label is what changed:
        // "Good" with "Good" becomes "Goods" with "Goods", but "Good" with 3 keeps the 3.
        const [before, now] = [rows[at], next[at]];
        const follows = before && now && before[0] === before[1] && before[0] !== now[0];
        write(follows ? next.with(at, [now[0], now[0]]) : next);
      }}
      onRemove={(at) => write(rows.toSpliced(at, 1))}
      onAdd={() => write([...rows, ['', '']])}
    />
  );
}

interface OutputProps {
  /**
   * Expressions by the names of the outputs.
   */
  config: Readonly<Record<string, string>>;
  /**
   * While this is undefined, each output shows that it has no result.
   */
  input: RatingInput | undefined;
  onChange: (config: Record<string, string>) => void;
}

/** Names and expressions, each with what it comes to just now. */
export function OutputPanel({ config, input, onChange }: OutputProps) {
  const rows = Object.entries(config);
  // Of two rows with one name only the later would survive this, so callers must keep the names
  // distinct.
  const write = (next: readonly (readonly [string, string])[]) => onChange(Object.fromEntries(next));
  return (
    <Section>
      <Rows
        titles={[trStr('名称', 'Name'), trStr('表达式', 'Expression')]}
        rows={rows}
        placeholder="parseValues.B4"
        results={rows.map(([name]) => String(input?.outputValues[name] ?? trStr('无结果', 'No result')))}
        onChange={(next, at) => {
          // A change that would repeat a name isn't written, so the field keeps its former text.
          // Changes of the expression pass, as their name is there once.
          const name = next[at]?.[0];
          // Two outputs of one name would be one.
          if (next.filter(([other]) => other === name).length === 1) write(next);
        }}
        onRemove={(at) => write(rows.toSpliced(at, 1))}
        onAdd={() => write([...rows, [freeName(config), '']])}
      />
    </Section>
  );
}

/**
 * Takes the lowest free number: beside output1 and output3 the next is output2. A new row needs a
 * name of its own, or it would replace an existing output.
 */
function freeName(config: object): string {
  let number = 1;
  while (`output${number}` in config) number++;
  return `output${number}`;
}

type Row = readonly [string, string];

interface RowsProps {
  titles: Row;
  rows: readonly Row[];
  placeholder?: string;
  /**
   * In the order of `rows`, as each result is found by its place.
   */
  results?: readonly string[];
  /**
   * Gets the whole new list and the place of the edited row, so that the caller can compare it
   * with the row before.
   */
  onChange: (rows: readonly Row[], at: number) => void;
  onRemove: (at: number) => void;
  onAdd: () => void;
}

/**
 * Two text fields per row, drawn from `rows` alone. An edit passes on a changed copy, and the
 * field shows it only if the caller accepts it, which lets the outputs refuse a repeated name.
 * `placeholder` applies to the second field only.
 */
function Rows({ titles, rows, placeholder, results, onChange, onRemove, onAdd }: RowsProps) {
  const [first, second] = titles;
  return (
    <div className={styles.rows}>
      {rows.map(([one, other], at) => (
        // A row is known by its place: its texts are what is typed.
        <div key={at} className={results ? styles.long : styles.row}>
          <Input
            aria-label={`${first} ${at + 1}`}
            placeholder={first}
            value={one}
            onChange={({ target }) => onChange(rows.with(at, [target.value, other]), at)}
          />
          <Input
            aria-label={`${second} ${at + 1}`}
            placeholder={placeholder ?? second}
            value={other}
            onChange={({ target }) => onChange(rows.with(at, [one, target.value]), at)}
          />
          <Button
            type="text"
            icon={<DeleteOutlined />}
            aria-label={`${trStr('删除', 'Delete')} ${at + 1}`}
            onClick={() => onRemove(at)}
          />
          {results && <output className={styles.result}>= {results[at]}</output>}
        </div>
      ))}
      <Button icon={<PlusOutlined />} onClick={onAdd}>
        {trStr('新增', 'Add')}
      </Button>
    </div>
  );
}
