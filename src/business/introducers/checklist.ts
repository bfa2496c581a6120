/** The appendix checklist of an assessment. Its first fourteen statements should be true, the next ten false. */
export interface Answer {
  itemId?: string;
  item?: string;
  result?: string;
  desc?: string;
}

const TRUE = '0';
const FALSE = '1';
const PARTS = [
  { from: 1, to: 14, unwanted: FALSE, word: 'False' },
  { from: 15, to: 24, unwanted: TRUE, word: 'True' },
];

function unwantedOf(answers: readonly Answer[]) {
  return PARTS.map(({ from, to, unwanted, word }) =>
    answers
      .map((answer, index) => ({ ...answer, at: index + 1, word }))
      .filter(({ at, result }) => at >= from && at <= to && result === unwanted),
  );
}

/** What isn't as it should be, with its explanations. */
export function summaryOf(answers: readonly Answer[] = []): string {
  const parts = unwantedOf(answers).map((part) =>
    part.map(({ at, item = '', word, desc = '' }) => `${at}.${item}\n${word}:${desc}\n`).join(''),
  );
  return `Details with regard to Appendix Checklist: \n${parts.join('\n')}`;
}

/** The first answer that asks for an explanation and has none. */
export const unexplained = (answers: readonly Answer[] = []): Answer | undefined =>
  unwantedOf(answers)
    .flat()
    .find(({ desc }) => !desc);
