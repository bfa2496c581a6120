/*
 * Lists the shareholders of each customer, those of an earlier state before the current ones,
 * since the versions count states in this order.
 */
import { type Company, companies } from '@backend/story/customers';
import { childrenOf } from './parts/children';

/**
 * Tells companies from people by length alone: a name of five or more characters counts as a
 * company.
 */
const isCompany = (name: string) => name.length > 4;

const rowsOf = ({ shareholders, capital }: Pick<Company, 'shareholders' | 'capital'>) =>
  shareholders.map(([name, share]) => ({
    custShareholderName: name,
    custShareholderId: companies.find((one) => one.name === name)?.id,
    investorType: isCompany(name) ? '1' : '2',
    shareholdingRatio: share,
    receivableCapital: (capital * share) / 100,
  }));

export const examples = [
  ...childrenOf('shareholder', 'shareholderInfo', ({ before }) => (before ? rowsOf(before) : [])),
  ...childrenOf('shareholder', 'shareholderInfo', rowsOf),
];
