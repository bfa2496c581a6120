/**
 * What a strategy asks of passwords. Screens tell it while somebody types, and the server by the same rules when a
 * password is set.
 */
export interface PasswordRule {
  code: string;
  name: string;
}

export interface PasswordLimits {
  startLength: number;
  endLength: number;
  passwordRules?: readonly PasswordRule[];
}

type Text = readonly [chinese: string, english: string];

const TESTS: Record<string, { text: Text; test: RegExp }> = {
  digit: { text: ['包含数字', 'a digit'], test: /\d/ },
  other: { text: ['包含数字以外的字符', 'other characters than digits'], test: /\D/ },
  upper: { text: ['包含大写字母', 'a capital letter'], test: /[A-Z]/ },
  lower: { text: ['包含小写字母', 'a small letter'], test: /[a-z]/ },
  special: { text: ['包含特殊字符', 'a special character'], test: /[^0-9A-Za-z]/ },
};

/** What a strategy can ask for. */
export const RULES: readonly PasswordRule[] = Object.entries(TESTS).map(([code, { text }]) => ({
  code,
  name: text[0],
}));

/** The length first, then the rules, as one sentence; `isMissing` leaves out rules that are kept. */
function sentence(
  { startLength, endLength, passwordRules = [] }: PasswordLimits,
  isMissing = (_: RegExp) => true,
): Text {
  const texts = passwordRules.flatMap(({ code }) => {
    const rule = TESTS[code];
    return rule && isMissing(rule.test) ? [rule.text] : [];
  });
  return [
    [`长度${startLength}~${endLength}位`, ...texts.map(([chinese]) => chinese)].join('，'),
    [`${startLength} to ${endLength} characters`, ...texts.map(([, english]) => english)].join(', '),
  ];
}

export const limitsOf = (limits: PasswordLimits): Text => sentence(limits);

/** What is wrong with a password, if anything. */
export function weaknessIn(limits: PasswordLimits, password: string): Text | undefined {
  const { startLength, endLength, passwordRules = [] } = limits;
  const isLong = password.length >= startLength && password.length <= endLength;
  const keeps = passwordRules.every(({ code }) => TESTS[code]?.test.test(password) ?? true);
  if (isLong && keeps) return;
  const [chinese, english] = sentence(limits, (test) => !test.test(password));
  return [`密码要求：${chinese}`, `A password needs ${english}`];
}
