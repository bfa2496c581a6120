/** What the rating of a public hospital begins with, and how its comment follows the grade that is chosen. */
import { paramUtil, pathTo } from '@/admin/params';
import type { ParamItem } from '@/admin/params/types';
import type { Company } from '@/business/customers';
import type { FormValues } from '@/core/documents';
import { madeNow } from '@/core/ids';

/** English name, region and sector, each on a line of its own. */
export async function getObligorsInfo({ custEnglishName = '', location = '' }: Company): Promise<string> {
  const region = getAllName(await paramUtil.get('home'), location);
  return [custEnglishName, region, 'Main Industry Sector – 8610 Hospital activities'].join('\n');
}

/** "Jiangsu/Nanjing/Gulou"; a code without an item is its own name. */
export function getAllName(items: readonly ParamItem[], name: string): string {
  const path = pathTo(items, name);
  if (path.length) return path.map(({ enName }) => enName ?? '').join('/');
  console.warn(`参数找不到 ${name}`);
  return name;
}

export const hospitalLevelOf = async ({ hospitalLevel }: Company): Promise<Partial<ParamItem>> =>
  paramUtil.getParam(await paramUtil.get('hospitalLevel'), hospitalLevel);

const AGENCIES = ['Hospital Grading', 'Further External Ratings', 'Calibrated Pwz Rating'];

/** The table of external ratings, with the hospital's own grade in its first row. */
export function getCalibrationExternalRating({ enName = '' }: Partial<ParamItem>): FormValues[] {
  const made = madeNow();
  return AGENCIES.map((creditBureauRatingAgency, at) => ({
    id: `${made.createdUserId}_${at}`,
    uniqueId: `${made.createdUserId}_${at}`,
    ...made,
    creditBureauRatingAgency,
    ratingHistory1: '',
    ratingHistory2: '',
    ratingHistory3: at === 0 ? enName : '',
  }));
}

/** What follows from the interim rating, as it is shown: the first external rating, the result and the comment. */
export function followInterim(
  values: FormValues,
  interim: string,
  { enName = '' }: Partial<ParamItem>,
  obligorRating: readonly ParamItem[],
): FormValues {
  const [first, ...others] = (values.customerAndRating ?? []) as FormValues[];
  return {
    ...(first && { customerAndRating: [{ ...first, ratingHistory3: interim }, ...others] }),
    ratingResult: obligorRating.find(({ shortName }) => shortName === interim)?.name ?? '',
    comments: `Obligor was rated as a ${enName} hospital. Pursuant to the global Risk Rating Guideline –Public Obligors (incl. public hospitals) for Chinese Public Hospitals, a ${enName} hospital can be respectively assigned at rating ${interim}.`,
  };
}
