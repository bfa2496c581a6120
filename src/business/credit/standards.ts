/** Standards that a business has to meet before it is admitted: which answers pass. */
export interface Answer {
  /** The standard. */
  code: string;
  /** The chosen option. */
  value: string;
  isPass: '0' | '1';
}

/** What a stored text says; nothing when it can't be read. */
function readJson(text = ''): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}

/** What isn't a list lets no answer pass. */
export function codesIn(access: string | undefined): readonly unknown[] {
  const codes = readJson(access);
  return Array.isArray(codes) ? codes : [];
}

/** The answers with a new one. Options are written as in JSON: "1" is the number of a passing answer. */
export function answered(
  answers: readonly Answer[],
  code: string,
  value: string,
  access: string | undefined,
): Answer[] {
  const isPass = codesIn(access).includes(readJson(value)) ? '1' : '0';
  const answer: Answer = { code, value, isPass };
  return answers.some((one) => one.code === code)
    ? answers.map((one) => (one.code === code ? { ...one, ...answer } : one))
    : [...answers, answer];
}
