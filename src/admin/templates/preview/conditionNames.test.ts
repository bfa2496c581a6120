import { expect, test } from 'vitest';
import { conditionNames } from './conditionNames';

test.each([
  ['10＜amount≤500', ['amount']],
  ['age>18', ['age']],
  ['x>5 and 10<y', ['y']],
  ['x<=5', []],
  [{ 'level＞2': [{ rule: '1<a' }, { rule: '1<a' }, 7, null, ''] }, ['level', 'a']],
])('%j names %j', (value, names) => expect([...conditionNames(value)]).toEqual(names));
