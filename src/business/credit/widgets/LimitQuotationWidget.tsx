import { Button } from 'antd';
import { configOf } from '@/admin/templates/fields';
import { createQuotationBylimitId, openQuotation } from '@/business/schedules';
import type { Control } from '@/engine/contract';
import { widget } from '@/engine/frame';
import { DocumentPicker, type Picked, SelectSchemaWidget } from '@/forms/widgets/documents';
import { PopupList } from '@/forms/widgets/parts/PopupList';
import { fitsLimit, type Quotation } from '../limits/quotations';

interface Priced {
  pricingUniqueId?: string;
  pricingUniqueCommitId?: string;
}

/** Picks the quotation of a limit, or of its amendment; one that doesn't fit isn't taken. */
export const LimitQuotationWidget = widget<unknown>({
  title: ['额度的报价', 'Quotation of a limit'],
  settings: SelectSchemaWidget.definition.settings,
  /** Where a limit is only read, its price leads to the schedule that it was computed from. */
  asText: (code, { rootFormData }) => {
    const { pricingUniqueId, pricingUniqueCommitId } = rootFormData as Priced;
    if (!pricingUniqueId) return undefined;
    return (
      <Button
        type="link"
        size="small"
        className="form-link"
        onClick={() => void openQuotation(pricingUniqueId, pricingUniqueCommitId)}
      >
        {String(code ?? '')}
      </Button>
    );
  },
  draw: (control) => {
    const { code, serviceName, onlyRelease } = configOf(control.props.schema);
    return (
      <DocumentPicker control={control}>
        {(take, close) => (
          <PopupList
            code={code}
            serviceName={serviceName}
            onlyRelease={Boolean(onlyRelease)}
            // Until the customer is known, there is nothing to choose from.
            condition={{ custId: control.props.rootFormData.custId }}
            refData={control.props.refData}
            single
            onSelect={async (row) => {
              const picked = row as Picked;
              if (await fits(picked, control)) take(picked);
            }}
            onCancel={close}
          />
        )}
      </DocumentPicker>
    );
  },
});

async function fits(picked: Picked, { props }: Control<unknown>): Promise<boolean> {
  // The field is emptied.
  if (!picked.uniqueId) return true;
  if (!(await fitsLimit(picked.content?.formData as Quotation, props.rootFormData))) return false;
  const { uniqueId: id, commitId } = props.auditFormData ?? {};
  // Amendments and special prices get their copy with the state that is saved.
  const { limitCreditUniqueId, limitId } = props.rootFormData;
  if (!limitCreditUniqueId && !limitId && id && commitId)
    await createQuotationBylimitId({ quotationId: picked.uniqueId, id, commitId });
  return true;
}
