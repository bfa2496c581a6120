/*
 * Opens the platform's form for accounts, either empty for a new one or filled with an existing
 * one. `withButtons` connects the form's own buttons to handlers, and the writes go through the
 * service for accounts. Both functions resolve with a boolean, by which the caller decides whether
 * to read its rows again.
 */
import { pick } from 'lodash-es';
import type { FormValues } from '@/core/documents';
import { message } from '@/core/notices';
import { createOnce } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';
import { openForm } from '@/forms/openForm';
import { dataIn } from '../../access/calls';
import { type Account, type Customer, change, create, customerOf, type Holder } from '../systemAccount';

const form = { code: 'SystemAccount', service: 'customer' };

/** The platform's form has buttons of its own, which call these. */
const withButtons = (onClick: Readonly<Record<string, () => unknown>> = {}) => {
  // Set once the form reports that it has loaded; until then the save button does nothing. Each
  // call of `withButtons` has its own `page`, so two forms don't mix.
  let page: FormPageHandle | undefined;
  return {
    onLoaded: (loaded: FormPageHandle) => {
      page = loaded;
    },
    buttonOnClick: { newSaveHandler: () => page?.saveHandler(), ...onClick },
  };
};

/**
 * Only these four fields are sent on. The form is also filled with the customer's values, which
 * must not go along as the holder's.
 */
const holderIn = (formData: FormValues) => pick(formData, ['name', 'telno', 'email', 'contactType']) as Holder;

/** Makes an account for somebody who acts for the customer. Resolves with whether there is one more. */
export async function createAccount(custId: string): Promise<boolean> {
  const customer = dataIn(await customerOf(custId)) as Customer;
  // An empty object whose identity stands for this one opening of the form. Made inside `onCreate`
  // it would be new with each press, and a repeated save couldn't be told from a first one.
  const dialog = {};
  const onCreate = async ({ formData }: { formData: FormValues }) => {
    const holder = holderIn(formData);
    // When an earlier press has made the account already, the last function writes the present
    // holder to it and no second account arises.
    const made = await createOnce(
      dialog,
      holder,
      async () => dataIn(await create(custId, holder, { once: dialog })),
      async (known) => {
        dataIn(await change(known?.id ?? '', holder));
        // The account is passed on because the message below needs its name and the form its `id`.
        return known;
      },
    );
    const { account = '', id = '' } = made ?? {};
    message.success(
      trStr(
        `账户 ${account} 已创建，管理员激活后可以登录`,
        `${account} was created; once an administrator has activated it, it can sign in`,
      ),
    );
    return id;
  };
  const title = [`新建账户—${customer.custName}`, `New account — ${customer.custName}`] as const;
  return Boolean(await openForm({ ...form, title, values: { ...customer }, props: { ...withButtons(), onCreate } }));
}

/** Shows an account and, if the user may, lets its holder's data be changed, or the account frozen and opened. */
export async function openAccount(
  { id, account, mayChange }: Account,
  operate: (operation: 'lock' | 'valid' | 'passwordReset') => unknown,
): Promise<boolean> {
  const onModify = async (_: string, { formData }: { formData: FormValues }) => {
    dataIn(await change(id, holderIn(formData)));
    message.success(trStr('保存成功', 'Saved'));
  };
  const title = [`账户—${account}`, `Account — ${account}`] as const;
  let leave = () => {};
  const run = (operation: Parameters<typeof operate>[0]) => async () => {
    // A question answered with no gives false, and the form stays open.
    if (await operate(operation)) leave();
  };
  const own = withButtons({ newFrozen: run('lock'), newThaw: run('valid'), passwordResetB: run('passwordReset') });
  const props = (close: () => void) => {
    leave = close;
    return { ...own, onModify };
  };
  // Without `mayChange` the form is read-only.
  return Boolean(await openForm({ ...form, id, title, readonly: !mayChange, props }));
}
