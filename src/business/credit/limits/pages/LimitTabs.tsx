import { CheckOutlined } from '@ant-design/icons';
import { type ReactNode, type Ref, useRef } from 'react';
import { PageTabs } from '@/components/PageTabs';
import { formatAmount } from '@/core/money';
import { trStr } from '@/core/utilsI18n';
import type { Limit, LimitDocument } from '../../records';

interface Props<L> {
  limits: readonly L[];
  /** The first one when absent. */
  open?: string;
  onOpen: (id: string) => void;
  actions?: ReactNode;
  /** Ticks the limits for which nothing is left to do. */
  isDone?: (limit: L) => boolean;
  children: (limit: L) => ReactNode;
  ref?: Ref<HTMLDivElement>;
}

/** Amendments say what their limit becomes. */
const amountOf = ({ totalLimitAmount, totalLimitAmountAfter }: Limit & { totalLimitAmountAfter?: number }) =>
  totalLimitAmount ?? totalLimitAmountAfter;

/** The limits of an application, one at a time. What is typed for one stays while another is on show. */
export function LimitTabs<L extends LimitDocument>({ limits, open, onOpen, actions, isDone, children, ref }: Props<L>) {
  const opened = useRef(new Set<string>()).current;
  const shown = limits.find(({ id }) => id === open) ?? limits[0];
  if (!shown) return null;
  opened.add(shown.id);
  const tabs = limits.map((limit, at) => ({
    key: limit.id,
    text: `${trStr(`额度${at + 1}`, `Limit ${at + 1}`)} ${formatAmount(amountOf(limit.content.formData))}`,
    icon: isDone?.(limit) && <CheckOutlined aria-label={trStr('已完成', 'Done')} />,
  }));
  return (
    <div ref={ref}>
      <PageTabs isInBody open={shown.id} onOpen={onOpen} tabs={tabs} actions={actions} />
      {limits
        .filter(({ id }) => opened.has(id))
        .map((limit) => (
          <div key={limit.id} hidden={limit !== shown} data-limit={limit.id}>
            {children(limit)}
          </div>
        ))}
    </div>
  );
}
