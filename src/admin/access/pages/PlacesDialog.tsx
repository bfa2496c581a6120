/*
 * Reads the user, lets the organisations be edited and writes the result in one or two steps. The
 * places on opening are kept, because comparing the primary one with the new choice decides
 * whether the customers have to follow.
 */
import { openRecord } from '@/components/RecordDialog';
import { codeConstants } from '@/core/constant';
import { message } from '@/core/notices';
import { writeInSteps } from '@/core/steps';
import { trStr } from '@/core/utilsI18n';
import { dataIn } from '../calls';
import { disposeCustomer } from '../customers';
import type { User } from '../types';
import { changeOrganization, initUserEdit } from '../UserService';
import { linksOf, PlaceFields, type Places, placesOf } from './UserDialog';

/** Moves a user to other organisations, and then the user's customers to the new department. */
export async function changePlaces({ id }: Pick<User, 'id'>, onSaved: () => unknown): Promise<void> {
  // Without a user in the answer no dialog opens.
  const user = dataIn<User>(await initUserEdit({ id }));
  if (!user) return;
  const before = placesOf(user);
  const save = async (places: Places) => {
    const { primary: newPrimaryOrgId = '' } = places;
    const move = {
      name: trStr('用户', 'the user'),
      write: async () => dataIn(await changeOrganization({ id, organizations: linksOf(places) })),
    };
    const customers = {
      name: trStr('名下客户', "the user's customers"),
      write: (how: object) => disposeCustomer({ userId: id, newPrimaryOrgId }, how),
    };
    // Going from primary A to B runs both steps, the user first. Keeping A and changing the other
    // organisations runs the first step alone, as the customers' department stays the same.
    await writeInSteps(newPrimaryOrgId === before.primary ? [move] : [move, customers]);
    message.success(trStr(`${user.username} 更换组织机构成功`, `${user.username} was moved`));
  };
  openRecord<Places>({
    title: trStr(`更换机构—${user.username}`, `Move — ${user.username}`),
    initial: before,
    save,
    refusedAt: { [codeConstants.ORGNIZATION_INVALID_EXIST.code]: 'primary' },
    fields: <PlaceFields />,
    onSaved,
  });
}
