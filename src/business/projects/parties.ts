/** Who takes part in a project, and which documents each of them hands in. */
import { sortBy } from 'lodash-es';
import { demandTemplate } from '@/admin/templates';
import { type FormValues, strict, where } from '@/core/documents';
import { customerNameHere } from '@/core/lookups';
import { RequestFailure } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import type { DocumentKind } from '@/files/checklists/DocumentKinds';
import { getRelationConfig } from '@/forms/document/versions';
import { kindsIn } from './dataList';
import type { Project } from './records';

export interface Party {
  id: string;
  /** Template of its data list, and where that is stored. */
  code: string;
  collectionName: string;
  name: string;
  /** The party itself, without what it is to the project. */
  who: string;
  /** A further list of the customer, which nothing waits for. */
  isFurther?: true;
  papers: readonly DocumentKind[];
}

type Unlisted = Omit<Party, 'papers' | 'collectionName'>;

/** Leasing and factoring keep their projects apart, and ask for different documents. */
const FAMILIES = [
  {
    projects: 'project_basic_info',
    relation: 'projectDataList',
    coLessee: 'commonTenant',
    company: 'guarantorShares',
    person: 'guarantorPerson',
  },
  {
    projects: 'projectFacting_basic_info',
    relation: 'projectFactorDataList',
    company: 'BondingCompany',
    person: 'Bondsman',
  },
];

interface Guarantor {
  id: string;
  name: string;
  isPerson: boolean;
}

interface PartySettings {
  guarantorsOf(projectId: string, project: Project): Promise<Guarantor[]>;
  /** What the files of a list belong to, each together with its kind. */
  filesBelongTo(party: string, code: string): string;
}

/** The guarantors of the limits that the project uses; what they hand in belongs to the process. */
export const BY_LIMITS = (processId: string): PartySettings => ({
  async guarantorsOf(_, { limitId = [] }) {
    const limits = await Promise.all(limitId.map((id) => read('credit', 'limit_credit_info', id)));
    const guarantees = limits.flatMap((limit) => (limit?.guarantees ?? []) as Guarantee[]);
    return guarantees.map(({ guarantorId, guarantorName, guarantorType }) => ({
      id: guarantorId,
      name: guarantorName,
      isPerson: guarantorType === 'person',
    }));
  },
  filesBelongTo: (party, code) => [party, code, processId].join('-'),
});

interface Guarantee {
  guarantorId: string;
  guarantorName: string;
  guarantorType: 'BP' | 'person';
}

/** The owners of its collateral; what they hand in belongs to the project, whatever process it is in. */
export const BY_COLLATERAL = (projectId: string): PartySettings => ({
  guarantorsOf: (_, project) => ownersOf(projectId, project),
  filesBelongTo: (party, code) => [projectId, party, code].join('-'),
});

const COMPANY = 'ZL';
const PERSON = 'NP';

async function ownersOf(projectUniqueId: string, project: Project): Promise<Guarantor[]> {
  const place = { collectionName: 'assets_collateral_info', serviceName: 'assets' } as const;
  const collateral = await strict.getDocuments({ ...place, condition: { projectUniqueId } });
  const owners = new Map(
    collateral.map(({ content }) => [String(content.formData.subOwnNum ?? ''), String(content.formData.subOwnName)]),
  );
  const lists = await listsOf(projectUniqueId);
  const signing = [project.custId, ...coLesseesOf(project)];
  const found = await Promise.all(
    [...owners].map(async ([number, name]): Promise<Guarantor | undefined> => {
      if (number.startsWith(PERSON)) return { id: number, name, isPerson: true };
      if (!number.startsWith(COMPANY)) return undefined;
      const company = await companyWith(number);
      // Whoever signs with the customer hands in documents as such.
      if (company && signing.includes(company)) return undefined;
      // What it has handed in can stand under its number: so it was, as long as nobody signed with the customer.
      return { id: !company || lists.has(number) ? number : company, name, isPerson: false };
    }),
  );
  return found.filter((one) => one !== undefined);
}

async function companyWith(custId: string): Promise<string | undefined> {
  const place = { serviceName: 'customer', collectionName: 'customer_basic_info' };
  const [released] = await strict.getReleasedDocuments({ ...place, condition: { custId } });
  return released?.uniqueId;
}

/** The parties that have stored a data list, or files, for the project. */
async function listsOf(projectUniqueId: string): Promise<ReadonlySet<string>> {
  const lists = await Promise.all(
    ['project_DataList_Info', 'FactorProject_DataList_Info'].map((collectionName) =>
      strict.getDocuments({ collectionName, serviceName: 'contract', condition: { projectUniqueId } }),
    ),
  );
  const files = await filesOfProject(projectUniqueId);
  return new Set([
    ...lists.flat().map(({ content }) => String(content.formData.custId)),
    ...files.map(({ content }) => String(content.formData.flowID).split('-')[1] ?? ''),
  ]);
}

/** All that the parties of a project have handed in. */
const filesOfProject = (projectUniqueId: string) =>
  strict.getDocumentsByCondition({
    payLoad: {
      collectionName: 'webfs_file',
      serviceName: 'webfs',
      searchFactors: where({ 'content.formData.flowID': `^${projectUniqueId}-` }, 'regex'),
    },
  });

const coLesseesOf = ({ isCommonLessee, CommonLessee = [], custId }: Project): readonly string[] =>
  isCommonLessee === '1' ? CommonLessee.filter((id) => id !== custId) : [];

/** In the order of their tabs: the customer, who signs with it, the last one named first, then companies and persons that guarantee. */
export async function partiesOf(projectId: string, settings: PartySettings): Promise<Party[]> {
  for (const { projects, relation, coLessee, company, person } of FAMILIES) {
    const project = (await read('contract', projects, projectId)) as Project | undefined;
    if (!project) continue;
    const [first, ...others] = getRelationConfig(await demandTemplate(relation)).children;
    const customer = { id: String(project.custId), who: await customerNameHere(project.custName ?? '') };
    const parties: Unlisted[] = first ? [{ ...customer, code: first.code, name: first.name }] : [];
    for (const id of coLessee ? coLesseesOf(project).toReversed() : []) {
      const who = await customerNameHere(String((await read('customer', 'customer_basic_info', id))?.custName ?? id));
      parties.push({ id, who, code: coLessee ?? '', name: trStr(`共同承租人(${who})`, `Co-lessee (${who})`) });
    }
    parties.push(...others.map(({ code, name }) => ({ ...customer, code, name, isFurther: true as const })));
    const guarantors = sortBy(await settings.guarantorsOf(projectId, project), 'isPerson');
    for (const { id, name: chinese, isPerson } of new Map(guarantors.map((one) => [one.id, one])).values()) {
      const who = await customerNameHere(chinese);
      const name = trStr(`担保人(${who})`, `Guarantor (${who})`);
      parties.push({ id, who, code: isPerson ? person : company, name });
    }
    const collectionName = String(first?.collectionName);
    return Promise.all(
      parties.map(async (party) => ({ ...party, collectionName, papers: await kindsOf(party, settings) })),
    );
  }
  throw new RequestFailure('missing');
}

async function kindsOf({ id, code }: Unlisted, { filesBelongTo }: PartySettings): Promise<DocumentKind[]> {
  const { properties } = (await demandTemplate(code)).content.schema;
  return kindsIn(properties?.dataList, filesBelongTo(id, code));
}

async function read(serviceName: string, collectionName: string, id: string): Promise<FormValues | undefined> {
  const [found] = await strict.getDocumentsByCondition({
    payLoad: {
      serviceName,
      collectionName,
      searchFactors: where({ id }),
    },
  });
  return found?.content.formData;
}
