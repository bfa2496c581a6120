/** Processors of the person form. */
import { birthDayIn } from '@/core/identityNumber';
import type { Rules, RuleTitles } from '@/engine/rules/pluginContract';

const IDENTITY_CARD = '10';

/** Where a number says whether its holder is a man: the digit is odd. */
const PLACE_OF_GENDER: Readonly<Record<number, number>> = { 15: 14, 18: 16 };

export const linkCalc: Rules['linkCalc'] = {
  genderFromIdNum({ changedValue }) {
    const number = String(changedValue ?? '');
    const digit = number[PLACE_OF_GENDER[number.length] ?? -1];
    if (!digit) return undefined;
    return Number(digit) % 2 ? 'male' : 'Female';
  },

  /** Other documents hold no date of birth, so what was typed stays. */
  birthDateFromIdNum: ({ changedValue, formData: { typeCertify } }) =>
    typeCertify === IDENTITY_CARD ? birthDayIn(changedValue) : undefined,
};

export const titles: RuleTitles = {
  linkCalc: {
    genderFromIdNum: ['由证件号码得性别', 'Gender by the identity number'],
    birthDateFromIdNum: ['由证件号码得出生日期', 'Date of birth by the identity number'],
  },
};
