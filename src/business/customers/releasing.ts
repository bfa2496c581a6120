/**
 * Releases customers. Each release writes one version, which says what the customer and all that belongs to it were like.
 * The first one takes everything along; later the header goes out by its own button only, and what belongs to it as soon
 * as it was changed.
 */
import { getTemplateByCode, isTemplate } from '@/admin/templates';
import { type Manner, type SubObject, strict } from '@/core/documents';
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

export const childOf = (subSchemaCode: string): SubObject => ({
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
  const isNewRecord = await ensureCollectionRecord(id);
  const isFirst = !(await wasReleased(COMPANY, id));
  const children = isFirst ? (await ownChildren()).map(({ code }) => code) : [];
  const codes = new Set(isFirst || isNewRecord ? [...children, COLLECTION] : []);
  await send(COMPANY, id, [headerOf(COMPANY), ...[...codes].map(childOf)]);
}

/** What was changed in the lists of a company goes out at once, unless nobody has released the company yet. */
export async function releaseChildren(id: CustomerId, codes: readonly string[]): Promise<void> {
  if (!codes.length || !(await wasReleased(COMPANY, id))) return;
  const isNewRecord = await ensureCollectionRecord(id);
  await send(COMPANY, id, [...new Set(isNewRecord ? [...codes, COLLECTION] : codes)].map(childOf));
}

/** Without what belongs to other areas, such as contracts, which have releases of their own. */
async function ownChildren(): Promise<RelationChild[]> {
  const template = await getTemplateByCode('partyRelation');
  if (!isTemplate(template)) throw new Error('there is no relation template "partyRelation"');
  return getRelationConfig(template).children.filter(isOwnChild);
}

export const isOwnChild = ({ serviceName = 'customer', relatedFieldName }: RelationChild): boolean =>
  serviceName === 'customer' && Boolean(relatedFieldName?.endsWith('customerId'));
