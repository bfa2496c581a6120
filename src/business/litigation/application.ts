/** The application for a lawsuit: the agreements to sue on, and questions about the debtor and the guarantors. */
import type { FormValues } from '@/core/documents/types';
import { isEmptyValue, listIn } from '@/core/values';
import type { ContractDetail, LawCase } from './records';

const OPERATES = '债务人还在运营吗？正常运营还是部分运营？';

export const QUESTIONS = [
  '我司是否将债权人作为连带被申请人/被告？',
  '交易中是否有担保人/担保公司？如果有，需描述担保人/担保公司情况。',
  '我司是否将担保人/担保公司作为连带被申请人/被告？',
  '是否会做资产保全？',
] as const;

/** The second question has its answer in the case. */
export function questionsOf({
  guarantorName,
  operateList,
  bondsmanList,
}: LawCase): Pick<LawCase, 'operateList' | 'bondsmanList'> {
  const known = { remark: guarantorName, content: guarantorName ? '1' : '0' };
  return {
    operateList: operateList ?? [{ id: 1, operate: OPERATES }],
    bondsmanList: bondsmanList ?? QUESTIONS.map((bondsman, at) => ({ id: at + 1, bondsman, ...(at === 1 && known) })),
  };
}

/** Codes such as "2019-10" count as numbers without their dash; rows without one come first. */
export const byCode = <R extends ContractDetail>(rows: readonly R[]): R[] => {
  const numberOf = ({ ContractCodeSchedule = '0' }: R) =>
    Number(ContractCodeSchedule.replace('-', '').replace(/\D/g, '')) || 0;
  return rows.toSorted((one, other) => numberOf(one) - numberOf(other));
};

/** The agreements that are sued on. */
export const suedIn = <R extends ContractDetail>(rows: unknown): R[] =>
  listIn<R>(rows).filter(({ isSued }) => isSued === '1');

export const isAnswered = ({ operateList, bondsmanList }: FormValues): boolean => {
  const answers = [...listIn(operateList), ...listIn(bondsmanList)];
  return answers.length > 0 && answers.every(({ content }) => !isEmptyValue(content));
};
