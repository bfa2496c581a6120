/**
 * Process definitions of the local back end: data, found in the `processes.ts` of each area. Most are written shorter, with
 * `approval` below:
 *
 *   export const definitions: ProcessDefinition[] = [
 *     {
 *       key: 'marginReturn', name: text(['保证金退还', 'Margin return']),
 *       subject: { key: 'payoutId', collection: 'paymentApply_Info', pages: { 'receipts/MarginReturn': 'marginReturn' }, amount: 'applyAmount' },
 *       stations: [
 *         { act: 1, name: text(['申请', 'Request']), roles: ['Sales'], units: [{ id: 'marginReturn', name: text(['退还申请', 'Return request']), page: 'receipts/MarginReturn' }], operations: [submit()] },
 *         { act: 2, name: text(['审批', 'Approval']), roles: ['SalesHead'], units: [opinion()], operations: [approve(), sendBack(), veto()] },
 *       ],
 *     },
 *   ];
 *
 * `text` (server/texts.ts) notes the English of a name; one that stands elsewhere already needs the Chinese only.
 */
import type { Owned } from '@backend/server/collectionRules';
import type { SignedIn, Store, Stored } from '@backend/server/contract';
import { type Title, text } from '@backend/server/texts';
import type { BusinessDocument } from '@/core/documents/types';
import { operationPageKeys } from '@/workflow/constants';
import type { ContextFacts, ContextKey } from '@/workflow/context';
import type { EngineCall } from '@/workflow/paths';
import type { WorkItem } from './records';

/** What a page writes of a document: the codes of its forms, and fields that its screen fills in besides. */
export interface Written {
  /** "own": whoever made the document chose its form, and it has kept the code. */
  forms: readonly string[] | 'own';
  besides?: readonly string[];
  /** Its screen fetches anew what the forms only show. */
  isRenewed?: true;
  /** Its screen repeats the fields, numbered, for each party. */
  isRepeated?: true;
}

/**
 * Page keys, each with its only form or with all that it writes: `{ 'receipts/OtherRefund': 'otherRefundRequest' }`. What
 * its forms don't show, nobody changes there.
 */
export type Pages = Readonly<Record<string, string | Written>>;

/** A document that a process fills in and decides on. */
export interface Subject {
  /** Under this key of the context it stands from the first step on, and in no other process. */
  key: ContextKey;
  collection: string;
  /** The pages on which it is filled in. Whoever holds a step with one of them writes it, and until the end nobody else. */
  pages: Pages;
  /** Its form, where none of the pages is that alone. The facts that it names stand at the head of each task. */
  form?: string;
  /**
   * Documents that belong to it and follow it in everything: their collections, each with the field that names it. Those of
   * which no more is said are written by the server alone.
   */
  parts?: Readonly<Record<string, string | Part>>;
  /** Fields that are written when its step was just sent on. */
  follows?: readonly string[];
  /**
   * Its fields that nobody decides on: reasons, remarks, marks. Work that was sent back goes by all who decided once more when
   * anything else has changed, also in its parts.
   */
  immaterial?: readonly string[];
  /** The field that says how much is decided on; without it, the first of the definition's `amounts` does. */
  amount?: string;
  /** The process begins on a document that is there, also on a released one, which gets a new version. */
  isChosen?: true;
}

/** A part that is filled in on pages of its own, perhaps by others than the document to which it belongs. */
export interface Part {
  field: string;
  pages: Pages;
  /** Its fields that nobody decides on. */
  immaterial?: readonly string[];
  /**
   * Between processes those whom the rule of its collection names keep it up to date, also when it was approved; or as far
   * as this says. `before` is missing for a new one.
   */
  isKeptUp?: true | ((document: Owned, before: Stored | undefined, store: Store) => boolean);
}

/**
 * Every definition says what its ends leave behind. A good end releases the subject; after any other it is a draft again,
 * or what had been released before. `onEnd` does what has to be done besides, before that.
 */
type Ends = { subject: Subject; onEnd?(end: ProcessEnd): void } | { subject?: undefined; onEnd(end: ProcessEnd): void };

export type ProcessDefinition = ProcessSteps & Ends;

export interface ProcessSteps {
  /** "specialPriceApply"; the definition's id is the key twice, joined by ":". */
  key: string;
  name: string;
  attributes?: Record<string, string>;
  /** What the attributes of every new process begin with. */
  begins?: Record<string, string>;
  /** The ids of its stations begin with this, where it isn't the key. */
  actPrefix?: string;
  /** Only there to be tried out, by those who may. */
  isTest?: boolean;
  /** What its steps write beside the subject. It ends as that does. */
  papers?: readonly Subject[];
  /** Keys of the context that nobody writes but `onStart` and, where a page is named, whoever holds a step with it. */
  keeps?: Partial<Record<ContextKey, string | null>>;
  /** Business partners only hand in documents at their steps: what the case says of itself is told by the staff. */
  isToldByStaff?: true;
  /** In their order; the first one begins. */
  stations: Station[];
  /**
   * What the server does when the process begins: it may refuse with an `EngineFailure`, and answers what the context gets
   * besides.
   */
  onStart?(start: ProcessStart): ContextFacts;
  /**
   * What the server sees in the documents themselves. Transitions go by it, whatever somebody has written into the context
   * under the same names.
   */
  knows?(store: Store, context: ContextFacts): ContextFacts;
  /**
   * Refuses what couldn't be carried out as it was decided, and says what is in the way: a customer may have paid since, or
   * another process may have ended. Asked whenever a step is sent on, so that nobody approves what the last step has to refuse.
   * Where the request itself has to change, an `Unfit` tells each reader what to do.
   */
  demands?(facts: Demanded): void;
  /** What a decision rests on besides the documents and their parts, such as the schedule that was made of them. */
  restsOn?(store: Store, context: ContextFacts): unknown;
  /** The amounts that stand at the head of each task, under their titles, where they aren't fields of the subject. */
  amounts?(store: Store, context: ContextFacts): Readonly<Record<string, number>>;
  /** What whoever decides has to know besides, and would find in no document of the process. */
  remarks?(store: Store, context: ContextFacts, now: Date): readonly Title[];
}

/** What a process goes by whenever a step of it is sent on. */
export interface Demanded extends Pick<Sent, 'store' | 'context' | 'now'> {
  processId: string;
}

export interface ProcessStart {
  processId: string;
  definitionId: string;
  context: ContextFacts;
  store: Store;
  user: SignedIn;
  now: Date;
}

export interface ProcessEnd {
  outcome: 'approved' | 'vetoed' | 'terminated' | 'aborted';
  context: ContextFacts;
  record: BusinessDocument;
  store: Store;
  now: Date;
}

/** A step that was just completed. */
export interface Sent {
  /** What later steps read in the context besides. */
  tell(values: ContextFacts): void;
  context: ContextFacts;
  store: Store;
  user: SignedIn;
  now: Date;
  /** The work is handed on before it is ready. */
  isEarly?: boolean;
}

export type Opened = Pick<Sent, 'context' | 'store' | 'user' | 'now'>;

export interface Station {
  /** Number in the station's id: 5 is "annualReview_Act5". */
  act: number;
  /** The whole id, where another process has the same station. */
  id?: string;
  name: string;
  /**
   * Role codes whose holders may take the work. Where a key of the process context names users, the work is theirs, as
   * far as they hold one of the roles.
   */
  roles?: readonly string[];
  usersFrom?: ContextKey | `${ContextKey}.${string}`;
  /** Users whom the context may name besides, whatever roles they hold. */
  mayName?(store: Store): readonly string[];
  /** Everybody works on it at the same time, as a committee does, and all have to send theirs. */
  together?: boolean;
  /** Only told of the case: nobody waits until it was read. */
  copy?: boolean;
  /**
   * What others have decided before this station, which only carries it out. Work that it sends back and wants to have
   * straight again goes to them once more when that has changed.
   */
  decided?(store: Store, context: ContextFacts): string;
  /** Brings what is filled in here up to date whenever somebody opens the work. */
  onOpened?(opened: Opened): void;
  /** What has to follow when it is sent on: together with that, or it isn't sent. */
  onSent?(sent: Sent, step: Pick<WorkItem, 'id' | 'processId'>): void;
  units: UnitOfStation[];
  associated?: UnitOfStation[];
  operations: OperationOfStation[];
  /**
   * Where a submit leads; the next station in the list when absent. The first that holds is taken, unless the user
   * chooses among those that hold.
   */
  next?: readonly Transition[];
  attributes?: Record<string, string>;
}

export interface Transition {
  /**
   * "_Act" number, or the end of the process. Several stations work side by side, a single step each; the last one that
   * is done leads on.
   */
  to: number | readonly number[] | 'end';
  /** Looks at the operation and at the context as pages have just written it. Without it: when no other one holds. */
  when?(facts: { operation: string; context: ContextFacts }): boolean;
}

/** Where a step is asked: ids of the definition and the station. */
export interface Place {
  processDefinitionId: string;
  actDefId: string;
}

export interface UnitOfStation {
  /** `applicationDefinitionId` */
  id: string;
  name: string;
  /** Page key while the step is worked on, and where it is only looked at (the same when absent). */
  page: string;
  queryPage?: string;
  /** A submit waits for it to be complete. True when absent. One that asks for nothing now counts as complete. */
  required?: boolean | ((store: Store, context: ContextFacts) => boolean);
  /** While it isn't required it can be left out, and doesn't read as complete before it was filled in. */
  isOptional?: true;
  /**
   * Keys of the process context that its page writes once the operation has succeeded. Nothing that moves money or a state
   * is among them: that is for `onEnd`.
   */
  follows?: readonly string[];
  /**
   * Whether what was filled in is still there and still true, whatever was said of it once: a step whose content was taken
   * away waits to be done again. Its page goes by the same check.
   */
  holds?(store: Store, context: ContextFacts, at: Place): boolean;
  /** The step is there only while this holds for the process context. */
  when?(context: ContextFacts): boolean;
  attributes?: Record<string, string>;
}

export interface OperationOfStation {
  /** `applicationDefinitionId`, such as "submit" or "approve"; one of its kind at each station. */
  id: string;
  name: string;
  description?: string;
  /** `attributes.url`: the effect that performs it, a page key, or an address. */
  url: string;
  /** Leads on although steps of the station aren't complete. */
  isEarly?: boolean;
  attributes?: Record<string, string>;
}

type More = Partial<OperationOfStation>;
const effect =
  (id: string, name: Title, call: EngineCall) =>
  (more: More = {}): OperationOfStation => ({ id, name: text(name), url: call, ...more });

export const submit = effect('submit', ['提交', 'Submit'], 'submit');
export const approve = effect('approve', ['批准', 'Approve'], 'submit');
export const veto = effect('veto', ['否决', 'Reject'], 'veto');
export const abort = effect('abort', ['取消', 'Cancel'], 'abort');
export const terminate = effect('terminate', ['项目终止', 'End the case'], 'terminate');
export const putBack = effect('putBack', ['放回', 'Put back'], 'putBack');
export const suspend = effect('suspended', ['挂起', 'Suspend'], 'suspended');
export const revive = effect('revive', ['恢复', 'Resume'], 'revive');
/** For copies. */
export const close = effect('close', ['已阅', 'Read'], 'closeWorkItem');

const page =
  (id: string, name: Title, url: string) =>
  (more: More = {}): OperationOfStation => ({ id, name: text(name), url, ...more });

export const sendBack = page('backSpecial', ['退回', 'Return'], operationPageKeys.sendBack);
export const submitSomeOne = page('submitSomeOne', ['提交指定人', 'Submit to…'], operationPageKeys.nextParticipant);
/** To whomever the user chooses among the holders of a role, whatever the next station asks for. */
export const submitToRole = (roleCode: string, name: Title) =>
  page('submitReceiver', name, operationPageKeys.receiver)({ attributes: { roleCode } });
export const submitBranch = page('submitBranch', ['提交', 'Submit'], operationPageKeys.branch);
export const askOpinion = page('seekOpinion', ['征询意见', 'Ask for an opinion'], operationPageKeys.askOpinion);

/** Whether it was given is asked when an operation is pressed, since some operations do without. */
export const opinion = (more: Partial<UnitOfStation> = {}): UnitOfStation => ({
  id: 'Opinion',
  name: text(['岗位意见', 'Opinion']),
  page: 'taskguide/Opinion',
  required: false,
  ...more,
});

export type Step = readonly [act: number, name: Title, roles: readonly string[], more?: Partial<Station>];

/** The fourth says what the page writes of the subject. */
type ApplicationUnit = readonly [
  id: string,
  name: Title | string,
  page: string,
  written?: Pages[string],
  holds?: UnitOfStation['holds'],
];

export const unitOf = ([id, name, page, , holds]: ApplicationUnit, more?: Partial<UnitOfStation>): UnitOfStation => ({
  id,
  name: text(name),
  page,
  holds,
  ...more,
});

/** The same unit where it is only read: its page has the same key with "Shown". */
export const shown = ({ holds: _, isOptional: __, ...unit }: UnitOfStation): UnitOfStation => ({
  ...unit,
  page: `${unit.page}Shown`,
  required: false,
});

interface Approval extends Omit<ProcessSteps, 'stations' | 'name'> {
  name: Title;
  /** Filled in on the pages of its units; later steps may have others for it. */
  subject: Omit<Subject, 'pages'> & Partial<Pick<Subject, 'pages'>>;
  onEnd?(end: ProcessEnd): void;
  /** What is applied for: the id, name and page key of its unit. The page to read it has the same key with "Shown". */
  unit: ApplicationUnit & { 3: Pages[string] };
  /** Further units of the same kind. */
  more?: readonly ApplicationUnit[];
  steps: readonly [Step, ...Step[]];
}

/** Somebody fills in what is applied for; others read it, say what they think and pass it on. */
export const stationsOf = (filledIn: readonly UnitOfStation[], steps: readonly Step[]): Station[] =>
  steps.map(([act, name, roles, further], index) => ({
    act,
    name: text(name),
    roles,
    ...(index === 0
      ? { usersFrom: 'creator.id', units: [...filledIn], operations: [submit(), abort()] }
      : { units: [...filledIn.map(shown), opinion()], operations: [approve(), sendBack(), veto()] }),
    ...further,
  }));

/** The plain case of a process that decides on one document. `approvalOfSeveral` has one for each of several customers. */
export function approval({ name, unit, more = [], steps, subject, ...definition }: Approval): ProcessDefinition {
  const stations = stationsOf(
    [unit, ...more].map((one) => unitOf(one)),
    steps,
  );
  const writing = [unit, ...more].flatMap(([, , page, written]) => (written ? [[page, written] as const] : []));
  const pages = {
    ...Object.fromEntries(writing),
    ...subject.pages,
  };
  return { ...definition, name: text(name), stations, subject: { ...subject, pages } };
}

export const isOpinion = ({ page }: Pick<UnitOfStation, 'page'>): boolean => page.includes('taskguide/Opinion');
/** What a review says stands beside the station's own opinion. */
export const isReviewOpinion = ({ page }: Pick<UnitOfStation, 'page'>): boolean => page.includes('ClearanceOpinion');
