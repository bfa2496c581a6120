/*
 * Shows the collateral of the process's project and decides whether the step may be completed. The
 * process context yields the project's id, which yields the project; until both are there, a
 * failure, loading rows or a hint takes the list's place. Completing gathers the facts, applies
 * one of two rules and then completes, reopens or names what is missing.
 */
import { LoadingRows } from '@/components/LoadingRows';
import { useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { ReadFailure } from '@/components/ReadFailure';
import { strict } from '@/core/documents';
import { message } from '@/core/notices';
import { systemProfile } from '@/core/systemProfile';
import { trStr } from '@/core/utilsI18n';
import type { UnitPlace } from '@/workflow/records';
import { useUnit } from '@/workflow/unit/useUnit';
import { factsOf, missingAtAll, missingByWay, nameOfWay } from '../completion';
import { ProjectCollateral } from '../ProjectCollateral';

/** There each way of security needs a collateral of its own. */
const IS_STRICT = (systemProfile.xm as string) === 'tessal';

/** The collateral of the project that the process is about. */
export default function ProjectCollateralUnit(place: UnitPlace) {
  const { context, isReadonly, guide, complete, reopen } = useUnit(place);
  const { projectUniqueId: id, isInproject } = (context.value ?? {}) as {
    projectUniqueId?: string;
    isInproject?: unknown;
  };
  const project = useLookUp(id, () =>
    strict.getDocumentByUniqueId({
      collectionName: 'project_basic_info',
      serviceName: 'contract',
      id: id ?? '',
    }),
  );
  // Failures come before the loading check, because a context that failed may have no value and
  // would otherwise show loading rows for good.
  for (const one of [context, project]) if (one.hasFailed) return <ReadFailure {...one} />;
  if (!context.value || project.isLoading) return <LoadingRows />;
  if (!id || !project.value) {
    return <Nothing>{trStr('请维护项目基本信息', 'Please enter the project first')}</Nothing>;
  }

  const finish = async () => {
    // Read afresh on each attempt, so collateral entered since the page was drawn counts.
    const facts = await factsOf(id);
    const missing = (IS_STRICT ? missingByWay : missingAtAll)(facts);
    if (!missing) {
      await complete();
      message.success(trStr('业务单元已完成', 'This step is complete'));
    } else if (missing === 'all') {
      message.info(trStr('未录入担保品信息', 'No collateral has been entered'));
      await reopen();
    } else {
      // Under the strict rule, ways ['2', '3'] with only a mortgage give ['3'], shown by the title
      // of its item or, if no item matches, as the bare code. This branch neither completes nor
      // reopens the step.
      const names = missing.map((way) => nameOfWay(way, facts.items));
      message.error(
        trStr(`缺少 ${names.join('、')} 对应的担保品信息`, `Collateral is missing for: ${names.join(', ')}`),
      );
    }
  };
  return (
    <ProjectCollateral
      project={{ projectUniqueId: id, projectCommitId: project.value.commitId }}
      isReadonly={isReadonly}
      isInproject={isInproject}
      guide={guide}
      onComplete={finish}
    />
  );
}
