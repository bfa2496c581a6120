import '@/admin/params/models/params';
import type { ParamItem } from '@/admin/params/types';
import { industryOf } from '@/business/customers';
import { Bars } from '@/components/charts/Bars';
import { GroupLineChart } from '@/components/charts/GroupLineChart';
import { filled, lastQuarters } from '@/components/charts/periods';
import { RegionMapChart } from '@/components/charts/RegionMapChart';
import { SharePieChart } from '@/components/charts/SharePieChart';
import { largest } from '@/components/charts/shares';
import { LookUpFailure, useLookUp } from '@/components/lookUp';
import { Section } from '@/components/Section';
import { dispatch, getState } from '@/core/store';
import { flatTree } from '@/core/trees';
import { englishIfKnown, trStr } from '@/core/utilsI18n';
import type { LoanCharts } from './charts';

const PRODUCTS: Readonly<Record<string, readonly [chinese: string, english: string]>> = {
  lease0: ['直接租赁', 'Direct lease'],
  lease1: ['售后回租', 'Leaseback'],
  1: ['有追索权保理', 'With recourse'],
  2: ['无追索权保理', 'Without recourse'],
};
const INDUSTRIES = 5;
const QUARTERS = 4;

const productName = (product: string): string | undefined => {
  const text = PRODUCTS[product];
  return text && trStr(...text);
};

/** The entry on top of a tree of parameters that holds a code. */
const topOf = (roots: readonly ParamItem[], code: string | undefined) =>
  code ? roots.find((root) => flatTree([root]).some(({ name }) => name === code)) : undefined;

export default function LoanChartSections({ today, open, business }: LoanCharts) {
  const other = trStr('其他', 'Others');
  const { value: codes, ...lookUp } = useLookUp('codes', async () => {
    await dispatch({ type: 'params/getParamItems', paramCode: ['CustomerIndustr', 'home'] });
    const { CustomerIndustr_tree: industries = [], home_tree: places = [] } = getState().params;
    // Some customers have their international code only.
    const byISIC = new Map<string, string | undefined>();
    for (const { custIndustry, ISICCode } of open) {
      if (!custIndustry && ISICCode) byISIC.set(ISICCode, (await industryOf({ ISICCode })).custIndustry);
    }
    return { industries, places, byISIC };
  });
  const byProduct = open.map(({ product, value }) => ({ name: productName(product) ?? other, value }));
  const departments = business.map((row) => ({ ...row, groupName: englishIfKnown(row.groupName) || other }));
  return (
    <>
      <Section title={trStr('放款余额', 'Lent')}>
        <Bars data={largest(byProduct, Object.keys(PRODUCTS).length, other)} />
      </Section>
      <LookUpFailure {...lookUp} />
      {codes && (
        <>
          <Section title={trStr('行业分布', 'By industry')}>
            <SharePieChart
              data={largest(
                open.map(({ custIndustry, ISICCode = '', value }) => ({
                  name: trStr(topOf(codes.industries, custIndustry || codes.byISIC.get(ISICCode))?.title) ?? other,
                  value,
                })),
                INDUSTRIES,
                other,
              )}
            />
          </Section>
          <Section title={trStr('地区分布', 'By province')}>
            <RegionMapChart
              data={largest(
                open.map(({ location, value }) => ({ name: topOf(codes.places, location)?.name ?? '', value })),
                Number.POSITIVE_INFINITY,
                other,
              ).map(({ name, value }) => ({ adcode: name, value }))}
            />
          </Section>
        </>
      )}
      {departments.length > 0 && (
        <Section title={trStr('各部门新增放款', 'Paid out by departments')}>
          <GroupLineChart data={filled(departments, lastQuarters(today, QUARTERS))} />
        </Section>
      )}
    </>
  );
}
