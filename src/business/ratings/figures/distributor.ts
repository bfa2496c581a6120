import type { CustomerId } from '@/business/customers';
import type { Suite } from '@/business/reports';
import { type BusinessDocument, strict } from '@/core/documents';
import { sumOf } from '@/core/money';
import { figuresFrom, reportOf, sizeAndDebt, YEARLY, type YearRow, yearRows } from '../statements';

/** What a distributor sold of the firm's brands in a year, in ten thousand yuan. */
interface SellVolume {
  /** The year. */
  age?: string;
  sellTarget?: number;
  sellVolume?: number;
}

/** The newest year first. */
export async function getSellVolumeList(custId: CustomerId): Promise<SellVolume[]> {
  const found = await strict.getDocuments<BusinessDocument<SellVolume>>({
    collectionName: 'customer_sellvolume_info_res',
    serviceName: 'customer',
    condition: { customerId: custId },
  });
  return found.map(({ content }) => content.formData).sort((one, other) => Number(other.age) - Number(one.age));
}

interface DistributorDefaults {
  size?: number;
  debt?: number;
  /** How many years ago the company was founded. */
  yearsInBusiness?: number;
  industryCode?: string;
  ratingSubstantiation: YearRow[];
}

export function getRatingDefaultValue(
  reports: readonly Suite[],
  sales: readonly SellVolume[],
  years: readonly number[],
  custTotalLimit: number,
  currentYear: number,
  registraDate: string | null,
  industryCode: string | null,
): DistributorDefaults {
  const volumeOf = (year: number) => {
    const sold = sales.filter(({ age }) => Number(age) === year);
    return sold.length ? { sellVolume: sumOf(sold, 'sellVolume') } : {};
  };
  // The first of four years only shows where the others come from.
  const lastYears = years.slice(-3);
  return {
    ...sizeAndDebt(reports, custTotalLimit),
    ...(registraDate && { yearsInBusiness: currentYear - Number(registraDate.slice(0, 4)) }),
    ...(industryCode && { industryCode }),
    ratingSubstantiation: yearRows(lastYears, [...Object.keys(YEARLY), 'sellVolume'], (year) => {
      const report = reportOf(reports, year);
      return { ...(report && figuresFrom(report)), ...volumeOf(year) };
    }),
  };
}
