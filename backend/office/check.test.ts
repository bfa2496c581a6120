/*
 * Puts short template texts to the checker and compares the faults it finds. Each text becomes a
 * template added to the example data, so names are judged by real forms and documents. A case
 * without a fault expects an empty list, the others exactly one entry containing the words given.
 */
import { officeTemplate } from '@backend/exampleData/templates';
import { readExamples } from '@backend/story/loading';
import { expect, test } from 'vitest';
import { TemplateCheck } from './check';

/**
 * Months count from 0, so this is 31 January 2026.
 */
const examples = readExamples(new Date(2026, 0, 31));

// "period" passes between {#rents} and {/rents} but not alone, as it belongs to the rows of the
// list.
test.each([
  ['{contractNo} {customerId.telephone} {lessor.name} {numFormat(amount * 2, 2)}', undefined],
  ["{#leaseType == '1'}{contractNo}{/} {#rents}{period}{rowNo}{/rents} {rents.length}", undefined],
  ['{contractN}', 'nothing is called "contractN"'],
  ['{#rents}{perid}{/rents}', 'nothing is called "perid"'],
  ['{period}', 'nothing is called "period"'],
  ['{customerId.telefone}', 'nothing has "telefone"'],
  ['{amuont * 2}', 'nothing is called "amuont"'],
  ['{amount +* 2}', 'Expected expression'],
  ['{#amount > 0}{contractNo}', "{#amount > 0} isn't closed"],
  ['{#rents}{/rent}', '{/rent} closes nothing'],
  ['{contractNo', 'a "{" stands alone'],
  ['{#leaseType}{/}', 'compare it'],
])('%s', (text, fault) => {
  const lists = { rents: { form: 'exampleReceivableQuery', by: { contractId: 'id' } } };
  const template = officeTemplate('tried', 'x', text, { form: 'exampleContract', lists });
  // A new array and a new map, so the examples shared by all cases stay unchanged.
  const templates = [...(examples.get('sys_template') ?? []), template as never];
  const faults = new TemplateCheck(new Map([...examples, ['sys_template', templates]])).faultsIn('tried');
  expect(faults).toEqual(fault ? [expect.stringContaining(fault)] : []);
});
