/*
 * Assigns rules to the collections of litigation records, by collection name. Filings and
 * judgments also pass a function that draws a date and a line of text from their form.
 */
import type { Rules } from '@backend/server/collectionRules';
import { agency, courtEvent, enforcement, lawCase, lawFee, partOfCase, settlement } from './lawsuits';

/**
 * Empty parts drop out of the text with their separator: a filing at court A without a case number
 * reads 立案：A.
 */
export const rules: Rules = {
  litigation_management_info: lawCase,
  litigation_management_agency: agency,
  litigation_management_registerCase: courtEvent('RegisterUniqueId', '6', ({ fileDate, court, caseNumber }) => [
    fileDate,
    ['立案', court, caseNumber].filter(Boolean).join('：'),
  ]),
  litigation_management_hear: partOfCase,
  litigation_management_judgment: courtEvent('JudgmentUniqueId', '7', ({ getJudgmentDate, documentNumber }) => [
    getJudgmentDate,
    ['判决', documentNumber].filter(Boolean).join('：'),
  ]),
  litigation_management_enforce: enforcement,
  litigation_management_debtAsset: partOfCase,
  litigation_management_compromise: settlement,
  litigation_management_bankruptcy: settlement,
  guard_or_protect: partOfCase,
  litigation_management_fee: lawFee,
  litigation_management_receivable_situation: {},
};
