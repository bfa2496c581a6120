/** What new documents of business units begin with, for `begins` of their rows. */
import type { FormValues } from '@/core/documents';
import { usersOfRole } from '@/forms/widgets/parts/people';
import { taskGuide } from '../guide';
import type { UnitStart } from '../unitPage';

type Fields = Readonly<Record<string, string>>;

/** Field to role code. Where only one colleague holds the role, there is nothing to choose. */
export const onlyHoldersOf = (fields: Fields) => async (): Promise<FormValues> => {
  const holders = Object.entries(fields).map(async ([field, role]) => {
    const [first, ...others] = (await usersOfRole(role)).filter(({ valid }) => valid === '1');
    return [field, others.length ? undefined : first?.id] as const;
  });
  return Object.fromEntries(await Promise.all(holders));
};

/** Field to an attribute of the work item or, where it has none of that name, of the process. */
export const attributesOfStep =
  (fields: Fields) =>
  async ({ work }: UnitStart): Promise<FormValues> => {
    const own = await taskGuide.getWorkItemAttrs({ props: { taskGuideData: work } });
    const attributes: FormValues = { ...work.processInstanceEntity.attributes, ...own };
    return Object.fromEntries(Object.entries(fields).map(([field, name]) => [field, attributes[name]]));
  };
