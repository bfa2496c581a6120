/*
 * Puts four entries under menu-customers, with their labels, paths and roles.
 */
import { menu } from '@backend/exampleData/menus';

const ASSESSING = ['BD', 'BDHead', 'CA', 'CRO', 'admin'];

/**
 * Starting an admission is for BD alone, like the first station of the introducerAccess process.
 */
export const examples = menu('menu-customers', [
  ['menu-introducers-start', ['介绍人准入', 'Admit introducers'], '', '/Customer/IntroducerAccessStart', ['BD']],
  ['menu-introducers', ['介绍人管理', 'Introducers'], '', '/Customer/IntroducerAccess', ASSESSING],
  ['menu-assessments', ['客户评估查询', 'Assessments'], '', '/Customer/CustomerAssessment', ASSESSING],
  ['menu-related-customers', ['客户关联查询', 'Related customers'], '', '/Customer/CustomerAssociation', ['staff']],
]);
