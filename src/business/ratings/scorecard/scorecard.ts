/** A scorecard that is being filled in: what was entered, what follows from it, and what is reported of both. */
import { isEqual, omit, pick } from 'lodash-es';
import { schemaExpression } from '@/core/expressions';
import { isEmptyValue } from '@/core/values';
import { fromValuesToGridCellValue } from '@/forms/grid/webSheetUtil';
import { calcSheetFormulas, isFormulaError } from './formula';
import { gridOf, type ScoreCell, type ScoreGrid, type SheetModel } from './model';

/** How a cell is filled in. */
export interface CellConfig {
  /** "select" is a drop-down; others take a value and report changes. */
  component?: string;
  props?: {
    /** "radio", "number", or a text. */
    type?: string;
    /** The cell whose value is entered; radio buttons share one. */
    name?: string;
    /** What a radio button stands for. */
    value?: string | number;
    style?: React.CSSProperties;
    [setting: string]: unknown;
  };
  options?: readonly (string | number)[];
  /** What goes with the options; the options themselves when absent. */
  values?: readonly (string | number)[];
  isMust?: boolean;
}

interface ReportInfo {
  ratingCode?: string;
  ratingName?: string;
  /** The part of the sheet that is drawn, counted from 1. */
  rowFrom?: number;
  rowTo?: number;
  columnFrom?: number;
  columnTo?: number;
  [other: string]: unknown;
}

type Values = Readonly<Record<string, unknown>>;

/** The value of a field on which a scorecard is filled in. */
export interface RatingInput {
  parseValues: Values;
  inputValues: Values;
  outputValues: Values;
  cellsConfig: Readonly<Record<string, CellConfig>>;
  outputValuesConfig: Readonly<Record<string, string>>;
  reportInfo: ReportInfo;
  variables: Values;
  model: ScoreGrid;
}

export interface ScorecardTemplate {
  model?: SheetModel;
  cellsConfig?: Readonly<Record<string, CellConfig>>;
  outputValuesConfig?: Readonly<Record<string, string>>;
  reportInfo?: ReportInfo;
}

/** Takes the choice of a drop-down back. */
export const NOTHING_CHOSEN = '__delete';

/** While a scorecard is being made, what was entered to try it out stays. */
export function newInput(
  template: ScorecardTemplate & { model: SheetModel },
  variables: Values = {},
  inputValues: Values = {},
): RatingInput {
  const { model, cellsConfig = {}, outputValuesConfig = {}, reportInfo = {} } = template;
  const start = { cellsConfig, outputValuesConfig, reportInfo, model: gridOf(model) };
  const read = readIn(start, variables);
  return computed({ ...start, variables: read, parseValues: {}, inputValues, outputValues: {} }, inputValues);
}

export const nameOf = (address: string, { props = {} }: CellConfig = {}): string => props.name || address;

/** An input has changed, or was emptied by `NOTHING_CHOSEN`. */
export function withValue(input: RatingInput, address: string, given: unknown): RatingInput {
  const config = input.cellsConfig[address];
  const name = nameOf(address, config);
  const { [name]: _, ...others } = input.inputValues;
  if (given === NOTHING_CHOSEN) return computed({ ...input, inputValues: others }, { [name]: undefined });
  const value = config?.props?.type === 'number' && given !== null ? Number(given) : given;
  return computed({ ...input, inputValues: { ...others, [name]: value } }, { [name]: value });
}

/** Stays the same unless it reads one of the values that have changed: the other fields of a form are no part of it. */
export function withVariables(input: RatingInput, variables: Values): RatingInput {
  const read = readIn(input, variables);
  return isEqual(read, readIn(input, input.variables)) ? input : computed({ ...input, variables: read });
}

/** The values from outside that formulas and outputs name. */
function readIn(
  { model, outputValuesConfig }: Pick<RatingInput, 'model' | 'outputValuesConfig'>,
  values: Values,
): Values {
  const texts = [...model.grid.flat().map(({ formula = '' }) => formula), ...Object.values(outputValuesConfig)];
  return pick(values, texts.join(' ').match(/[\p{L}_][\p{L}\p{N}_]*/gu) ?? []);
}

/** What two people have entered is put together entry by entry; what follows from it is computed anew. */
export function recomputed(input: RatingInput): RatingInput {
  const next = computed(input, input.inputValues);
  const plain = JSON.parse(JSON.stringify(next));
  return isEqual(omit(plain, 'variables'), omit(input, 'variables')) ? input : next;
}

/** Computes formulas and outputs anew. Nothing of what was reported before changes. */
function computed(input: RatingInput, entered: Values = {}): RatingInput {
  const { cellsConfig, outputValuesConfig, reportInfo, variables, inputValues } = input;
  const grid = input.model.grid.map((row) => row.map((cell) => ({ ...cell })));
  const write = (values: Values) => fromValuesToGridCellValue({ values, grid: grid as never });
  write(entered);
  const parseValues = calcSheetFormulas(cellsConfig, { grid }, variables);
  write(parseValues);
  // Outputs go into the rating itself: what could not be computed is none.
  const sound = Object.fromEntries(Object.entries(parseValues).filter(([, value]) => !isFormulaError(value)));
  const outputValues: Record<string, unknown> = { ...input.outputValues };
  for (const [name, expression] of Object.entries(outputValuesConfig)) {
    const known = { parseValues: sound, inputValues, outputValues, variables, grid, cellsConfig, reportInfo };
    const value = outputOf(expression, known);
    if (value === undefined || value === null) delete outputValues[name];
    else outputValues[name] = value;
  }
  return { ...input, parseValues, outputValues, model: { ...input.model, grid } };
}

function outputOf(expression: string, known: object): unknown {
  try {
    const value = schemaExpression(expression, known);
    return Number.isNaN(value) ? undefined : value;
  } catch {
    return undefined;
  }
}

/** The cells that are drawn, row by row: the part of the sheet that the template names, without covered ones. */
export function drawnRows({ model, reportInfo }: RatingInput): ScoreCell[][] {
  const { rowFrom, rowTo, columnFrom, columnTo } = reportInfo;
  return within(model.grid, rowFrom, rowTo).map((row) =>
    within(row, columnFrom, columnTo).filter(({ willRemove }) => !willRemove),
  );
}

/** From one to the other, both counted from 1. */
export const within = <T>(all: readonly T[], from?: number, to?: number): T[] =>
  all.slice((from || 1) - 1, to || undefined);

/** The addresses of required inputs that are empty. */
export const missingIn = (input: RatingInput): string[] =>
  drawnRows(input)
    .flat()
    .filter(({ address }) => {
      const config = input.cellsConfig[address];
      return config?.isMust && isEmptyValue(input.inputValues[nameOf(address, config)]);
    })
    .map(({ address }) => address);
