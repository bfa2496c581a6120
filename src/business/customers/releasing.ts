/**
 * Releases customers. Each release writes one version, which says what the customer and all that belongs to it were like.
 * The first one takes everything along; later the header goes out by its own button only, and what belongs to it as soon
 * as it was changed.
 */
import { demandTemplate } from '@/admin/templates';
import { type Manner, type SubObject, strict } from '@/core/documents';
import { writeInSteps } from '@/core/steps';
import { trStr } from '@/core/utilsI18n';
import { getRelationConfig, type RelationChild } from '@/forms/document/versions';
import { ensureCollectionRecord } from './collectionRecord';
import { COMPANY, type CustomerId, PERSON } from './records';

export type Place = Readonly<Record<'collectionName' | 'serviceName', string>>;

const HEADER: Record<string, string> = {
  [COMPANY.collectionName]: 'custBasicInfo',
  [PERSON.collectionName]: 'personBasicInfo',
};
const COLLECTION = 'collectionInformation';

const headerOf = ({ collectionName }: Place): SubObject => ({ subSchemaCode: HEADER[collectionName] ?? '' });

const childOf = (subSchemaCode: string): SubObject => ({
  subSchemaCode,
  relatedFieldName: 'content.formData.customerId',
});

const send = (place: Place, id: CustomerId, subObjs: SubObject[], how?: Manner) =>
  strict.releaseWithVersionTable({ ...place, id, schemaUniqueCode: HEADER[place.collectionName], subObjs }, how);

export const releaseHeader = (place: Place, id: CustomerId, how?: Manner) => send(place, id, [headerOf(place)], how);

const wasReleased = async ({ collectionName, serviceName }: Place, id: CustomerId) =>
  Boolean(await strict.getReleasedDocumentByUniqueId({ collectionName, serviceName, id }));

/** Releases the header of a company; at first with all that belongs to it. */
export async function releaseCompany(id: CustomerId): Promise<void> {
  const isRecordLeft = await ensureCollectionRecord(id);
  const isFirst = !(await wasReleased(COMPANY, id));
  const children = isFirst ? await ownChildren('partyRelation') : [];
  const codes = new Set(isFirst || isRecordLeft ? [...children, COLLECTION] : []);
  await send(COMPANY, id, [headerOf(COMPANY), ...[...codes].map(childOf)]);
}

/** The same for a person, of whom there is no collection record. */
export async function releasePerson(id: CustomerId): Promise<void> {
  const children = (await wasReleased(PERSON, id)) ? [] : await ownChildren('personRelation');
  await send(PERSON, id, [headerOf(PERSON), ...children.map(childOf)]);
}

/** What was changed in the lists of a customer goes out at once, unless nobody has released the customer yet. */
export async function releaseChildren(id: CustomerId, codes: readonly string[], place: Place = COMPANY): Promise<void> {
  if (!codes.length || !(await wasReleased(place, id))) return;
  const isRecordLeft = place === COMPANY && (await ensureCollectionRecord(id));
  await send(place, id, [...new Set(isRecordLeft ? [...codes, COLLECTION] : codes)].map(childOf));
}

/**
 * The same after somebody has stored a change in a list. When it doesn't go out, the user reads that and tries again: others
 * would go on with the former bank account.
 */
export const releaseStored = (id: CustomerId, code: string, place?: Place): Promise<void> =>
  writeInSteps([
    { name: trStr('保存', 'storing it'), write: async () => undefined },
    { name: trStr('发布', 'releasing it'), write: () => releaseChildren(id, [code], place) },
  ]);

/** Without what belongs to other areas, such as contracts, which have releases of their own. */
async function ownChildren(relation: string): Promise<string[]> {
  return getRelationConfig(await demandTemplate(relation))
    .children.filter(isOwnChild)
    .map(({ code }) => code);
}

export const isOwnChild = ({ serviceName = 'customer', relatedFieldName }: RelationChild): boolean =>
  serviceName === 'customer' && Boolean(relatedFieldName?.endsWith('customerId'));
