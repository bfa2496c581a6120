/**
 * Voids contracts, and puts them back into force. A main contract gives its limit back, and takes it up again; whoever
 * guarantees for it stays bound until that contract is voided, too.
 */
import { amountOf, occupy, vacate } from '@backend/business/credit/services/limitAmounts';
import { faultOfLimit } from '@backend/business/credit/validity';
import { loansOf, owedOn } from '@backend/business/receipts/contractDebts';
import { bodyOf, demand, unprocessable } from '@backend/server/calls';
import { ok, type Routes, type Store, type Stored } from '@backend/server/contract';
import { changeInPlace, need, releasedOf, withFields } from '@backend/store/versions';
import { nameRunning } from '@backend/workflow/people';
import { processNaming } from '@backend/workflow/uses';
import { formatAmount } from '@/core/money';

const VOIDS = 'ContractCancel:queryOP';
const REVIVES = 'ContractCancel:queryOPTL';

export const callers = [VOIDS, REVIVES];

const KINDS: Readonly<Record<string, string>> = { main: 'contract_main_info', accessory: 'contract_accessory_info' };

const VOID = '0';
const IN_FORCE = '1';

export const routes: Routes = {
  'POST /api/contract/contractState/:kind/:id': (call) => {
    const { params, user, internals } = call;
    const { store } = internals;
    const collection = KINDS[params.kind ?? ''];
    const contract = need(collection ? store.find(releasedOf(collection), params.id ?? '') : undefined);
    const { state: wanted } = bodyOf(call);
    if (wanted !== VOID && wanted !== IN_FORCE) throw unprocessable('状态不正确 / There is no such state');
    const isVoiding = wanted === VOID;
    demand(call, isVoiding ? VOIDS : REVIVES);
    if (contract.content.formData.state !== (isVoiding ? IN_FORCE : VOID)) {
      throw unprocessable(
        '该合同的状态已变更，请重新查询 / The state of this contract has changed, please search again',
      );
    }
    const isMain = params.kind === 'main';
    const loans = isMain ? loansOf(store, contract.id) : [];
    const using = processUsing(store, contract, loans);
    if (using) {
      const [process, enProcess] = nameRunning(store, using);
      throw unprocessable(
        `该合同正在流程中，不能变更：${process} / A process uses this contract, which can’t be changed now: ${enProcess}`,
      );
    }
    const owed = isVoiding && isMain ? owedOn(store, contract.id) : 0;
    if (owed) {
      const amount = formatAmount(owed);
      throw unprocessable(
        `该合同尚有未收款项${amount}，不能作废 / ${amount} are still owed on this contract: it can’t be voided`,
      );
    }
    // What nothing was paid out on yet is new business.
    const fault =
      !isVoiding && isMain && !loans.length && faultOfLimit(store, contract.content.formData.limitId, call.now());
    if (fault) throw unprocessable(fault.join(' / '));
    store.together(() => {
      changeInPlace(store, String(collection), contract.id, { state: wanted }, user.id);
      if (!isMain) return;
      if (isVoiding) vacate(store, contract.id, user.id);
      else occupy(store, withFields(contract, { applicationAmount: amountOf(contract) }), user.id);
    });
    return ok();
  },
};

/** The running process that names the contract, its loans, or what it secures and is listed in. */
function processUsing(store: Store, { id, content }: Stored, loans: readonly Stored[]): Stored | undefined {
  const { contractListUniqueId, mainContractUniqueId } = content.formData;
  const own = new Set(
    [id, contractListUniqueId, mainContractUniqueId, ...loans.map((loan) => loan.id)].filter(Boolean),
  );
  return processNaming(store, own);
}
