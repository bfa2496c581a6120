/** Who takes part in a project, and which documents each of them hands in. */
import { demandTemplate } from '@/admin/templates';
import { type FormValues, strictInPlace, where } from '@/core/documents';
import { RequestFailure } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import type { DocumentKind } from '@/files/checklists/DocumentKinds';
import { getRelationConfig } from '@/forms/document/versions';

export interface Party {
  id: string;
  /** Template of its data list. */
  code: string;
  name: string;
  kinds: readonly DocumentKind[];
}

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

interface Guarantee {
  guarantorId: string;
  guarantorName: string;
  guarantorType: 'BP' | 'person';
}

/** In the order of their tabs: the customer, who signs with it, then the guarantors. */
export async function partiesOf(projectId: string, processId: string): Promise<Party[]> {
  for (const { projects, relation, coLessee, company, person } of FAMILIES) {
    const project = await read('contract', projects, projectId);
    if (!project) continue;
    const [first, ...others] = getRelationConfig(await demandTemplate(relation)).children;
    const customer = String(project.custId);
    const parties: Omit<Party, 'kinds'>[] = first ? [{ ...first, id: customer }] : [];
    for (const id of coLessee && project.isCommonLessee === '1' ? (project.CommonLessee as string[]) : []) {
      if (id === customer) continue;
      const name = String((await read('customer', 'customer_basic_info', id))?.custName ?? id);
      parties.push({ id, code: coLessee ?? '', name: trStr(`共同承租人(${name})`, `Co-lessee (${name})`) });
    }
    parties.push(...others.map((child) => ({ ...child, id: customer })));
    const limits = await Promise.all(
      ((project.limitId ?? []) as string[]).map((id) => read('credit', 'limit_credit_info', id)),
    );
    const guarantors = new Map(
      limits.flatMap((limit) => (limit?.guarantees ?? []) as Guarantee[]).map((one) => [one.guarantorId, one]),
    );
    for (const { guarantorId: id, guarantorName: name, guarantorType } of guarantors.values()) {
      const code = guarantorType === 'person' ? person : company;
      parties.push({ id, code, name: trStr(`担保人(${name})`, `Guarantor (${name})`) });
    }
    return Promise.all(
      parties.map(async ({ id, code, name }) => ({ id, code, name, kinds: await kindsOf(id, code, processId) })),
    );
  }
  throw new RequestFailure('missing');
}

/** The files of a kind belong to the party, its list, the process and the kind. */
async function kindsOf(party: string, code: string, processId: string): Promise<DocumentKind[]> {
  const { items } = (await demandTemplate(code)).content.schema.properties?.dataList ?? {};
  const kinds = Object.entries(items?.properties ?? {});
  kinds.sort(([, one], [, other]) => Number(one.orderNum ?? 0) - Number(other.orderNum ?? 0));
  return kinds.map(([key, { description, enName }]) => ({
    key,
    name: trStr(description ?? key, enName),
    isRequired: Boolean(items?.required?.includes(key)),
    condition: { flowID: [party, code, processId, key].join('-'), catalogId: 'flowCatalog' },
  }));
}

async function read(serviceName: string, collectionName: string, id: string): Promise<FormValues | undefined> {
  const [found] = await strictInPlace.getDocumentsByCondition({
    payLoad: {
      serviceName,
      collectionName,
      searchFactors: where({ id }),
    },
  });
  return found?.content.formData;
}
