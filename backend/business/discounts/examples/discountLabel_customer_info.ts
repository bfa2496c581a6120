/*
 * Builds one stored list of customers for each label that somebody holds, out of the story's
 * discounts and companies. Each customer carries the label they hold themselves, which may be
 * another than the one listed, and is selected only when the two are the same.
 */
import { companyOf } from '@backend/story/customers';
import { type Discount, discounts, labelOf } from '@backend/story/discounts';
import { day, released, userId } from '@backend/story/records';

const inForce = (custId: string) => discounts.filter(({ until, meantFor }) => until >= 0 && meantFor.includes(custId));

const customerOf = (label: Discount) => (custId: string) => {
  const { number, name, english } = companyOf(custId);
  const own = labelOf(custId);
  const known = { id: custId, custId, custCode: number, custNameCn: name, custNameEn: english };
  const isHere = own?.id === label.id;
  return {
    ...known,
    ...(own && {
      discountLabelId: own.id,
      discountLabelName: own.name,
      labelDistributionDate: day(own.held?.on ?? 0),
      assignorName: '吴桐',
      assignorId: userId('wutong'),
    }),
    select: isHere,
  };
};

/** The customers of each label as 吴桐 has stored them. */
export const examples = discounts
  .filter(({ held }) => held)
  .map((label) => {
    const customers = label.meantFor.map(customerOf(label));
    // Counts the labels meant for the customer that haven't run out: with two they go to the
    // multiple list, with one or none to the single one. The export list cuts across both and
    // takes who is selected.
    const isSeveral = ({ custId }: { custId: string }) => inForce(custId).length > 1;
    const formData = {
      discountLabelId: label.id,
      assignorName: '吴桐',
      assignorId: userId('wutong'),
      labelDistributionDate: day(label.held?.on ?? 0),
      singleLabelCustList: customers.filter((one) => !isSeveral(one)),
      multipleLabelCustList: customers.filter(isSeveral),
      exportList: customers.filter(({ select }) => select),
      _isValidate: true,
    };
    // The id follows that of the label: discountlabel1 becomes labelcustomers1.
    return released(label.id.replace('discountlabel', 'labelcustomers'), formData, {
      by: 'wutong',
      on: label.held?.on,
      schemaUniqueCode: 'DiscountLabelCustomerInfo',
    });
  });
