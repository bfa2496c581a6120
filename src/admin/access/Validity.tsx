import { StateMark } from '@/components/StateMark';
import { trStr } from '@/core/utilsI18n';

const STATES = {
  0: ['over', '无效', 'Not valid'],
  1: ['good', '有效', 'Valid'],
  2: ['waiting', '锁定', 'Locked'],
} as const;

/** How a record of access control stands. */
export function Validity({ valid }: { valid: string | undefined }) {
  const [kind, chinese, english] = STATES[valid as unknown as keyof typeof STATES] ?? STATES[0];
  return <StateMark kind={kind}>{trStr(chinese, english)}</StateMark>;
}

/** Lists begin with what is valid; users can be locked as well. */
export const validityBox = (states: readonly (keyof typeof STATES)[] = [1, 0]) => ({
  name: 'valid',
  label: trStr('状态', 'State'),
  initial: '1',
  options: states.map((state) => ({ value: String(state), label: trStr(STATES[state][1], STATES[state][2]) })),
});
