/** The documents that a party hands in, as the template of its data list names them. */
import type { FieldSchema } from '@/admin/templates/types';
import { strict } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import type { DocumentKind } from '@/files/checklists/DocumentKinds';
import { getFilesOfEach } from '@/files/service';
import type { Party } from './parties';

/** How much there is of a kind. */
export interface HandedIn {
  code: string;
  number?: number;
  page?: number;
}

/** The kinds in their order; the files of each belong to `owner` and the kind. */
export function kindsIn(dataList: FieldSchema | undefined, owner: string): DocumentKind[] {
  const { properties = {}, required = [] } = dataList?.items ?? {};
  const kinds = Object.entries(properties);
  kinds.sort(([, one], [, other]) => Number(one.orderNum ?? 0) - Number(other.orderNum ?? 0));
  return kinds.map(([key, { description, enName }]) => ({
    key,
    name: trStr(description ?? key, enName),
    isRequired: required.includes(key),
    condition: { flowID: `${owner}-${key}`, catalogId: 'flowCatalog' },
  }));
}

/** The first required kind without a file. */
export async function firstMissing(kinds: readonly DocumentKind[]): Promise<DocumentKind | undefined> {
  const required = kinds.filter(({ isRequired }) => isRequired);
  const files = await getFilesOfEach(required.map(({ condition }) => condition));
  return required.find((_, at) => !files[at]?.length);
}

/** What the parties still have to hand in before the step is complete: the first thing, in the order of their tabs. */
export async function missingOf(parties: readonly Party[], projectUniqueId: string): Promise<string | undefined> {
  for (const party of parties.filter(({ isFurther }) => !isFurther)) {
    const { collectionName, papers: kinds, who, id: custId } = party;
    const condition = { projectUniqueId, custId };
    const [list] = await strict.getDocuments({ collectionName, serviceName: 'contract', condition });
    if (!list) return trStr(`请填写客户"${who}"下的资料清单`, `Please fill in the documents of "${who}"`);
    const files = await getFilesOfEach(kinds.map((kind) => kind.condition));
    const missing = kinds.find(({ isRequired }, at) => isRequired && !files[at]?.length);
    if (missing) {
      return trStr(`请上传客户"${who}"下的附件"${missing.name}"`, `Please upload "${missing.name}" of "${who}"`);
    }
    const rows = (list.content.formData.dataList ?? []) as HandedIn[];
    // What nobody has begun to count needn't be.
    const uncounted = kinds.find(({ key }, at) => {
      const row = rows.find(({ code }) => code === key);
      return Boolean(files[at]?.length && row) && ![row?.number, row?.page].every((count) => Number(count) > 0);
    });
    if (uncounted) {
      return trStr(
        `请填写客户"${who}"下的附件"${uncounted.name}"的件数页数信息`,
        `Please enter how many pieces and pages "${uncounted.name}" of "${who}" has`,
      );
    }
  }
  return undefined;
}
