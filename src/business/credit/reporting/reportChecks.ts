/** What the reports of an application say to an operation, and what follows it. */
import { strict } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import { fieldsOf } from '@/engine/rules/otherDocuments';
import { stepOf } from '@/files/office/request';
import { makeDocument } from '@/files/office/road';
import type { PressedOperation, UnitChecks } from '@/workflow/checks';
import { signFor } from './documents';
import { REPORT } from './records';
import { withWords } from './refreshing';
import { isOutdated, readNow, readReport, reportedLimits, withSums } from './reports';

/**
 * Without an applyId in the context no limits are looked up: the list is empty, and bringUpToDate
 * then writes nothing and makes no document.
 */
const limitsOf = async ({ work, unit, context }: PressedOperation) => {
  const applyId = String((await context()).applyId ?? '');
  const place = { taskGuideData: work, taskGuideContextId: unit.contextId };
  return { applyId, limits: applyId ? await reportedLimits(applyId, place as never) : [] };
};

/** Whoever decides and may change the limits approves reports that say the same. */
export const shownReportChecks: UnitChecks = {
  // Nothing is read or written here yet. The work is handed back as `write`, and for other
  // operations or steps undefined says that there is none.
  async beforeOperation(pressed) {
    const { operation, work } = pressed;
    if (operation.applicationDefinitionEntity.id !== 'approve' || work.actDefId !== 'newCreditApproval_Act5') {
      return undefined;
    }
    return { write: () => bringUpToDate(pressed) };
  },
};

async function bringUpToDate(pressed: PressedOperation): Promise<void> {
  const { applyId, limits } = await limitsOf(pressed);
  let isChanged = false;
  for (const limit of limits) {
    const before = limit.report?.content.formData;
    const code = before?.schemaCode ?? '';
    // A limit without a report has nothing to update, and one whose report still holds is left as
    // it is.
    if (!before || !limit.report || !isOutdated(limit, code)) continue;
    const read = await readReport(limit, { code, procDefId: pressed.work.processDefinitionId, applyId });
    // Thrown before this report is written, so that a partly read one is never stored over it.
    if (read.unread.length) {
      throw new Error(
        trStr('授信报告的数据读取失败，请重试', "The report's figures could not be read, please try again"),
      );
    }
    // The order counts: the read rows are merged with what people wrote before withSums gets them,
    // and readNow comes last so that its fields win.
    const values = { ...withSums(withWords(before, read.values), read.on), ...readNow(limit) };
    await strict.updateFields(fieldsOf(REPORT, limit.report.uniqueId, values));
    isChanged = true;
  }
  // One document covers the application, so it is made once, after the loop, and only if a report
  // was written.
  if (isChanged) await makeReportAgain(pressed, applyId);
}

/** The document that is approved says the same as the reports. */
async function makeReportAgain({ work, unit, context }: PressedOperation, uniqueId: string): Promise<void> {
  const step = stepOf({ taskGuideData: work, taskGuideContextId: unit.contextId });
  const templateSign = signFor('report', work.processDefinitionId, await context());
  await makeDocument({ ...step, templateSign, uniqueId, autoReValue: 'true', directoryId: 'report' });
}
