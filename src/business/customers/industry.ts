import { paramUtil } from '@/admin/params/paramUtil';
import type { Company } from './records';

/** The industry that belongs to a company's international code; nothing where no industry is kept for it. */
export async function industryOf({ ISICCode }: Company): Promise<Pick<Company, 'custIndustry'>> {
  if (!ISICCode) return {};
  const code = (await paramUtil.get('ISICCode')).find(({ value }) => value === ISICCode);
  if (!code?.description) return {};
  const industry = (await paramUtil.get('CustomerIndustr')).find(({ value }) => value === code.description);
  return industry ? { custIndustry: industry.name } : {};
}
