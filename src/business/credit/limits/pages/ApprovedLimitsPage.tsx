/*
 * Shows approved limits read-only, for whichever query parameter the address carries: `id` reads
 * the limits of an application, `limit` alone reads a single one. With both, `limit` only says
 * which tab is open at first. The limit on show also supplies the page's title and actions, and
 * its head once the schema has arrived.
 */
import { useState } from 'react';
import { displayName } from '@/business/customers';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { Page } from '@/components/Page';
import { released, strict, where } from '@/core/documents';
import type { ScreenProps } from '@/core/routing/routes';
import { trStr } from '@/core/utilsI18n';
import { aboutRecord, schemaOfHead } from '@/forms/document/recordHead';
import { SysDocument } from '@/forms/SysDocument';
import { LIMIT, type LimitDocument } from '../../records';
import { lookUpsOf } from '../details';
import { wrapGuaranteeColumns } from '../guarantees';
import { limitsOf } from '../limits';
import { LimitTabs } from './LimitTabs';

const FORM = 'limitBasicInfo';
const OFFERED = { wrapGuaranteeColumns };

/** A manufacturer's limit belongs to no application. */
const limitAlone = (id: string): Promise<LimitDocument[]> =>
  strict.getDocumentsByCondition({ payLoad: { ...released(LIMIT), searchFactors: where({ id }) } });

/** What was approved for an application; the server decides who sees it. */
export default function ApprovedLimitsPage({ location }: ScreenProps) {
  const applyId = String(location.query.id ?? '');
  const asked = String(location.query.limit ?? '');
  // The application wins when both are given, and is then the whole key, so asking for another of
  // its limits doesn't change the key.
  const limits = useLookUp(applyId || asked || undefined, () =>
    applyId ? limitsOf(applyId, true) : limitAlone(asked),
  );
  // Another limit may be asked for while the page is open.
  const [opened, setOpened] = useState({ asked, id: asked });
  // A choice of tab counts only for the `limit` under which it was made. Asked for A, the user
  // opens B: the state is { asked: A, id: B } and B shows. When the address then asks for C, the
  // state no longer matches and C shows, with no effect needed to reset it.
  const open = opened.asked === asked ? opened.id : asked;
  // An id that is not among the limits falls back to the first one.
  const shown = limits.value?.find(({ id }) => id === open) ?? limits.value?.[0];
  const { value: schema } = useLookUp(FORM, () => schemaOfHead(FORM));
  // Stays falsy until both the limit and the schema are there, and then adds no props to the page.
  const head = shown && schema && aboutRecord(schema, { ...shown.content.formData });
  return (
    <Page
      name={displayName(shown?.content.formData ?? {}) || trStr('额度信息', 'Limits')}
      actions={shown && lookUpsOf(shown)}
      {...head}
    >
      {(applyId || asked) && !limits.value ? (
        <Unanswered {...limits} />
      ) : limits.value?.length ? (
        <LimitTabs limits={limits.value} open={open} onOpen={(id) => setOpened({ asked, id })}>
          {(limit) => (
            <SysDocument
              code={FORM}
              serviceName={LIMIT.serviceName}
              id={limit.id}
              initData={() => ({ ...limit, content: { formData: { ...limit.content.formData } } })}
              refData={OFFERED}
              readonlyPage
              hideButtons
            />
          )}
        </LimitTabs>
      ) : (
        <Nothing>{trStr('没有已批准的额度', 'There are no approved limits')}</Nothing>
      )}
    </Page>
  );
}
