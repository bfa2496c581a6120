/**
 * The pages of business units. A process definition names the page of each step by a key; a file `units.ts` of any
 * folder holds the pages of its area under these keys. Most are settings only:
 *
 *   export const units: UnitPage[] = [
 *     { key: 'receipts/DepositReturn', form: 'depositReturn', service: 'contract', document: 'depositReturnId', done: 'saved' },
 *     { key: 'contract/Guarantees', list: 'guaranteeQuery', form: 'guarantee', service: 'contract', rowsOf: { contractId: 'contractId' } },
 *     { key: 'credit/LimitInfo', page: () => import('./LimitInfoPage'), checks: limitChecks },
 *   ];
 *
 * What they share (the process context and a clear sentence where it lacks something, the read-only rule, the right
 * version of each document, completing and reopening, ids written back) is `useUnit`, which hand-written pages use too.
 */
import type { ComponentType } from 'react';
import type { HeadProps } from '@/components/Page';
import type { BusinessDocument, FormValues } from '@/core/documents';
import type { FormPageHandle, TaskGuideProps } from '@/engine/contract';
import type { Handed } from '@/engine/handed';
import type { SysDocumentProps } from '@/forms/document/types';
import type { UnitChecks } from './checks';
import type { ContextKey } from './context';
import type { ContextId, EngineReply, Operation, UnitPlace, WorkItem } from './records';

interface AnyUnitPage {
  /** Page key of the definitions; further ones are old names. */
  key: string | readonly [string, ...string[]];
  /** Asked when an operation is pressed, whichever unit is on screen. */
  checks?: UnitChecks;
}

interface StoredUnitPage extends AnyUnitPage {
  /** Code of the form: of the document, or of the list's rows. */
  form: string;
  /** "archive" when absent. */
  service?: string;
  /** Values of what is created here, from the process context: field to key of the context. */
  from?: Readonly<Record<string, ContextKey>>;
  /** The station opinion stands beside the form; saving both completes the unit. */
  opinion?: boolean;
  readonly?: boolean;
}

/** Where a unit's document is filled in. */
export interface UnitStart {
  work: WorkItem;
  context: FormValues;
}

/** One document, drawn by its form. */
export interface FormUnit extends StoredUnitPage {
  /** Key of the process context under which the document's id stands, and is written when it is created here. */
  document: ContextKey;
  /** Draws the form together with what is filled in beside it. */
  view?: ComponentType<SysDocumentProps>;
  /**
   * When the unit is complete: after every successful save, when a check of the saved form says so, or by an act of the
   * page's own.
   */
  done?: 'saved' | 'byHand' | ((form: FormPageHandle) => boolean | Promise<boolean>);
  /**
   * Where the context doesn't name a document, the one that an earlier process has left is shown, or gone on with: field to
   * the key of the context that it must equal. So do processes that began before this client.
   */
  finds?: Readonly<Record<string, ContextKey>>;
  /** What the form's expressions and widgets see besides the process context. */
  refData?: (start: UnitStart) => FormValues | Promise<FormValues>;
  /**
   * What a new document begins with, besides `from`, and has to be asked for. `starts.ts` holds what several need. What
   * `refData` told stands in the context, too.
   */
  begins?: (start: UnitStart) => FormValues | Promise<FormValues>;
  /** What the template's buttons call by name. */
  handlers?: Readonly<Record<string, (form: FormPageHandle, start: UnitStart) => unknown>>;
  /** What the document says from each save on, such as the step in which that was. */
  notes?: (start: UnitStart) => FormValues;
  /** Asked before each save, after the form's own rules. The answer says why nothing is saved. */
  guard?: (values: FormValues, start: UnitStart) => Refusal | Promise<Refusal>;
  /** What later steps and the process itself go by: key of the context to the field, or the value, that it gets at each save. */
  tells?: {
    readonly [K in ContextKey]?: string | ((values: FormValues, stored?: Partial<BusinessDocument>) => unknown);
  };
  /**
   * Units of the same step, by their `applicationDefinitionId`, that were complete for the former values only: those of
   * `tells`, if there are any.
   */
  reopens?: readonly string[];
  /** Says of which moment the document is that a step shows. */
  isDated?: boolean;
  /** What the head of an open task tells besides, as it stands now; asked for with the document's id. */
  facts?: (id: string) => Promise<NonNullable<HeadProps['facts']>>;
}

/** In both languages; nothing lets the save go on. */
export type Refusal = readonly [chinese: string, english: string] | undefined;

/** A list of documents. Its unit is completed by a button, once all rows pass their checks. */
export interface ListUnit extends StoredUnitPage {
  list: string;
  /** Which rows: field to the key of the process context that it must equal. New rows get the same values. */
  rowsOf: Readonly<Record<string, ContextKey>>;
  /** At least so many rows. */
  atLeast?: number;
}

/** A page of its own, loaded when it is first shown. */
export interface DrawnUnit extends AnyUnitPage {
  page: () => Promise<{ default: ComponentType<UnitPlace> }>;
}

export type UnitPage = FormUnit | ListUnit | DrawnUnit;

/** What a form's template relies on stands in the process context; the row tells the rest, or the view that draws it. */
type Untold<Form> = Exclude<Form extends keyof Handed ? Handed[Form] : never, ContextKey>;
type Told<Form> = { [Name in Untold<Form> & string]: unknown };
type Telling<Form> = [Untold<Form>] extends [never]
  ? unknown
  : { refData: (start: UnitStart) => Told<Form> | Promise<Told<Form>> } | Required<Pick<FormUnit, 'view'>>;

/** A row whose template relies on what it is handed: one that forgets a name doesn't compile. */
export const formUnit = <Form extends string>(unit: FormUnit & { form: Form } & Telling<Form>): FormUnit => unit;

/** A document that one station fills in and later ones read, under the same key with "Shown". */
export const filledThenShown = <Form extends string>(
  key: string,
  { done = 'saved', ...unit }: Omit<FormUnit, 'key' | 'readonly'> & { form: Form } & Telling<Form>,
): UnitPage[] => [
  { ...unit, key, done },
  { ...unit, key: `${key}Shown`, readonly: true },
];

/** The same for a page of its own: one for both keys, since every page only reads where its key ends with "Shown". */
export const drawnThenShown = (key: string, page: DrawnUnit['page'], checks?: UnitChecks): UnitPage => ({
  key: [key, `${key}Shown`],
  page,
  checks,
});

/**
 * A record that processes may be about, in `records` of `units.ts`. Where the engine doesn't tell what is decided on, the
 * head of a task shows the facts of the first one that the process context names.
 */
export interface ProcessRecord {
  /** Keys of the process context that hold its id; the first one with a value counts. */
  keys: readonly [ContextKey, ...ContextKey[]];
  title: readonly [chinese: string, english: string];
  form: string;
  service: string;
  /** Amounts that the process context holds, by their titles. */
  amounts?: Readonly<Record<string, ContextKey>>;
  /** Stands below the form, such as the schedule of a loan. */
  more?: ComponentType<RecordPartProps>;
}

export interface RecordPartProps extends TaskGuideProps {
  /** Of the record. */
  id: string;
}

/**
 * What an operation opens that names a page key in place of an effect: a dialog that gathers something and performs the
 * operation itself, such as the choice of the person whom the task goes back to.
 */
export interface OperationPage {
  key: string | readonly [string, ...string[]];
  dialog: () => Promise<{ default: ComponentType<OperationPlace> }>;
}

export interface OperationPlace {
  operation: Operation;
  work: WorkItem;
  units: UnitPlace['allBusinessArr'];
  /** The dialog asks for the opinion itself, of this opinion unit, and saves it before it goes on. */
  askOpinion?: { unit: ContextId };
  /**
   * Asks the units once more, with what the dialog has gathered, writes what has to stand before, performs the operation
   * and tells what came of it. False when it was refused or failed: the dialog stays open.
   */
  perform(gathered: Record<string, unknown>, send: () => Promise<EngineReply | undefined>): Promise<boolean>;
  onCancel(): void;
}
