/*
 * Shows the forms of several limits behind tabs, one form at a time: the id of the chosen tab
 * picks the document, and the caller's children function draws the form for it.
 */
import { type ReactNode, useState } from 'react';
import { PageTabs } from '@/components/PageTabs';
import { formatAmount } from '@/core/money';
import { trStr } from '@/core/utilsI18n';
import type { Limit, LimitDocument } from '../records';

interface Props {
  limits: readonly LimitDocument[];
  /** The limit to begin with. */
  first?: string;
  actions?: ReactNode;
  children: (limit: LimitDocument) => ReactNode;
}

/** Amendments say what their limit becomes. */
const amountOf = ({ totalLimitAmount, totalLimitAmountAfter }: Limit & { totalLimitAmountAfter?: number }) =>
  totalLimitAmount ?? totalLimitAmountAfter;

/** The limits of an application, one at a time. */
export function LimitForms({ limits, first, actions, children }: Props) {
  // The prop counts at mounting only; a later change of it doesn't switch tabs.
  const [open, setOpen] = useState(first);
  // With no choice yet, or an id that is no longer among the limits, the first one is shown.
  const shown = limits.find(({ id }) => id === open) ?? limits[0];
  if (!shown) return null;
  const tabs = limits.map(({ id, content: { formData } }, at) => ({
    key: id,
    text: `${trStr(`额度${at + 1}`, `Limit ${at + 1}`)} ${formatAmount(amountOf(formData))}`,
  }));
  return (
    <>
      <PageTabs isInBody open={shown.id} onOpen={setOpen} tabs={tabs} actions={actions} />
      {children(shown)}
    </>
  );
}
