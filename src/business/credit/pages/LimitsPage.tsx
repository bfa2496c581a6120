/*
 * Lets a user fill in the limits of one credit application, with one tab per limit and a form
 * mounted only for the tab that is open. The unit's context supplies the application and the
 * customer, and from these the limits are looked up or a first one is created. A save of a form
 * calls back to read all limits again, and the unit completes, with what they came to in its
 * context, once each of them is valid. The counter in state ties this together, since raising it
 * changes the key of the look-up.
 */
import { useState } from 'react';
import { Actions } from '@/components/Actions';
import { LoadingRows } from '@/components/LoadingRows';
import { useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { PageTabs } from '@/components/PageTabs';
import { ReadFailure } from '@/components/ReadFailure';
import { strictInPlace } from '@/core/documents';
import { formatAmount } from '@/core/money';
import { signedInUser } from '@/core/user';
import { trStr } from '@/core/utilsI18n';
import SysDocument from '@/forms/SysDocument';
import type { UnitPlace } from '@/workflow/records';
import { useUnit } from '@/workflow/unit/useUnit';
import { limitsOf, toldToProcess } from '../limits';
import { FLOW, LIMIT, type Limit, type LimitDocument } from '../records';

const SCHEMA = { uniqueCode: 'limitBasicInfo', content: LIMIT };

/** The limits of an application, each with a form of its own. The unit is complete when all of them are. */
export default function LimitsPage(place: UnitPlace) {
  const { context, isReadonly, guide, ...unit } = useUnit(place);
  const { applyId, limitType, custId, custName } = (context.value ?? {}) as Limit;
  const [reading, setReading] = useState(0);
  const [open, setOpen] = useState<string>();

  const add = async (first: boolean): Promise<LimitDocument> => {
    const formData = {
      title: '额度',
      applyId,
      limitType,
      custId,
      custName,
      primaryMG: signedInUser().currentUser?.id,
      borrowAmount: 0,
      overdraft: 0,
      forfaitingUsedAmount: 0,
      limitStatus: '1',
      first,
    };
    return strictInPlace.createDocument<LimitDocument>({
      schema: SCHEMA,
      content: { formData },
      serviceName: LIMIT.serviceName,
    });
  };
  // The counter is part of the key, so raising it asks for the same application's limits again.
  const limits = useLookUp(applyId && `${applyId} ${reading}`, async () => {
    const found = await limitsOf(applyId ?? '');
    // An application without limits gets its first one here, but a read-only page must not write
    // and stays empty.
    return found.length || isReadonly ? found : [await add(true)];
  });
  // Early returns begin below all hooks, which React needs called in the same order on each
  // render.
  for (const { hasFailed, retry } of [context, limits]) if (hasFailed) return <ReadFailure retry={retry} />;
  if (context.value && !applyId) {
    return <Nothing>{trStr('请先保存授信申请', 'Please save the application first')}</Nothing>;
  }
  if (!limits.value) return <LoadingRows />;
  const shown = limits.value.find(({ id }) => id === open) ?? limits.value[0];
  if (!shown) return <Nothing>{trStr('本流程没有额度', 'This process has no limits')}</Nothing>;

  /** Later steps are told what the limits came to once all of them are right. */
  const isDone = async (): Promise<boolean> => {
    const saved = await limitsOf(applyId ?? '');
    // Raised before the validity check, so the tabs show the saved amounts even when the unit
    // isn't complete yet.
    setReading((before) => before + 1);
    if (!saved.every(({ content }) => content.formData._isValidate)) return false;
    await unit.setContext(await toldToProcess(saved));
    return true;
  };
  const addAnother = async () => {
    const { id } = await add(false);
    // The new limit hasn't been validated, so a unit that was complete has to be open again.
    await unit.reopen();
    setReading((before) => before + 1);
    setOpen(id);
  };
  const mayAdd = !isReadonly && place.taskGuideData.processDefinitionId === FLOW.newCredit;
  return (
    <>
      <PageTabs
        isInBody
        open={shown.id}
        onOpen={setOpen}
        tabs={limits.value.map(({ id, content: { formData } }, at) => ({
          key: id,
          text: `${trStr(`额度${at + 1}`, `Limit ${at + 1}`)} ${formatAmount(formData.totalLimitAmount)}`,
        }))}
      />
      {mayAdd && <Actions actions={[{ text: trStr('新增额度', 'Add a limit'), onClick: addAnother }]} />}
      <SysDocument
        key={shown.id}
        code={SCHEMA.uniqueCode}
        serviceName={LIMIT.serviceName}
        id={shown.id}
        readonlyPage={isReadonly}
        autoCompleteBusinessUnitWhenSave={isDone}
        {...guide}
      />
    </>
  );
}

/**
 * The flag comes after the spread, so it wins over one in the place.
 */
export const LimitsShown = (place: UnitPlace) => <LimitsPage {...place} taskGuideFlag="query" />;
