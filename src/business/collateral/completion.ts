/** Whether a project has the collateral that its ways of security ask for. */
import { demandItems } from '@/admin/params';
import type { ParamItem } from '@/admin/params/types';
import { type BusinessDocument, strict } from '@/core/documents';
import { COLLATERAL, type CollateralDocument } from './records';

/** Credit and other ways, for which nothing is entered. */
const ON_CREDIT = '4';
const OTHER = '5';

/** What is missing: everything, or some ways by the codes that the project has for them. */
export type Missing = 'all' | readonly string[];

type Way = Pick<ParamItem, 'name' | 'codeId'>;

interface Facts {
  /** Of the project. */
  ways: readonly string[];
  /** The way of each collateral. */
  given: readonly string[];
  items: readonly Way[];
}

/** Any collateral will do. */
export function missingAtAll({ ways, given }: Facts): Missing | undefined {
  const needsNone = ways.length === 1 && [ON_CREDIT, OTHER].includes(ways[0] ?? '');
  return given.length || needsNone ? undefined : 'all';
}

/** Each way of the project needs a collateral of its own. */
export function missingByWay({ ways, given, items }: Facts): Missing | undefined {
  if (ways.includes(ON_CREDIT)) return undefined;
  const needed = ways.filter((way) => way !== OTHER);
  if (!given.length) return ways.length && !needed.length ? undefined : 'all';
  const missing = needed.filter((way) => !given.includes(wayOf(way, items)?.name ?? way));
  return missing.length ? missing : undefined;
}

/** Projects know the ways by their codes, collateral by their names. */
const wayOf = <W extends Way>(way: string, items: readonly W[]): W | undefined =>
  items.find(({ name, codeId }) => way === name || way === codeId);

export const nameOfWay = (way: string, items: readonly ParamItem[]): string => wayOf(way, items)?.title ?? way;

export async function factsOf(projectId: string) {
  const place = { collectionName: 'project_basic_info', serviceName: 'contract' };
  const [project, collateral, items] = await Promise.all([
    strict.getDocumentByUniqueId<BusinessDocument<{ guaranteeWay?: string[] }>>({ ...place, id: projectId }),
    strict.getDocuments<CollateralDocument>({ ...COLLATERAL, condition: { projectUniqueId: projectId } }),
    demandItems('CollateralWay'),
  ]);
  return {
    ways: project?.content.formData.guaranteeWay ?? [],
    given: collateral.map(({ content }) => content.formData.collateralWay ?? ''),
    items,
  };
}
