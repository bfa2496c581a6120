import { useMemo, useState } from 'react';
import { Unanswered } from '@/components/lookUp';
import { PageTabs } from '@/components/PageTabs';
import type { DocumentContent } from '@/core/documents';
import { message } from '@/core/notices';
import { isPartner } from '@/core/user';
import { trStr } from '@/core/utilsI18n';
import SysDocument from '@/forms/SysDocument';
import type { UnitPlace } from '@/workflow/records';
import { useUnit } from '@/workflow/unit/useUnit';
import { planFault, withPlan } from '../application';

/** An application to draw on a limit. */
export default function FactoringApplicationPage(place: UnitPlace) {
  const { context, isReadonly, guide, setContext } = useUnit(place);
  const [open, setOpen] = useState('application');
  const refData = useMemo(() => ({ isCustomer: isPartner() }), []);
  if (!context.value) return <Unanswered {...context} />;
  const { factorUniqueId, orderModificationId, custId } = context.value as Record<string, string | undefined>;
  return (
    <>
      <PageTabs
        isInBody
        open={open}
        onOpen={setOpen}
        tabs={[
          { key: 'application', text: trStr('保理申请表', 'Factoring Application Form') },
          { key: 'orders', text: trStr('订单修改请求', 'Order modification request') },
        ]}
      />
      {/* What was typed stays while the other tab is open. */}
      <div hidden={open !== 'application'}>
        <SysDocument
          code="factorApplication1"
          serviceName="contract"
          id={factorUniqueId}
          refData={refData}
          wrapContent={planned}
          validate={(page) => {
            const fault = planFault(page.getFormData());
            if (fault) message.warning(trStr(...fault));
            return !fault;
          }}
          readonlyPage={isReadonly}
          autoCompleteBusinessUnitWhenSave
          {...guide}
        />
      </div>
      <div hidden={open !== 'orders'}>
        <SysDocument
          code="orderModfifyList2"
          serviceName="contract"
          id={orderModificationId}
          appendData={{ custId, factorUniqueId, fileId: `modifyOrder${factorUniqueId}` }}
          readonlyPage={isReadonly}
          onDataCreate={({ id }) => orderModificationId || setContext({ orderModificationId: id })}
          {...guide}
        />
      </div>
    </>
  );
}

export const FactoringApplicationShown = (place: UnitPlace) => (
  <FactoringApplicationPage {...place} taskGuideFlag="query" />
);

const planned = ({ formData, ...content }: DocumentContent): DocumentContent => ({
  ...content,
  formData: withPlan(formData),
});
