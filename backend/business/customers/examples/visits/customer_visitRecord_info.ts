/** The visits with which the deals began, and those to the hospital that may become one. */
import { VISITS } from '@backend/business/market/examples/site_visits_record';
import { companies } from '@backend/story/customers';
import { day, idOf, userId, written } from '@backend/story/records';

/**
 * Brings an age into the shape of VISITS, a list of day, content and opinion: 500 gives a single
 * visit at day -500 with opinion '1'.
 */
const first = (days: number) => [[-days, '初次拜访，了解融资需求', '1']] as const;

/** Days before today. */
const BEGINNINGS: Readonly<Record<string, number>> = {
  cust1001: 500,
  cust1002: 380,
  cust1003: 260,
  cust1004: 120,
  cust1005: 450,
};

export const examples = companies.flatMap(({ id, name, manager, legalPerson }) => {
  // The company cust1010 takes the shared visits, those in BEGINNINGS get one first visit, and any
  // other gets an empty list, which flatMap drops without leaving a record.
  const visits = id === 'cust1010' ? VISITS : BEGINNINGS[id] ? first(BEGINNINGS[id]) : [];
  return visits.map(([on, visitContent, advanceOpinions], at) =>
    written(
      idOf('custvisit', id, at),
      {
        customerId: id,
        customerUniqueId: id,
        custName: name,
        visitDate: day(on),
        visitMethod: '1',
        visitor: legalPerson,
        contactjob: '法定代表人',
        visitContent,
        advanceOpinions,
        sell: userId(manager),
        _isValidate: true,
      },
      { by: manager, on, schemaUniqueCode: 'visitRecordInfo' },
    ),
  );
});
