import { type ReactNode, useState } from 'react';
import { FACTORING, ScheduleTable } from '@/business/schedules';
import { PageTabs } from '@/components/PageTabs';
import { Section } from '@/components/Section';
import { trStr } from '@/core/utilsI18n';
import type { TaskGuideProps } from '@/engine/contract';
import { VoucherFiles } from './VoucherFiles';

interface Props {
  factorUniqueId: string;
  guide: TaskGuideProps;
  /** Changes whenever the plan may have been made anew. */
  version: number;
  hasPlan: boolean;
  isReadonly: boolean;
  actions?: ReactNode;
  title?: readonly [chinese: string, english: string];
  /** The form with the terms. */
  children: ReactNode;
}

const ACCEPTANCE = ['受理信息', 'Details'] as const;

/** The terms of a drawdown beside what proves its receivables and the plan of its repayment. */
export function TermsWithPlan({
  factorUniqueId,
  guide,
  version,
  hasPlan,
  isReadonly,
  actions,
  title = ACCEPTANCE,
  children,
}: Props) {
  const [open, setOpen] = useState('terms');
  return (
    <>
      <PageTabs
        isInBody
        open={open}
        onOpen={setOpen}
        tabs={[
          { key: 'terms', text: trStr(...title) },
          { key: 'vouchers', text: trStr('原始凭证', 'Vouchers') },
          { key: 'schedule', text: trStr('还款计划表', 'Repayment'), isDisabled: !hasPlan },
        ]}
        actions={actions}
      />
      {/* What was typed stays while another tab is open. */}
      <div hidden={open !== 'terms'}>{children}</div>
      {open === 'vouchers' && (
        <Section>
          <VoucherFiles factorUniqueId={factorUniqueId} isReadonly={isReadonly} />
        </Section>
      )}
      {open === 'schedule' && (
        <ScheduleTable
          key={version}
          kind={FACTORING}
          id={factorUniqueId}
          collectionName="contract_main_info"
          readonlyPage
          {...guide}
        />
      )}
    </>
  );
}
