/*
 * Puts limits or amendments into tabs named by position and amount; a total of 0 still counts, as
 * only a missing one gives way to the amended total.
 */
import { KeptTabs, type KeptTabsProps } from '@/components/KeptTabs';
import { formatAmount } from '@/core/money';
import { trStr } from '@/core/utilsI18n';
import type { Limit, LimitDocument } from '../../records';

/**
 * `documents` and `nameOf` are set here, so callers can't pass their own.
 */
type Props<L> = Omit<KeptTabsProps<L>, 'documents' | 'nameOf'> & { limits: readonly L[] };

/** Amendments say what their limit becomes. */
const amountOf = ({ totalLimitAmount, totalLimitAmountAfter }: Limit & { totalLimitAmountAfter?: number }) =>
  totalLimitAmount ?? totalLimitAmountAfter;

/** The limits of an application. */
export const LimitTabs = <L extends LimitDocument>({ limits, ...tabs }: Props<L>) => (
  <KeptTabs
    {...tabs}
    documents={limits}
    nameOf={({ content }, at) =>
      `${trStr(`额度${at + 1}`, `Limit ${at + 1}`)} ${formatAmount(amountOf(content.formData))}`
    }
  />
);
