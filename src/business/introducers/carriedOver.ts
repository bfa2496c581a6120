/** What an assessment takes over from an earlier one of the same customers. */
import { pick } from 'lodash-es';
import type { CustomerId } from '@/business/customers';
import { type FormValues, strict } from '@/core/documents';
import type { Kind } from './records';

const SHARED = [
  ...['overview1_3', 'overview2_3', 'overview3_3', 'overview4_3', 'overview5_3', 'overview6_3', 'overview7_3'],
  ...['overview8_3', 'dateOfNextReview1', 'yearOfFirstCooperation1', 'introducerTypeOrSubtype1'],
];
const OF_SELLERS = [
  ...SHARED,
  ...['overview5_6', 'overview6_6', 'sellerProgramDescription', 'ratingReview', 'sellerAssessment'],
  ...['areCrossBorder', 'pleaseSpecifyWhichCountries', 'validUntil', 'exchangeRate'],
];
const OF_OTHERS = [
  ...SHARED,
  ...['overview5_4', 'overview8_4', 'reievance1_2', 'reievance2_2', 'reievance3_2', 'purposeOfRequest1'],
  ...['introducerOnSiteVisit', 'legalRepresentative', 'otherKeyPersons', 'visitDate', 'salesLogNumber'],
  ...['meetingPlace', 'sales', 'entourageInfoList', 'visitorInfoList', 'sceneVisitLog', 'followNotice'],
  ...['complianceDocuments', 'checklist', 'checklist0'],
];

interface Earlier {
  custIds?: readonly CustomerId[];
  info?: FormValues;
  schemaUniqueCode?: Kind;
}

/**
 * The newest released assessment that covers all these customers gives the first values, if it was of the same kind. The
 * findings of an adverse-information check are always new ones.
 */
export async function getIAFlowInfoByCustId(
  ids: readonly CustomerId[],
  kind: Kind | undefined,
  adverse: readonly FormValues[] = [],
): Promise<{ IAInfos: FormValues; code?: Kind }> {
  const rows = (await strict.getDocumentsBySqlCodeAndNotPage({
    serviceName: 'customer',
    collectionName: 'introducer_assessment_info_res',
    configCode: 'IAAccessApplication-custIdsInfoList',
    bodyObject: { kvMap: {} },
  })) as unknown as Earlier[];
  const earlier = rows.findLast(({ custIds = [] }) => ids.every((id) => custIds.includes(id)));
  const code = earlier?.schemaUniqueCode;
  const isSame = Boolean(kind) && code === kind;
  if (isSame && kind === 'sellerDD') return { IAInfos: pick(earlier?.info, OF_SELLERS), code };
  const taken = isSame ? pick(earlier?.info, OF_OTHERS) : {};
  return { IAInfos: { ...taken, AdverseInformationCheck: adverse }, code };
}
