/*
 * Shows the start form for the customers in the address: either a single custId, or custEntity
 * with customers parted by commas and the details of each by "--". The first customer alone
 * decides whose former collectors are looked up. Starting rewrites custEntity into the form that
 * the process reads.
 */
import { useRef } from 'react';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { strict } from '@/core/documents';
import type { ScreenProps } from '@/core/routing/routes';
import { trStr } from '@/core/utilsI18n';
import SysDocument from '@/forms/SysDocument';
import { beginProcess } from '@/workflow/start/begin';

interface Collectors {
  collectorPredueOld?: string;
  collectorFieldOld?: string;
}

/** Begins the hand-over of the customers in its address, and says who has called and who has visited them so far. */
export default function CaseTransferStartPage({ location: { query } }: ScreenProps) {
  const { custEntity = '', custId = '', custCode = '', custName = '' } = query;
  // "c1--35--1200--2027-01-02" becomes the parts c1, 35, 1200 and 2027-01-02. An empty custEntity
  // gives one entry with an empty part, so first is empty and the page asks for a customer.
  const entries = custEntity.split(',').map((entry) => entry.split('--'));
  const first = custId || entries[0]?.[0];
  const isBegun = useRef(false);
  const old = useLookUp(first || undefined, async (): Promise<Collectors> => {
    const found = await strict.getDocumentBySqlCode<Collectors>({
      serviceName: 'contract',
      collectionName: 'account_receivable',
      configCode: 'CollectionCaseTransferPingyi',
      bodyObject: { kvMap: { '$$:custId': first } },
    });
    // Where the query finds nothing, collectors named in the address are shown, if there are any.
    return found ?? query;
  });
  if (!first) return <Nothing>{trStr('请先勾选逾期客户', 'Please tick a customer who is late first')}</Nothing>;
  if (!old.value) return <Unanswered {...old} />;
  const { collectorPredueOld, collectorFieldOld } = old.value;

  const begin = async () => {
    // A ref changes at once, without waiting for a render, so a second click while the first is
    // under way starts no second process.
    if (isBegun.current) return;
    isBegun.current = true;
    try {
      // In the process a "-" parts what is said of a customer, and days do without.
      const customers = custId ? [[custId]] : entries;
      // The example above becomes "c1-35-1200-20270102": dashes within a part go first, or the
      // date would fall into three parts.
      const context = {
        custEntity: customers.map((parts) => parts.map((one) => one.replaceAll('-', '')).join('-')).join(),
      };
      await beginProcess({ procDefId: 'caseTransfer:caseTransfer', context });
    } finally {
      // Also runs after a failure, so that the user can try again.
      isBegun.current = false;
    }
  };
  return (
    <SysDocument
      key={first}
      hasHead
      code="caseTransferStart"
      serviceName="contract"
      initFormData={{ custCode, custName, collectorPredueOld, collectorFieldOld }}
      offered={{ onSelectFinish: begin }}
    />
  );
}
