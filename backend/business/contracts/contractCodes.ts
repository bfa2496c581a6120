/**
 * The codes of contracts, all of which come from here. Leases and master agreements are counted together: F0001, S0002. What
 * belongs to one of them bears its code and has a counter of its own: F00070003, F0001G01. A counter moves on together with the
 * document that bears the code: when that can't be stored, the next try gets the same one.
 */
import type { Store, Stored } from '@backend/server/contract';
import { nextCode } from '@backend/store/codes';
import { releasedOf } from '@backend/store/versions';

const AGREEMENTS = 'contract_factor_main_info';
const CONTRACTS = 'contract_main_info';
const BEARERS = { [AGREEMENTS]: 'ContractCode', [CONTRACTS]: 'ContractCode', contract_accessory_info: 'accessoryCode' };

/** The counter of the codes that begin like this, as `/api/param/serialNumber` knows it. */
export const counterOf = (prefix: string): string => `contractAccessoryOrang$${prefix}`;

/** What follows the main code, by the type of the contract: guarantee, mortgage, pledge, single agreement, others. */
const ENDINGS: Readonly<Record<string, readonly [letter: string, width: number]>> = {
  1: ['G', 2],
  2: ['M', 2],
  3: ['P', 2],
  6: ['', 4],
  8: ['Z', 2],
};

/** "S" is for leasebacks and for what is agreed with a debtor, "F" for all others. */
export const nextMainCode = (store: Store, letter: 'F' | 'S'): string => next(store, letter, 4);

/** Nothing for notices and letters, which have no code. */
export function nextSubCode(store: Store, mainCode: string, contractType: unknown): string | undefined {
  const [letter, width] = ENDINGS[String(contractType)] ?? [];
  return width ? next(store, mainCode + letter, width) : undefined;
}

const SINGLE_AGREEMENT = '6';

/** What a single agreement says of the codes, its own and those of the agreement on which it stands. */
export function nextSingleCodes(store: Store, agreement: Stored) {
  const factorProtocolCode = String(agreement.content.formData.ContractCode);
  const ContractCode = nextSubCode(store, factorProtocolCode, SINGLE_AGREEMENT);
  return { ContractCode, singleFactorProtocolCode: ContractCode, factorProtocolCode, factorProtocolId: agreement.id };
}

const next = (store: Store, prefix: string, width: number): string =>
  nextCode(store, `serial:${counterOf(prefix)}`, prefix, BEARERS, width);

interface Deal {
  custId?: unknown;
  businessType?: unknown;
  sellerId?: unknown;
}

/** The kind of an agreement, by the kind of factoring. */
export const FACTOR_TYPES: Readonly<Record<string, string>> = { 0: '2', 1: '0', 2: '1' };

/** The latest agreement in force on which a deal can stand: the debtor's own, or the one with whoever sells the receivables. */
export function agreementFor(store: Store, { custId, businessType, sellerId }: Deal): Stored | undefined {
  const party = businessType === '0' ? custId : sellerId;
  return store
    .all(releasedOf(AGREEMENTS))
    .filter(({ content: { formData } }) => party && formData.sellerId === party && formData.state === '1')
    .filter(({ content: { formData } }) => formData.factorType === FACTOR_TYPES[String(businessType)])
    .sort((one, other) => String(one.content.formData.signDate).localeCompare(String(other.content.formData.signDate)))
    .at(-1);
}

/** The code under which the contracts of a limit stand: that of its agreement, or of its lease. */
export function mainCodeOf(store: Store, { id, content }: Stored): string | undefined {
  const { custId, businessType, creditor } = content.formData;
  const used = store.all(releasedOf(CONTRACTS)).findLast((one) => one.content.formData.limitId === id);
  const { factorProtocolId, ContractCode } = used?.content.formData ?? {};
  const sellers = [creditor ?? []].flat();
  const possible = [businessType ?? []].flat().flatMap((kind) => {
    const parties = kind === '0' ? [undefined] : sellers;
    return parties.flatMap((sellerId) => agreementFor(store, { custId, businessType: kind, sellerId }) ?? []);
  });
  const agreement = factorProtocolId ? store.find(releasedOf(AGREEMENTS), String(factorProtocolId)) : possible[0];
  const code = agreement?.content.formData.ContractCode ?? ContractCode;
  return code ? String(code) : undefined;
}
