/** Factoring agreements, whose code other contracts carry. */
import type { FormValues } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import { fieldsOf, storedQuery } from '@/engine/rules/otherDocuments';
import type { PluginServices, RuleSettings, Rules, RuleTitles } from '@/engine/rules/pluginContract';

const serviceName = 'contract';
const BY_DEBT = 'contract_factor_main_info_res';

/**
 * Merged from the reference data and the form, neither of which promises a type, so codeFor tests
 * the values itself.
 */
interface Deal {
  businessType?: unknown;
  factorType?: unknown;
  debtUniqueId?: unknown;
  factorUniqueId?: unknown;
}

/** The code of the agreement to which a deal belongs; the empty text without one. */
async function codeFor(deal: Deal, { strict }: PluginServices, byFactor: string): Promise<unknown> {
  const { businessType, factorType, debtUniqueId, factorUniqueId } = deal;
  // The last row of the result counts, so the order of the stored query decides; no rows give the
  // empty text.
  const ofLast = async (query: string, values: FormValues) => {
    const rows = await strict.getDocumentsBySqlCodeAndNotPage(stored(BY_DEBT, query, values));
    return rows.at(-1)?.content.formData.ContractCode ?? '';
  };
  // Deals of type "0" are found by their debt alone and need no factorUniqueId, unlike types "1"
  // and "2" below.
  if (businessType === '0') return ofLast('CustInfo', { debtUniqueId });
  if ((businessType !== '1' && businessType !== '2') || isEmptyValue(factorUniqueId)) return '';
  const own = await strict.getDocumentBySqlCode(stored('contract_factor_main_info', byFactor, { factorUniqueId }));
  // The search by debt and factor type steps in only if the contract itself isn't found. A
  // contract that is found without a code gives the empty text.
  return own?.content ? (own.content.formData.ContractCode ?? '') : ofLast('Info2', { debtUniqueId, factorType });
}

/**
 * Completes the name of a stored query: "Info3" becomes "factorProtocolCode-factorProtocolInfo3".
 */
const stored = (collectionName: string, query: string, values: FormValues) =>
  storedQuery({ serviceName, collectionName }, `factorProtocolCode-factorProtocol${query}`, values);

export const beforeCreate: Rules['beforeCreate'] = {
  async factorProtocolCode({ data, params, state }, services) {
    const { fieldName } = params as { fieldName: string };
    // The types in the form come last and win over the reference data, even when they are
    // undefined. The ids of debt and contract still come from the reference data.
    const code = await codeFor({ ...state.refData, ...typesOf(state.currentFormData) }, services, 'Info');
    return { ...data, formData: { ...data.formData, [fieldName]: code } };
  },
};

/**
 * Picks just these two, so that no other field of the form can replace the ids in the reference
 * data.
 */
const typesOf = ({ businessType, factorType }: FormValues): Deal => ({ businessType, factorType });

export const beforeSave: Rules['beforeSave'] = {
  async factorProtocolCode({ state, fill }, services) {
    const deal = { ...state.refData, ...typesOf(state.currentFormData) };
    // Looked up afresh on each save, whatever the field held before, and with another stored query
    // than on creation.
    fill({ factorProtocolCode: await codeFor(deal, services, 'Info3') });
    return true;
  },

  /** The factoring contract and its list of accessory contracts carry the new code too, and the counter goes past it. */
  updateCotractFactorCode({ data, afterSave }, { strict }) {
    const { factorUniqueId, ContractCode } = data;
    // Without both values none of the follow-up writes is registered.
    if (isEmptyValue(factorUniqueId) || isEmptyValue(ContractCode)) return;
    const id = String(factorUniqueId);

    afterSave({
      name: trStr('保理合同', 'the factoring contract'),
      async write(how) {
        const collectionName = 'contract_main_info';
        const contract = await strict.getDocumentById({ serviceName, collectionName, id });
        // Contracts that don't have this field set keep the code they have.
        if (!contract?.content.formData.singleFactorProtocolCode) return;
        await strict.updateFields(
          fieldsOf({ serviceName, collectionName }, contract.uniqueId, { factorProtocolCode: ContractCode }),
          how,
        );
      },
    });
    afterSave({
      name: trStr('附属合同清单', 'the list of accessory contracts'),
      async write(how) {
        const collectionName = 'contract_accessory_list';
        const list = await strict.getDocumentBySqlCode(stored(collectionName, 'Info3', { factorUniqueId }));
        const rows = list?.content?.formData.contractList as FormValues[] | undefined;
        // A list without an agreement row is left alone rather than written back unchanged.
        if (!list || !rows?.some(isAgreement)) return;
        // The list is stored as one field, so the other rows have to be passed along as they are.
        const contractList = rows.map((row) => (isAgreement(row) ? { ...row, contractCode: ContractCode } : row));
        await strict.updateFields(fieldsOf({ serviceName, collectionName }, list.uniqueId, { contractList }), how);
      },
    });
    // Reads the four characters after the first: "X0042-1" gives "0042" and so 42. Parsing stops
    // at the first character that is no digit.
    const serial = Number.parseInt(String(ContractCode).slice(1, 5), 10);
    // A code without a number there leaves the counter as it is; the two writes above are
    // registered already.
    if (Number.isNaN(serial)) return;
    afterSave({
      name: trStr('合同流水号', 'the counter of contracts'),
      write: (how) => strict.userDefinedUpdate('updataSerialNumber', [serial, 'contractAccessoryOrang$F'], how),
    });
  },
};

/**
 * Compares with the text "4"; a number 4 would not match.
 */
const isAgreement = ({ contractType }: FormValues) => contractType === '4';

/**
 * Describes the parameter that beforeCreate reads as params.fieldName, so both names have to
 * change together.
 */
export const settings: RuleSettings = {
  beforeCreate: {
    factorProtocolCode: {
      'params.fieldName': { kind: 'field', label: ['协议编号字段', "Field for the agreement's code"] },
    },
  },
};

/**
 * The keys repeat the names of the rules above, and a renamed rule needs its title renamed too.
 */
export const titles: RuleTitles = {
  beforeSave: {
    factorProtocolCode: ['保理协议编号', 'Number of a factoring agreement'],
    updateCotractFactorCode: ['保理合同带上新编号', 'Factoring contract takes the new number'],
  },
  beforeCreate: {
    factorProtocolCode: ['保理协议编号', 'Number of a factoring agreement'],
  },
};
