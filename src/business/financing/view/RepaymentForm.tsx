import { useMemo } from 'react';
import type { SysDocumentProps } from '@/forms/document/types';
import SysDocument from '@/forms/SysDocument';
import { handedOfPeriod } from '../repayment';

/** The application for a repayment in its process, whose context names the period. */
export default function RepaymentForm({ refData, ...props }: SysDocumentProps) {
  const isReadonly = Boolean(props.readonlyPage);
  const shared = useMemo(() => ({ ...refData, ...handedOfPeriod(refData ?? {}, isReadonly) }), [refData, isReadonly]);
  return <SysDocument {...props} code="financingRepaymentApply" refData={shared} />;
}
