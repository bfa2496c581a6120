/** How companies and persons resolve to stand in for a limit, and the documents in which they say so. */

const FALLBACK = 'LOGCompanyRevolvingCNGuaranteedecide';
/** By the way in which a company decides. */
const REVOLVING: Readonly<Record<string, string>> = {
  2: 'RevolvingCNGuaranteeShareholder',
  3: 'RevolvingCNGuaranteeDirectorate',
  4: 'RevolvingCNDebtorDecide',
  5: 'RevolvingCNDebtorShareholder',
  6: 'RevolvingCNDebtorDirectorate',
};
const FORFAITING: Readonly<Record<string, string>> = {
  1: 'ForfaitingCNDebtorDecide',
  2: 'ForfaitingCNDebtorShareholder',
  3: 'ForfaitingCNDirectorate',
};

export interface ResolvedDeal {
  businessType?: unknown;
  customerType?: unknown;
}

const COMPANIES: readonly unknown[] = ['basic', 'BP'];

const templatesOf = (businessType: unknown) =>
  ['0', '1', '0,1'].includes(String(businessType)) ? REVOLVING : FORFAITING;

export function resolutionTemplate(mode: unknown, { businessType, customerType }: ResolvedDeal = {}): string {
  const templates = templatesOf(businessType);
  if (COMPANIES.includes(customerType)) return templates[String(mode)] ?? FALLBACK;
  return templates === REVOLVING ? 'PersonalorCoupleRevolvingCN' : 'PersonalorCoupleForfaitingCN';
}

/** The ways of which each has a document of its own; the first one is a plain decision. */
export const modesFor = (businessType: unknown): string[] => [
  ...new Set(['1', ...Object.keys(templatesOf(businessType))]),
];
