/** What the applications for loans share, and the office documents that are made on the way. */
import { hasRows, type ScheduleReply } from '@/business/schedules';
import type { BusinessDocument, ConditionsPayload, FormValues } from '@/core/documents';
import { message } from '@/core/notices';
import { strictRequest, tellFailure } from '@/core/request';
import { withQuery } from '@/core/routing/addresses';
import { dispatch } from '@/core/store';
import { type ShapeOf, serviceModel } from '@/core/store/serviceModel';
import { ownWords, trStr } from '@/core/utilsI18n';
import { documentEffects, type OfficeState } from '@/files/office/documentEffects';

interface State extends OfficeState {
  /** The contracts that were read last, or the one. */
  mainContract: BusinessDocument[] | BusinessDocument;
  /** The applications that were read last, or the one. */
  loanList?: BusinessDocument[] | BusinessDocument;
  /** Whether the last schedule was made; a screen goes by what its own dispatch resolves with. */
  flag?: boolean;
}

interface Application {
  id: string;
  /** The schedule comes from what is stored. */
  content?: { formData: FormValues };
  /** Also called after a failure, with nothing. */
  callback?: (reply?: ScheduleReply) => void;
}

interface Named {
  collectionName: string;
  id: string;
}

const state: State = { mainContract: [] };

const find = (path: string, query: ConditionsPayload) =>
  strictRequest<BusinessDocument[]>(
    withQuery(`/api/contract/${path}/conditions`, { collectionName: query.collectionName }),
    { method: 'POST', body: query },
  );

const findOne = ({ collectionName, id }: Named) =>
  strictRequest<BusinessDocument>(withQuery('/api/contract/document/id', { collectionName, id }));

const loan = serviceModel('loan', state, ({ ask, done, put }) => {
  const scheduleBy =
    (path: string) =>
    async ({ callback, ...application }: Application): Promise<boolean> => {
      const reply = await strictRequest<ScheduleReply>(path, { method: 'POST', body: application }).catch(
        (failure) => void tellFailure(failure),
      );
      const isMade = hasRows(reply);
      if (reply) {
        void dispatch({ type: 'createRentTb/setAll', rentList: reply });
        if (isMade) message.success(trStr('租金表生成成功！', 'The rent schedule was made!'));
        else
          message.error(ownWords(reply.message) || trStr('租金表生成失败！', 'The rent schedule could not be made!'));
      }
      put({ flag: isMade });
      callback?.(reply ?? undefined);
      return isMade;
    };

  return {
    ...documentEffects(put),

    /** Released contracts. */
    getContractList: ask(({ loanQuery }: { loanQuery: ConditionsPayload }) => find('releasedDocuments', loanQuery), {
      keep: (mainContract) => ({ mainContract }),
    }),
    selectContract: ask(({ LendQuery }: { LendQuery: ConditionsPayload }) => find('documents', LendQuery), {
      keep: (mainContract) => ({ mainContract }),
    }),
    getLendApplicate: ask(({ collectionName }: { collectionName: string }) => find('documents', { collectionName }), {
      keep: (loanList) => ({ loanList }),
    }),
    getMainContract: ask((of: Named & { callback?: (contract: BusinessDocument) => void }) => findOne(of), {
      keep: (mainContract) => ({ mainContract }),
    }),
    getLendById: ask((of: Named & { callback?: () => void }) => findOne(of), { keep: (loanList) => ({ loanList }) }),

    /** The schedule of a loan that is applied for. */
    creatRent: scheduleBy('/api/rent/createGrantRentByParams'),
    /** That of a loan whose rent starts. */
    creatRentQZ: scheduleBy('/api/rent/createStartingRent'),

    /** Confirms a factoring drawdown; false when that was refused. */
    confirmButton: done(({ context }: { context: FormValues }) =>
      strictRequest('/api/contract/drawDown/confirmButton', { method: 'POST', body: context }).then(
        (reply) => reply ?? true,
      ),
    ),
  };
});

declare module '@/core/store' {
  interface Models {
    loan: ShapeOf<typeof loan>;
  }
}
export default loan;
