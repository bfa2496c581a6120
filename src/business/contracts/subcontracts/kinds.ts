/** What stands below a main contract: guarantees, mortgages and pledges, of companies and persons, and purchases. */
import { subtractAmounts, sumOf } from '@/core/money';
import { isEmptyValue, listIn } from '@/core/values';

type Text = readonly [chinese: string, english: string];

interface Cover {
  /** As the collateral of a project names it. */
  way: string;
  /** As the codes and lists of contracts know it. */
  contractType: string;
  /** The forms of such contracts. Their buttons open the text with `showContract`. */
  forms: readonly string[];
  missing: Text;
}

/** Each way in which a project is secured needs a contract. */
const COVERS: readonly Cover[] = [
  {
    way: 'mortgage',
    contractType: '2',
    forms: [
      'mortgageContactGroup',
      'mortgageContactPerson',
      'factorMortgageContactGroup',
      'factorMortgageContactPerson',
    ],
    missing: ['请维护抵押合同！', 'Please add the mortgage contract!'],
  },
  {
    way: 'pledge',
    contractType: '3',
    forms: ['pledgeContractGroup', 'pledgeContractPerson', 'factorPledgeContractGroup', 'factorPledgeContractPerson'],
    missing: ['请维护质押合同！', 'Please add the pledge contract!'],
  },
  {
    way: 'guarantee',
    contractType: '1',
    forms: [
      'guaranteeContractGroup',
      'guaranteeContractPerson',
      'factorGuaranteeContractGroup',
      'factorGuaranteeContractPerson',
    ],
    missing: ['请维护保证合同！', 'Please add the guarantee contract!'],
  },
];

/** The lessor buys what it leases out. */
export const PURCHASE = 'dealContract';
const NO_PURCHASE: Text = ['请维护买卖合同！', 'Please add the purchase contract!'];
const OTHERS = '8';

/** As the context of a process tells them: what is leased is bought for the customer, or from it. */
export const DIRECT = '1';
export const LEASED_BACK = '2';

export const contractTypeOf = (form: string): string =>
  COVERS.find(({ forms }) => forms.includes(form))?.contractType ?? OTHERS;

interface Facts {
  /** The way of each collateral of the project. */
  ways: readonly (string | undefined)[];
  /** The form of each contract that is there. */
  forms: readonly (string | undefined)[];
  needsPurchase?: boolean;
}

/** A sentence for each collateral without a contract. */
export function missingIn({ ways, forms, needsPurchase }: Facts): Text[] {
  const uncovered = ways.flatMap((way) => {
    const cover = COVERS.find((one) => one.way === way);
    return cover && !cover.forms.some((form) => forms.includes(form)) ? [cover.missing] : [];
  });
  return needsPurchase && !forms.includes(PURCHASE) ? [NO_PURCHASE, ...uncovered] : uncovered;
}

/** The payments of a purchase come to no more than its price. */
export function isOverpaid({ accessoryContractCount: price, payment }: Record<string, unknown>): boolean {
  return Boolean(price && payment) && subtractAmounts(sumOf(listIn(payment), 'paymentAmount'), price) > 0;
}

export const lacksSupplement = ({ supplementaryAgreement, rateList }: Record<string, unknown>): boolean =>
  supplementaryAgreement === 'yes' && (isEmptyValue(rateList) || !listIn(rateList).length);

const BY_LESSOR = 'contractByLeasesJson';
/** How codes of document templates end. */
const ENDING = 4;

type Attributes = Readonly<Record<string, string | undefined>>;

/** The template from which a contract is written: a step names six of them, of which the last is for all other contracts. */
export function templateFor(form: string, attributes: Attributes, isByLeases?: unknown): string {
  if (isByLeases === 'yes') return BY_LESSOR;
  const named = [1, 2, 3, 4, 5, 6].map((at) => attributes[`templateSign${at}`] ?? '');
  return named.find((code) => code.slice(0, -ENDING) === form) ?? named[5] ?? '';
}

/** Where a contract is only read, no step has to name its template. */
export const templateToRead = (form: string): string => (contractTypeOf(form) === OTHERS ? BY_LESSOR : `${form}Json`);
