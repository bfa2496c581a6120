/*
 * Shows the contracts that stand below a main contract and checks them when the step is completed.
 * The exported pages differ in the family they pass on, and one of them also forces reading.
 * SubContractUnit first finds the main contract in the process context, then looks up the kinds of
 * contract and the firm's name, and mounts SubContracts once both are known. There a single
 * request builder serves both the preview of one text and the writing of them all, so the two ask
 * for a text in the same way.
 */
import { demandItems } from '@/admin/params';
import { demandTemplate } from '@/admin/templates';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { type BusinessDocument, type FormValues, whereForm } from '@/core/documents';
import { message } from '@/core/notices';
import { dispatch } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import { stepOf } from '@/files/office/request';
import { makeDocument, openDocument } from '@/files/office/road';
import { getRelationConfig, type RelationChild } from '@/forms/document/versions';
import { taskGuide } from '@/workflow/guide';
import type { UnitPlace } from '@/workflow/records';
import { CompleteStep, NOTHING_TO_CHECK } from '@/workflow/unit/CompleteStep';
import { useUnit } from '@/workflow/unit/useUnit';
import { FACTORING, type Family, LEASE, LEASE_VIEWED, relationOf } from '../families';
import { DIRECT, missingIn } from '../kinds';
import { type MainContract, SubContractList } from '../SubContractList';

/** What counts where the process context doesn't say it. */
interface Embedded {
  contractId?: string;
  businessType?: string;
  projectUniqueId?: string;
  readonlyPage?: boolean;
}

type Place = UnitPlace & Embedded;

/** What stands below a lease: guarantees, mortgages, pledges, and the purchase of what is leased out. */
export const SubContractListPage = (place: Place) => <SubContractUnit place={place} family={LEASE} />;

/**
 * The flag comes after the spread, so it holds whatever the caller passed.
 */
export const SubContractViewPage = (place: Place) => (
  <SubContractUnit place={{ ...place, readonlyPage: true }} family={LEASE_VIEWED} />
);

export const FactoringSubContractListPage = (place: UnitPlace) => <SubContractUnit place={place} family={FACTORING} />;

interface Props {
  place: Place;
  family: Family;
}

function SubContractUnit({ place, family }: Props) {
  const { context } = useUnit(place);
  const main = context.value && mainOf(context.value, place);
  const relation = main && relationOf(family, main.businessType);
  const known = useLookUp(relation, async () => {
    const [template, firm] = await Promise.all([demandTemplate(relation ?? ''), demandItems('lessor')]);
    return { kinds: getRelationConfig(template).children, firm: firm.find(({ name }) => name === 'name')?.shortName };
  });
  // This must come before the next test, because main is also undefined while the context is still
  // awaited. Here the context has arrived without a contract id, which waiting would not change.
  // The next line passes on whichever of the two lookups is still outstanding.
  if (context.value && !main) return <Nothing>{trStr(...family.noContract)}</Nothing>;
  if (!main || !known.value) return <Unanswered {...(context.value ? known : context)} />;
  return <SubContracts place={place} family={family} main={main} {...known.value} />;
}

/** New contracts stand below the same one as those on show. */
function mainOf(context: FormValues, place: Embedded): MainContract | undefined {
  // The context's contractUniqueId goes first, then the id from the props, then the context's
  // contractId. An empty text is not skipped by ?? and so ends in undefined below.
  const id = context.contractUniqueId ?? place.contractId ?? context.contractId;
  if (!id) return undefined;
  // The default from the props steps in only for undefined; a null in the context is kept, unlike
  // with the ?? on the next line.
  const { custId, custName, projectName, projectUniqueId = place.projectUniqueId } = context as MainContract['deal'];
  const businessType = context.businessType ?? place.businessType;
  return { id: String(id), businessType, deal: { custId, custName, projectName, projectUniqueId } };
}

interface Known extends Props {
  main: MainContract;
  kinds: readonly RelationChild[];
  /** Stands across the texts. */
  firm?: string;
}

function SubContracts({ place, family, main, kinds, firm }: Known) {
  const { guide, reopen, ...unit } = useUnit(place);
  // Either side can forbid editing, and neither can lift what the other forbids.
  const isReadonly = unit.isReadonly || Boolean(place.readonlyPage);
  const page = { props: place };
  const attributes = taskGuide.getApplicationAttrs(page);
  // The attribute is compared as text; when it is absent, the texts count as not written yet.
  const areTextsWritten = attributes.areTextsWritten === 'true';
  // Later spreads win here, so what the family's request returns can replace the step, the fixed
  // settings and even the uniqueId.
  const requestFor = (uniqueId: string, code: string, isByLeases: unknown) => {
    const { projectUniqueId, projectName } = main.deal;
    const { 'SYS.toJmpUser': jump } = place.taskGuideData.processInstanceEntity.attributes ?? {};
    const writing = { attributes, isReadonly, project: { projectUniqueId, projectName }, isJumping: Boolean(jump) };
    const how = { complete: 'false', wordWaterMark: firm, autoReValue: 'true' } as const;
    return { ...stepOf(place), ...how, uniqueId, ...family.request(code, writing, isByLeases) };
  };

  /** Texts are written once the contracts have their codes; what changed since is written anew. */
  const writeAll = async (contracts: readonly BusinessDocument[]): Promise<boolean> => {
    // One contract after another, and the first failure ends the run: if the second of three
    // fails, the first has been written and the third is not tried.
    for (const { uniqueId, schemaUniqueCode = '', content } of contracts) {
      const { isByLeases } = content.formData;
      // Only an explicit "no" skips a contract; one without any answer is written.
      if (isByLeases !== 'no' && !(await makeDocument(requestFor(uniqueId, schemaUniqueCode, isByLeases))))
        return false;
    }
    return true;
  };
  const check = async () => {
    const [collateral, contracts] = await Promise.all([collateralOf(main), contractsBelow(main)]);
    // A purchase is asked for only if the family buys things and the main contract is of the type
    // DIRECT.
    const missing = missingIn({
      ways: collateral.map(({ content }) => content.formData.collateralWay as string | undefined),
      forms: contracts.map(({ schemaUniqueCode }) => schemaUniqueCode),
      needsPurchase: family.buysThings && main.businessType === DIRECT,
    });
    // Everything that is missing is reported at once, not just the first thing.
    for (const text of missing) message.error(trStr(...text));
    // The order matters: texts are written only when nothing is missing and they had been written
    // before. A failed writing ends the check with the same result as a missing contract.
    if (missing.length || (areTextsWritten && !(await writeAll(contracts)))) return NOTHING_TO_CHECK;
    return undefined;
  };

  return (
    <>
      <SubContractList
        main={main}
        family={family}
        kinds={kinds}
        isReadonly={isReadonly}
        isSettled={areTextsWritten}
        guide={guide}
        onPreview={(...contract) => openDocument(requestFor(...contract))}
        onChange={async () => {
          // What was complete before may lack something now.
          if (taskGuide.isBusinessUnitComplete(page)) await reopen();
        }}
      />
      {!isReadonly && <CompleteStep place={place} check={check} />}
    </>
  );
}

/**
 * Collateral is found by the project, while the contracts below are found by the main contract's
 * id. Main contracts of one project therefore share their collateral in this check.
 */
const collateralOf = ({ deal: { projectUniqueId } }: MainContract) =>
  dispatch({
    type: 'contractSchema/getAssetsCollateralByUniqueId',
    collectionName: 'assets_collateral_info',
    sortCondition: { content: { formData: { projectUniqueId } } },
  });

const contractsBelow = ({ id }: MainContract) =>
  dispatch({
    type: 'contractSchema/getSubordinateContractList',
    collectionName: 'contract_accessory_info',
    payload: { searchFactors: whereForm({ mainContractUniqueId: id }) },
  });
