/** How the parties of a contract seal it, and which choices fit together. Each rule tells the user why it refuses. */
import { type FormValues, strict } from '@/core/documents';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';

/** A party: "BLGS" is the firm itself, "ZWR" the debtor, "ZQR" the creditor. */
export interface SealParty {
  custType?: string;
  /** The customer's number. */
  custId?: string;
  signatureMethod?: string;
  licenseNum?: string;
  sealPersonName?: string;
  sealPersonBPCustId?: string;
  belongTo?: string;
}

/** An electronic seal that is to be placed. */
export interface ElectronicSeal {
  signatureType?: string;
}

/** What a master agreement says of its two parties. */
export interface MasterSeals {
  factorSignatureMethod?: string;
  conterpartiesSignatureMethod?: string;
  signatureType?: string;
  sellerId?: string;
  conterpartiesSignatureLicenseNum?: string;
  conterpartiesSignatureCompanyName?: string;
  conterpartiesSignatureId?: string;
  conterpartiesSignatureBelongTo?: string;
}

const FIRM = 'BLGS';
const PHYSICAL = '0';
const ELECTRONIC = '1';

/** Which signature types fit, by how many parties seal electronically when the firm is among them. */
const TYPES_FOR: Readonly<Record<number, readonly string[]>> = {
  1: ['OS'],
  2: ['BS', 'SS'],
  3: ['TSCCS', 'TSCSS'],
};

/** The same for a master agreement, by the methods of the firm and of its counterparty. */
const MASTER_TYPE: Readonly<Record<string, string>> = { '1 0': 'OS', '1 1': 'BS' };
/** Master agreements have two parties. */
const OF_THREE = TYPES_FOR[3] ?? [];

function refuse(chinese: string, english: string): false {
  message.warning(trStr(chinese, english));
  return false;
}

const refuseType = () =>
  refuse('签章类型维护有误，请重新维护!', 'The signature types don’t fit the seals. Please correct them!');

const seals = (parties: readonly SealParty[]) => parties.filter((party) => party.signatureMethod === ELECTRONIC);

/** What a paper needs whose parties seal in different ways. */
export interface SealingWays {
  label: boolean;
  signing: boolean;
  readBack: boolean;
}

/** The platform tells how a signing stands where two parties sign on it. */
export const waysOfSealing = (parties: readonly SealParty[]): SealingWays => ({
  label: parties.some(({ signatureMethod }) => signatureMethod === PHYSICAL),
  signing: seals(parties).length > 0,
  readBack: seals(parties).length === 2,
});

/** Where the firm seals on paper, nobody else can seal electronically. */
export function checkFactorSealMethod(given: readonly SealParty[] | MasterSeals): boolean {
  const isList = (one: typeof given): one is readonly SealParty[] => Array.isArray(one);
  const own = isList(given)
    ? given.findLast(({ custType }) => custType === FIRM)?.signatureMethod
    : given.factorSignatureMethod;
  const isAnyElectronic = isList(given)
    ? seals(given).some(({ custType }) => custType !== FIRM)
    : given.conterpartiesSignatureMethod === ELECTRONIC;
  return own !== PHYSICAL || !isAnyElectronic
    ? true
    : refuse(
        '保理公司为物理章时，交易对手不能为电子章，请修改！',
        'While the firm seals on paper, its counterparties can’t seal electronically!',
      );
}

export const rejectSsSignatureType = (electronicSignatureList: readonly ElectronicSeal[]): boolean =>
  electronicSignatureList.every(({ signatureType }) => signatureType !== 'SS') || refuseType();

interface Seals {
  signatureList?: readonly SealParty[];
  electronicSignatureList?: readonly ElectronicSeal[];
}

/** The signature types have to fit the number of electronic seals. */
export function judgeSignatureType({ signatureList = [], electronicSignatureList = [] }: Seals): boolean {
  const electronic = seals(signatureList);
  const fitting = TYPES_FOR[electronic.length];
  if (!fitting || !electronic.some(({ custType }) => custType === FIRM)) return true;
  return electronicSignatureList.every(({ signatureType = '' }) => fitting.includes(signatureType)) || refuseType();
}

export function checkMasterSignatureType(master: MasterSeals, businessType = ''): boolean {
  const { factorSignatureMethod, conterpartiesSignatureMethod, signatureType = '' } = master;
  const only = MASTER_TYPE[`${factorSignatureMethod} ${conterpartiesSignatureMethod}`];
  const isWrong =
    (only && signatureType !== only) ||
    OF_THREE.includes(signatureType) ||
    (businessType === '1' && signatureType === 'SS');
  return !isWrong || refuseType();
}

const CUSTOMERS = { serviceName: 'customer', collectionName: 'customer_basic_info_res' } as const;

/** A missing credit code is only told: the contract can be saved without it. */
function tellMissingCode({ custName, licenseNum }: FormValues): void {
  if (licenseNum) return;
  message.warning(
    trStr(`${custName}没有维护统一社会信用代码！`, `${custName} has no unified social credit code in its record!`),
  );
}

/** Who seals for a counterparty is its company, where users don't enter somebody. */
const isFilled = ({ custType }: SealParty, businessType: string) =>
  custType === 'ZWR' || (custType === 'ZQR' && businessType !== '0');

/** Fills credit code and name of the counterparties in place. */
export async function fillSealPartyLicenses(parties: readonly SealParty[], businessType = ''): Promise<void> {
  for (const party of parties.filter((one) => one.custId && isFilled(one, businessType))) {
    const [customer] = await strict.getDocuments({ ...CUSTOMERS, condition: { custId: party.custId } });
    if (!customer) continue;
    const { licenseNum, custName } = customer.content.formData as FormValues;
    tellMissingCode({ licenseNum, custName });
    Object.assign(party, {
      licenseNum,
      sealPersonName: custName,
      sealPersonBPCustId: customer.uniqueId,
      belongTo: '0',
    });
  }
}

/** The same for the counterparty of a master agreement. */
export async function fillCounterpartyLicense(master: MasterSeals, businessType = ''): Promise<void> {
  const { sellerId, conterpartiesSignatureMethod } = master;
  if (!sellerId || conterpartiesSignatureMethod !== ELECTRONIC || businessType === '0') return;
  const customer = await strict.getDocumentByUniqueId({ ...CUSTOMERS, id: sellerId });
  if (!customer) return;
  const { licenseNum, custName } = customer.content.formData as FormValues;
  tellMissingCode({ licenseNum, custName });
  Object.assign(master, {
    conterpartiesSignatureLicenseNum: licenseNum,
    conterpartiesSignatureCompanyName: custName,
    conterpartiesSignatureId: customer.uniqueId,
    conterpartiesSignatureBelongTo: '0',
  });
}

/** Users enter who seals for the firm, and for a creditor of the business kind "0"; other cells show a dash. */
export const showSealPersonName = ({ custType, signatureMethod }: SealParty, businessType = ''): boolean =>
  signatureMethod === ELECTRONIC && (custType === FIRM || (custType === 'ZQR' && businessType === '0'));
