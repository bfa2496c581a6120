/*
 * Turns a project of the story into the stored record of its basic information. The customer and
 * terms come from its limit where it has one, and otherwise from the project itself; leases supply
 * the subject unless the project is factoring. Whether the project is approved decides if the
 * record is released or merely written.
 */
import { companyOf, nameOf } from '@backend/story/customers';
import { find, isFactoring, limits, MANUFACTURER, type Project, projectNoOf } from '@backend/story/deals';
import { leases } from '@backend/story/leases';
import { day, released, userId, written } from '@backend/story/records';
import { fieldsOf } from '@backend/story/schedules';

/** The whole committee reviews each of them. */
const JUDGES = ['hejun', 'tangli', 'songtao'];

/**
 * Names of the leased things in the order of leases; a project without leases gets an empty text.
 */
const thingsOf = (project: string): string =>
  leases
    .filter((lease) => lease.project === project)
    .map(({ name }) => name)
    .join('、');

export function document(project: Project) {
  const limit = project.limit ? find(limits, project.limit) : undefined;
  const customer = companyOf(limit?.customer ?? project.customer ?? '');
  const terms = limit?.terms ?? project.terms;
  // The spread lets paidOut: 0 replace any such value in the terms. Without terms the four fields
  // stay undefined.
  const { annualInterestRate, leasePeriod, algTemplate, rentalFrequency } = terms
    ? fieldsOf({ ...terms, paidOut: 0 })
    : {};
  // Without a limit, limitId is an empty list even if the project names more limits, and
  // guaranteeWay is empty too, since a Set made from undefined has no members.
  const formData = {
    projectNo: projectNoOf(project),
    projectName: project.name,
    custId: customer.id,
    custName: customer.name,
    custEnglishName: customer.english,
    custCode: customer.number,
    isCommonLessee: limit?.sharedWith ? '1' : '0',
    CommonLessee: limit?.sharedWith ? [limit.sharedWith] : [],
    CommonLesseeName: limit?.sharedWith && nameOf(limit.sharedWith),
    applyId: limit?.apply,
    limitId: limit ? [limit.id, ...(project.more ?? [])] : [],
    guaranteeWay: [...new Set(limit?.guarantees?.map(({ type }) => type))],
    ...(isFactoring(project)
      ? { subject: `${nameOf(MANUFACTURER)}对${customer.name}的应收账款` }
      : {
          businessType: ['lease'],
          leaseType: project.isLeaseback ? '1' : '0',
          subject: thingsOf(project.id),
        }),
    amount: project.amount ?? limit?.total,
    annualInterestRate,
    leasePeriod,
    algTemplate,
    rentalFrequency,
    primaryMG: userId(customer.manager),
    chiefDept: customer.department,
    ...(project.approved && { judges: JUDGES.map(userId).join(), approveDate: day(-project.approved) }),
    _isValidate: true,
  };
  // approved counts days back, and the record begins ten days before that: 430 gives -440, with
  // approveDate at -430. A project without it begins at -40.
  const origin = { by: customer.manager, on: -(project.approved ?? 30) - 10, schemaUniqueCode: 'projectBasicInfo' };
  return (project.approved ? released : written)(project.id, formData, origin);
}
