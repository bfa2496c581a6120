import { type ReactNode, useEffect, useRef } from 'react';
import {
  FACTORING,
  markUnit,
  ProjectQuotationTabs,
  type QuotationHandle,
  RENTS,
  type ScheduleKind,
} from '@/business/schedules';
import type { HeadProps } from '@/components/Page';
import { dispatch } from '@/core/store';
import type { FormPageHandle } from '@/engine/contract';
import { SaveFoot } from '@/forms/document/SaveFoot';
import type { SysDocumentProps } from '@/forms/document/types';
import { SysDocument } from '@/forms/SysDocument';
import { taskGuide } from '@/workflow/guide';

/** What differs between the two kinds of projects. */
interface Scheme {
  form: string;
  quotation: string;
  kind: ScheduleKind;
  businessType: readonly string[];
}

const LEASING: Scheme = {
  form: 'LeasingProjectBasic',
  quotation: 'projectQuotation',
  kind: RENTS,
  businessType: ['lease'],
};
const FACTORED: Scheme = {
  form: 'FactoringProjectBasic',
  quotation: 'projectScheme',
  kind: FACTORING,
  businessType: ['0'],
};

/** The page around a project, with what stands in its body and a button that saves all of it. */
interface ProjectParts {
  page: FormPageHandle;
  head: HeadProps;
  body: ReactNode;
  foot: ReactNode;
}

interface ProjectPageProps extends Omit<SysDocumentProps, 'frame' | 'code'> {
  arrange?: (parts: ProjectParts) => ReactNode;
}

/** A leasing project with its quotation, which are saved together. */
export const ProjectInformationPage = (props: ProjectPageProps) => <ProjectPage {...props} scheme={LEASING} />;

/** The same of a factoring project. */
export const ProjectSchemePage = (props: ProjectPageProps) => <ProjectPage {...props} scheme={FACTORED} />;

function ProjectPage({ scheme, arrange, ...props }: ProjectPageProps & { scheme: Scheme }) {
  // The next project doesn't begin with the schemes of this one.
  useEffect(() => () => void dispatch({ type: 'projectApproval/clearLeasingSchemeList' }), []);
  return (
    <SysDocument
      serviceName="contract"
      {...props}
      code={scheme.form}
      hideButtons
      frame={({ page, head, form }) => <Parts {...{ page, head, form, scheme, arrange }} given={props} />}
    />
  );
}

interface PartsProps extends Pick<ProjectPageProps, 'arrange'> {
  page: FormPageHandle;
  head: HeadProps;
  form: ReactNode;
  scheme: Scheme;
  given: SysDocumentProps;
}

function Parts({ page, head, form, scheme, arrange, given }: PartsProps) {
  const quotation = useRef<QuotationHandle>(null);
  const { id, schema } = page.state;
  const guide = taskGuide.getTaskGuideProps({ props: given });
  const isReadonly = Boolean(given.readonlyPage);

  const ofProject = () => {
    const { custId, custName, leaseType, businessType = scheme.businessType } = page.getFormData();
    return { projectUniqueId: page.state.id, custId, custName, leaseType, businessType };
  };
  const save = async () => {
    const terms = quotation.current;
    if (!terms) return;
    // All is looked at before a part of it is stored.
    const areRight = [await page.validateForms(), await terms.isRight()];
    if (areRight.includes(false)) return;
    page.formChangeHandler({ amount: terms.terms().principal });
    // What is told of the quotation stands for all of it.
    if (!(await page.saveHandler({ isQuiet: true }))) return;
    await markUnit({ ...guide, decidesUnit: true }, await terms.save());
  };
  const body = (
    <>
      {form}
      {schema && (
        <ProjectQuotationTabs
          ref={quotation}
          code={scheme.quotation}
          kind={scheme.kind}
          projectId={id}
          ofProject={ofProject}
          readonlyPage={isReadonly}
          guide={guide}
        />
      )}
    </>
  );
  const foot = schema && !isReadonly && <SaveFoot page={page} onSave={save} />;
  if (arrange) return arrange({ page, head, body, foot });
  return (
    <>
      {body}
      {foot}
    </>
  );
}
