/** Who may take the work of a station. */
import { findRecord, recordsOf, signedIn, type User } from '@backend/server/access';
import type { Call, SignedIn, Store, Stored } from '@backend/server/contract';
import { managersOf } from '@backend/server/customers';
import { inBoth, type Title } from '@backend/server/texts';
import { timeText } from '@backend/store/store';
import type { FormValues } from '@/core/documents/types';
import { idsIn } from '@/core/values';
import type { ContextFacts } from '@/workflow/context';
import type { Station } from './definition';
import { definitionId, definitions, stationId, stationOf } from './definitions';
import { agencies, openSteps, type Process, type Taker, type WorkItem } from './records';

/** One user at one moment, before the whole store. */
export interface Acting {
  store: Store;
  user: SignedIn;
  now: Date;
}

export const actingIn = ({ internals, user, now }: Call): Acting => ({ store: internals.store, user, now: now() });

export const nameOf = (store: Store, userId: string | undefined): string =>
  String((userId && store.find('sys_user', userId)?.content.formData.name) || '');

/** Who has a step, or who may take it. */
export const holdersOfItem = (store: Store, { holderId, takers }: WorkItem): string =>
  (holderId ? [holderId] : takers.map(({ id }) => id)).map((id) => nameOf(store, id)).join('、');

/** With whom a process waits. */
export const waitsWith = (store: Store, processId: string, steps = openSteps(store, processId)): string =>
  [...new Set(steps.map((item) => holdersOfItem(store, item)))].join('、');

/** Which process it is, and with whom it waits, for those whom it keeps from something. */
export function nameRunning(store: Store, { id, content }: Stored): Title {
  const [name, enName] = inBoth(String(content.flowName));
  const who = waitsWith(store, id);
  return [`${name}，当前处理人${who}`, `${enName}, with ${who}`];
}

export const groupOf = (store: Store, userId: string | undefined): { id: string; name: string } => {
  const places = (userId && store.find('sys_user', userId)?.content.formData.organizations) || [];
  const [first] = places as { id: string }[];
  const name = first && store.find('sys_organization', first.id)?.content.formData.organizationName;
  return { id: first?.id ?? '', name: String(name ?? '') };
};

const isValid = ({ valid }: User) => valid !== '0';

export function isActive(store: Store, userId: string): boolean {
  const user = findRecord(store, 'sys_user', userId);
  return Boolean(user && isValid(user));
}

/** Staff who can be given work. */
export function isColleague(store: Store, userId: string): boolean {
  const user = findRecord(store, 'sys_user', userId);
  return Boolean(user && isValid(user) && !signedIn(store, user, '').isPartner);
}

/** Everybody who holds one of the roles, in whichever organisation. */
export function holdersOf(store: Store, codes: readonly string[]): string[] {
  const roles = recordsOf(store, 'sys_role').filter(({ code, valid }) => codes.includes(code) && valid !== '0');
  const wanted = new Set(roles.map(({ id }) => id));
  return recordsOf(store, 'sys_user')
    .filter((user) => isValid(user) && user.roles.some(({ id }) => wanted.has(id)))
    .map(({ id }) => id);
}

const OPERATIONS = 'OP';
/** Whose steps go along with a customer. Approvals stay with those who decide, whoever looks after the customer. */
const MANAGERS = ['Sales', 'BD', OPERATIONS];

export const isOfManagers = ({ roles }: Station): boolean => roles?.some((role) => MANAGERS.includes(role)) ?? false;

/** Whoever looks after a customer doesn't choose who works on its cases there. */
export const isOfOperations = (store: Store, userId: string): boolean =>
  holdersOf(store, [OPERATIONS]).includes(userId);

/** Whoever handed customers over while a case was running, and who has them now. */
type Heirs = Pick<Process, 'heirs'>;

/** With whom a step is now that somebody did: work on a customer who was handed over since goes to the new manager. */
export function heirOf(store: Store, station: Station, { heirs = {} }: Heirs, userId: string): string {
  let heir = userId;
  while (heirs[heir]) heir = String(heirs[heir]);
  if (heir === userId) return userId;
  return isOfManagers(station) && holdersOf(store, station.roles ?? []).includes(heir) ? heir : userId;
}

/** Who gets a step: those whom the case names for it, or else who looks after its customer, or all who hold the role. */
export function candidatesOf(store: Store, station: Station, context: ContextFacts, process: Heirs = {}): string[] {
  const { roles, usersFrom, mayName } = station;
  const named = usersFrom ? idsIn((context as Record<string, unknown>)[usersFrom]) : [];
  if (!roles) return named.filter((id) => isActive(store, id));
  const holders = holdersOf(store, roles);
  const allowed = [...holders, ...(mayName?.(store) ?? []).filter((id) => isColleague(store, id))];
  const own = [...new Set(named.map((id) => heirOf(store, station, process, id)))].filter((id) => allowed.includes(id));
  if (own.length) return own;
  const [customer] = isOfManagers(station) && named.length ? idsIn((context as FormValues).custId) : [];
  const theirs = managersOf(store, customer).filter((id) => holders.includes(id));
  return theirs.length ? theirs : holders;
}

/** Some operations hand a step to the holders of another role than its own. */
export function canDo(store: Store, { key }: Pick<Process, 'key'>, act: number, userId: string): boolean {
  const { roles, mayName } = stationOf(key, act);
  if (!roles) return isActive(store, userId);
  const operations = definitions.get(key)?.stations.flatMap((station) => station.operations) ?? [];
  const others = operations.flatMap(({ attributes }) => attributes?.roleCode ?? []);
  const isNamed = mayName?.(store).includes(userId) && isActive(store, userId);
  return isNamed || holdersOf(store, [...roles, ...others]).includes(userId);
}

/**
 * Nobody decides on a case that he began in the place of somebody else: that step stays with the colleague himself. Only the
 * application can come back to whoever began it.
 */
export const mayStandIn = (agentId: string, { key, creatorId }: Process, { act, copy }: Station): boolean =>
  copy === true || agentId !== creatorId || act === definitions.get(key)?.stations[0]?.act;

/** Whoever stands in for a candidate on that day takes the work in their place. */
export function takersFrom(
  { store, now }: Pick<Acting, 'store' | 'now'>,
  process: Process,
  station: Station,
  candidates: readonly string[],
): Taker[] {
  const { key } = process;
  const { act } = station;
  const day = timeText(now).slice(0, 10);
  const standing = agencies
    .all(store)
    .filter(({ startDateStr, endDateStr }) => startDateStr <= day && day <= endDateStr)
    .filter(({ procDefId }) => !procDefId || procDefId === definitionId(key))
    .filter(({ actDefId }) => !actDefId || actDefId === stationId(key, act))
    .filter(({ agentId }) => isActive(store, agentId) && mayStandIn(agentId, process, station));
  return candidates.map((id) => {
    const agency = standing.find(({ consignorId }) => consignorId === id);
    return agency ? { id: agency.agentId, standsFor: id } : { id };
  });
}
