/*
 * Reads, searches, adds and cancels accounts at institutions. Reading and searching replace
 * cardList, whereas a new account is kept alone in oneInformation and a cancellation keeps
 * nothing. After either of these the list has to be read again to show the change.
 */
import { strictData } from '@/core/request';
import { type ShapeOf, serviceModel } from '@/core/store/serviceModel';

/** An account that the firm holds at an institution. */
export interface InstitutionAccount {
  id: string;
  institutions: string;
  accountName: string;
  accountNo: string;
  /** "有效" or "无效". */
  status: string;
  description?: string;
}

const PATH = '/api/param/account';
/**
 * The method matters as much as the path: under /condition a POST searches and a PUT cancels.
 */
const send = <T>(method: 'POST' | 'PUT', path: string, body: unknown) => strictData<T>(path, { method, body });

/**
 * oneInformation starts as an empty object, so its fields may be undefined until an account was
 * added.
 */
const institutions = serviceModel(
  'institutions',
  { cardList: [] as InstitutionAccount[], oneInformation: {} as Partial<InstitutionAccount> },
  ({ strict }) => ({
    apiAll: strict(() => strictData<InstitutionAccount[]>(PATH), { keep: 'cardList' }),
    apiSelect: strict(
      (query: { institutions: Partial<InstitutionAccount> }) =>
        send<InstitutionAccount[]>('POST', `${PATH}/condition`, query.institutions),
      { keep: 'cardList' },
    ),
    apiAdd: strict(
      ({ newCard }: { newCard: Omit<InstitutionAccount, 'id'> }) => send<InstitutionAccount>('POST', PATH, newCard),
      { keep: 'oneInformation', say: ['保存成功!', 'Saved'] },
    ),
    /** The account stays in the list, without being valid. */
    apiCancellation: strict(
      ({ account }: { account: InstitutionAccount }) => send<{ id: string }>('PUT', `${PATH}/condition`, account),
      { say: ['注销成功！', 'Cancelled'] },
    ),
  }),
);

declare module '@/core/store' {
  interface Models {
    institutions: ShapeOf<typeof institutions>;
  }
}

export default institutions;
