/** The managers who share a customer. */
import type { FormValues } from '@/core/documents';
import { isEmptyValue } from '@/core/values';
import { storedQuery } from '@/engine/rules/otherDocuments';
import type { Rules, RuleTitles } from '@/engine/rules/pluginContract';

/**
 * Completes the form just before it is saved: a known `primaryMG` leads through a stored query to
 * `shareMG`, and flags are set beside it.
 */
export const beforeSave: Rules['beforeSave'] = {
  /** The managers who share a customer follow from its first one. */
  async custOP({ state, fill }, { strict }) {
    const { primaryMG, shareMG, bdMG } = state.currentFormData;
    const isFirstKnown = !isEmptyValue(primaryMG);
    // The text 'undefined' counts as empty too. A list that is already filled is kept, and no
    // query runs.
    if (isFirstKnown && (isEmptyValue(shareMG) || shareMG === 'undefined')) {
      const place = { serviceName: 'customer', collectionName: 'operation_working_mapping' };
      const row = await strict.getDocumentBySqlCode<FormValues>(storedQuery(place, 'custOP', { primaryMG }));
      // `op1` stands alone if there is one; otherwise `op2` and `op3` count, without empty ones:
      // 'a' and '' give ['a']. No row gives [], and `shareMG` stays untouched.
      const managers = (row?.op1 ? [row.op1] : [row?.op2, row?.op3]).filter((id) => !isEmptyValue(id));
      if (managers.length) fill({ shareMG: managers });
    }
    if (isFirstKnown) fill({ _isValidateSa: true });
    if (!isEmptyValue(bdMG)) fill({ _isValidateBD: true });
    return true;
  },
};

export const titles: RuleTitles = {
  beforeSave: {
    custOP: ['带出共享客户的经理', 'Managers who share the customer'],
  },
};
