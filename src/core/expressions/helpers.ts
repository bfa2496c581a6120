/** The functions that expressions find by name, next to what their caller puts in scope. */
import numeral from 'numeral';
import { now } from '@/core/clock';
import dayjs from '@/core/dayjs';
import { resetInnerListId } from '@/core/ids';
import { numFormat } from '@/core/money';
import { findNamespace } from '@/core/namespaces';
import { message } from '@/core/notices';
import { type SignedInUser, signedInUser } from '@/core/user';
import { trStr } from '@/core/utilsI18n';
import { offer, ownMember, Scope } from './boundary';
import { collectionHelpers } from './collections';

/** A screen, a widget or a list; a bare record of properties passes for one. */
export interface HelperComponent {
  props: object;
  state?: object | null;
}

/** Makes a helper for the component whose expression is evaluated. */
type HelperFactory = (component: HelperComponent) => unknown;

const factories = new Map<string, HelperFactory>();
const records = new WeakSet<object>();

/** Adds a helper, a function or a record of them, to every expression. The owner of a helper calls this when its module loads. */
export function offerHelpers(name: string, factory: HelperFactory): void {
  if (factories.has(name)) throw new Error(`two modules offer the helper "${name}"`);
  factories.set(name, factory);
}

/** All helpers for a component, to be spread into the record that its rules see. */
export function createUtilFunctions(component: HelperComponent): Record<string, unknown> {
  return Object.fromEntries([...factories.keys()].map((name) => [name, make(name, component)]));
}

export const isHelper = (name: string): boolean => factories.has(name);

export function helperFor(name: string, context: object): unknown {
  if (context instanceof Scope) return context.helper(name);
  return factories.has(name) ? make(name, componentOf(context)) : undefined;
}

function componentOf(context: object): HelperComponent {
  const component = ownMember(context, 'component') ?? context;
  return ownMember(component, 'props') ? (component as HelperComponent) : { props: context };
}

function make(name: string, component: HelperComponent): unknown {
  const helper = factories.get(name)?.(component);
  if (typeof helper === 'function') return offer(helper as () => unknown);
  if (typeof helper === 'object' && helper && !records.has(helper)) {
    records.add(helper);
    for (const member of Object.values(helper)) if (typeof member === 'function') offer(member as () => unknown);
  }
  return helper;
}

const userOf = ({ props }: HelperComponent) => (ownMember(props, 'user') as SignedInUser | undefined) ?? signedInUser();

offerHelpers(
  'hasRole',
  (component) => (code: string) => userOf(component).userRole?.some((role) => role.code === code) ?? false,
);
offerHelpers(
  'hasPermission',
  (component) => (functionString: string) =>
    userOf(component).userPermission?.find((permission) => permission.functionString === functionString),
);
offerHelpers('getCurrentOrg', (component) => () => userOf(component).currentUser?.directOrganization);

/** What the task guide says of a component; without it no component runs in a process. */
function fromTaskGuide(name: string, component: HelperComponent): unknown {
  const read = Reflect.get(findNamespace('taskGuide') ?? {}, name) as unknown;
  return typeof read === 'function' ? read(component) : undefined;
}
offerHelpers('inTaskGuideWorkSpace', (component) => () => Boolean(fromTaskGuide('inTaskGuideWorkSpace', component)));
offerHelpers('isProcDef', (component) => (id: string) => fromTaskGuide('getProcDefId', component) === id);
offerHelpers('isActDef', (component) => (id: string) => fromTaskGuide('getActiDefId', component) === id);
offerHelpers('isAppDef', (component) => (id: string) => {
  const definition = fromTaskGuide('getBusinessUnitDef', component);
  return definition === id || (definition !== undefined && definition !== null && ownMember(definition, 'id') === id);
});

/** Now when no date is asked for. An empty field is no date, though the library would take it for now as well. */
function makeDate(...args: Parameters<typeof dayjs>) {
  const [date, ...format] = args;
  return args.length ? dayjs(date ?? null, ...format) : now();
}
offerHelpers('dayjs', () => makeDate);
offerHelpers('moment', () => makeDate);
offerHelpers('numeral', () => numeral);
offerHelpers('numFormat', () => numFormat);
offerHelpers('trStr', () => trStr);
offerHelpers('resetInnerListId', () => resetInnerListId);
offerHelpers('_', () => collectionHelpers);

const KINDS = ['success', 'info', 'warning', 'warn', 'error'] as const;
const messages = Object.fromEntries(KINDS.map((kind) => [kind, (text: string) => void message[kind](String(text))]));
offerHelpers('message', () => messages);
