import { RequestFailure } from '@/core/request';
import type { RuleSettings, Rules, RuleTitles } from '@/engine/rules/pluginContract';
import { nextSerial, numberFrom } from '../serialNumbers';

interface Params {
  /** The number's template. */
  template?: string;
  /** The field that holds the contract's code; without one there is no number yet. */
  contractCode?: string;
}

export const linkCalc: Rules['linkCalc'] = {
  /** A contract's number from the code that was just chosen, the year and a serial of that code. */
  async contractCodeSerial({ changedValue, params, formData, parentFormData }, { message, now }) {
    const { template, contractCode: field = '' } = (params ?? {}) as Params;
    const contractCode = formData[field];
    if (!contractCode) return '';
    try {
      const serial = await nextSerial(`zlzj${changedValue ?? ''}\${yyyy}`, '000');
      const values = {
        code: changedValue ?? '',
        changedValue: changedValue ?? '',
        contractCode,
        year: now().getFullYear(),
        serial,
        response: serial,
        formData,
        params,
        ...(parentFormData && { parentFormData }),
      };
      return numberFrom(template, values) ?? '';
    } catch (error) {
      // The field is emptied, so that the number of the code before doesn't stay.
      if (!(error instanceof RequestFailure)) throw error;
      if (!error.told) message.error(error.message);
      return '';
    }
  },
};

export const settings: RuleSettings = {
  linkCalc: {
    contractCodeSerial: {
      'params.template': { kind: 'text', label: ['编号模板', 'Template of the number'] },
      'params.contractCode': { kind: 'field', label: ['合同代码字段', "Field with the contract's code"] },
    },
  },
};

export const titles: RuleTitles = {
  linkCalc: {
    contractCodeSerial: ['按合同代码生成编号', 'Contract number by its code'],
  },
};
