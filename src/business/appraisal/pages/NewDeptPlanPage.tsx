/*
 * Opens the plans of the current business year as one form, with a line for each department. The
 * departments are looked up first, since the form can't be filled without them. `withMissing` then
 * serves both cases: it builds all lines for the initial data, and completes the lines of data
 * that is loaded.
 */
import { Unanswered, useLookUp } from '@/components/lookUp';
import '@/admin/params/models/params';
import { businessDate } from '@/core/clock';
import { dispatch } from '@/core/store';
import SysDocument from '@/forms/SysDocument';
import { missingPlans, type YearOfPlans } from '../plans';

/** The plans of this year, with a line for each department that had none. */
export default function NewDeptPlanPage() {
  const year = businessDate().slice(0, 4);
  const { value: departments, ...lookUp } = useLookUp('departments', () =>
    dispatch({ type: 'params/getParamItems', paramCode: 'departmentName' }),
  );
  if (!departments) return <Unanswered {...lookUp} />;
  // Existing lines come first and stay as they are. With departments A and B and a stored "2027A",
  // only "2027B" is added at the end.
  const withMissing = ({ newDeptPlan = [] }: YearOfPlans) => [
    ...newDeptPlan,
    ...missingPlans(
      year,
      departments.map(({ name }) => name),
      newDeptPlan,
    ),
  ];
  return (
    <SysDocument
      code="newDeptPlan"
      condition={{ year }}
      initFormData={{ year, newDeptPlan: withMissing({}) }}
      onDataInit={({ content: { formData } }) => {
        formData.newDeptPlan = withMissing(formData);
      }}
      hasHead
    />
  );
}
