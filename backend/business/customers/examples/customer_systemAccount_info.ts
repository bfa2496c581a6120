/*
 * Makes a sign-in account for each business partner by joining the partner's company with the user
 * of the same username. A username without a user simply leaves out name, telephone and e-mail.
 */
import { examples as users } from '@backend/admin/access/examples/sys_user';
import { companyOf, partners } from '@backend/story/customers';
import { idOf, userId, written } from '@backend/story/records';
import { pick } from 'lodash-es';

/** The accounts through which business partners sign in for their company. */
export const examples = partners.map(({ username, customer, isFrozen }) => {
  const { number, name } = companyOf(customer);
  const formData = {
    account: `${number}001`,
    custCode: number,
    custId: customer,
    custName: name,
    ...pick(
      users.find((user) => user.username === username),
      ['name', 'telno', 'email'],
    ),
    userId: userId(username),
    accountStatus: isFrozen ? '0' : '1',
    isValid: 'yes',
  };
  // The id and the account name depend on the customer alone, so two partners of one customer
  // would collide.
  return written(idOf('systemAccount', customer), formData, { by: 'admin', schemaUniqueCode: 'SystemAccount' });
});
