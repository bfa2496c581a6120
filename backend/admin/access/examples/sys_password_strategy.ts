/*
 * Builds the example password strategies, turning their short lists of rule codes into full rules.
 */
import { RULES } from '@/admin/access/passwordRules';

/**
 * The rules keep the order of RULES, and a code that RULES lacks is dropped without an error.
 */
export const examples = [
  { id: 'pwd-usual', name: '一般密码', startLength: 8, endLength: 50, rules: ['digit', 'other'], isDefault: '1' },
  {
    id: 'pwd-strong',
    name: '高强度密码',
    startLength: 12,
    endLength: 50,
    rules: ['digit', 'upper', 'lower', 'special'],
  },
].map(({ rules, isDefault = '0', ...strategy }) => ({
  ...strategy,
  isDefault,
  valid: '1',
  passwordRules: RULES.filter(({ code }) => rules.includes(code)),
}));
