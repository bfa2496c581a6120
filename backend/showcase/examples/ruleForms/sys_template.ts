/** Forms in which the rules of stored schemas can be tried by hand; some records are there to collide with. */
import { structureSchema } from '@backend/business/prices/examples/parts/structures';
import { template } from '@backend/exampleData/templates';
import { changesSchema, decisionSchema } from './parts/changes';
import { choicesSchema } from './parts/choices';
import { identitySchema } from './parts/identity';
import { partiesSchema } from './parts/parties';
import { fundCostsSchema, marginSchema } from './parts/pricing';
import { settlementSchema } from './parts/settlement';

/**
 * Handed to the three forms whose records belong to this service instead of the default one.
 */
const rent = { serviceName: 'rent' };

/**
 * The code must be the one that the menu opens, and the collection the one that the form's own
 * checks look into: checkExists in identity.ts names example_identity, and checkTimes in
 * pricing.ts names price_reference_data in rent. Renaming a collection here alone would leave such
 * a check comparing with other records.
 */
export const examples = [
  template('exampleIdentity', '证件与编号', 'example_identity', identitySchema),
  template('exampleChoice', '选项与查重', 'example_choice', choicesSchema),
  template('exampleChange', '字段联动', 'example_change', changesSchema),
  template('exampleDecision', ['审批层级决策', 'Who decides'], '', decisionSchema),
  template('exampleSettlement', '额度与和解', 'example_settlement', settlementSchema),
  template('exampleParties', '客户与分类', 'example_parties', partiesSchema),
  template('exampleFundCosts', '资金成本率', 'example_fund_costs', fundCostsSchema, rent),
  template('exampleMargin', '最低利差', 'price_reference_data', marginSchema, rent),
  template('exampleStructure', '还款结构', 'price_schema', structureSchema, rent),
];
