/*
 * Draws the section in which the parties of an agreement sign a changed repayment plan. The
 * agreement is read by the `factorUniqueId` of the context, and nothing is drawn before it is
 * there, because its code goes to the signing actions. The preview and the signing both work with
 * that id, while `planOf` adds what the context says of the plan.
 */
import { EyeOutlined } from '@ant-design/icons';
import { Field, Fields } from '@/components/Fields';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Section } from '@/components/Section';
import { type FormValues, strict } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import type { UnitPlace } from '@/workflow/records';
import { previewText } from '../rows/previewText';
import type { WrittenText } from '../rows/texts';
import { CHANGED_PLAN } from '../signing/kinds';
import { Sign, SigningActions } from '../signing/SigningActions';
import { planOf } from './changedPlanFile';

interface Props {
  place: UnitPlace;
  context: FormValues;
  isReadonly: boolean;
}

/**
 * Shared by the look-up of the agreement; the id is added for each component.
 */
const AGREEMENT = { collectionName: 'contract_main_info', serviceName: 'contract' } as const;

/** The day of the payment moved after the agreement was signed: its parties sign the new plan, too. */
export function ChangedPlan({ place, context, isReadonly }: Props) {
  const id = String(context.factorUniqueId);
  const agreement = useLookUp(id, () => strict.getDocumentById({ ...AGREEMENT, id }));
  // Two fields may hold the code. `singleFactorProtocolCode` is taken first, then `ContractCode`,
  // and an empty string if both are missing; with only `ContractCode` 'A-1' the signing actions
  // get 'A-1'. Before the answer both are undefined, which does no harm as the next check returns
  // early.
  const { singleFactorProtocolCode, ContractCode } = agreement.value?.content.formData ?? {};
  // Describes the text to preview: the template for the changed plan, filled for this agreement
  // and wanted as a PDF.
  const text: WrittenText = { templateSign: 'repaymentPlanChange', uniqueId: id, isPDF: true, autoReValue: 'true' };
  if (!agreement.value) return <Unanswered {...agreement} />;
  return (
    <Section title={trStr(...CHANGED_PLAN.name)}>
      <Fields>
        <Field
          label={trStr('签署', 'Signing')}
          text={
            <>
              <Sign
                text={trStr('合同预览', 'Preview')}
                icon={<EyeOutlined />}
                onClick={() => previewText(text, place)}
              />
              <SigningActions
                contract={{
                  contractId: id,
                  contractType: '6',
                  contractCode: String(singleFactorProtocolCode ?? ContractCode ?? ''),
                  isFormContract: '1',
                  customer: context.custId as string,
                }}
                flowId={place.taskGuideData.processInstId}
                paper={CHANGED_PLAN}
                {...planOf(context)}
                isReadonly={isReadonly}
              />
            </>
          }
        />
      </Fields>
    </Section>
  );
}
