/*
 * Turns the assigned labels of the story into documents of customers with their rates. The
 * customer's name, number and field are looked up through `companyOf`, and the XIRR is computed
 * from the rate.
 */
import { companyOf } from '@backend/story/customers';
import { assignedLabels, effective } from '@backend/story/prices';
import { written } from '@backend/story/records';

/**
 * The last entry of the whole list, not of each customer. It is compared by identity below, so
 * just this one is in force.
 */
const [newest] = assignedLabels.toReversed();

export const examples = assignedLabels.map((assigned) => {
  const { id, customer, label, name, rate, on } = assigned;
  const { name: custName, number, property, businessUnit } = companyOf(customer);
  const formData = {
    custId: customer,
    custName,
    custCode: number,
    custProperty: property,
    segment: businessUnit,
    businessType: ['0', '1'],
    labelId: label,
    labelName: name,
    annualinterestrate: rate,
    xirr: effective(rate),
    state: assigned === newest ? '1' : '0',
    _isValidate: true,
  };
  return written(id, formData, { by: 'zhoumin', on: -on, schemaUniqueCode: 'assignLabelsTabulate' });
});
