import { ReloadOutlined } from '@ant-design/icons';
import { Flex, Tooltip } from 'antd';
import type { RefObject } from 'react';
import { BusyButton } from '@/components/BusyButton';
import { ask } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';
import { taskGuide } from '../guide';
import type { UnitPlace } from '../records';

interface Props {
  place: UnitPlace;
  form: RefObject<FormPageHandle | null>;
  /** Units, by their `applicationDefinitionId`, that were complete for the former values only. */
  outdated: readonly string[];
  onFetch: () => void;
}

/**
 * Stands above a form that begins with what is known elsewhere, and asks for it anew. The process remembers the wish until
 * the form is saved with the fresh values.
 */
export function FetchAgain({ place, form, outdated, onFetch }: Props) {
  const page = { props: place };
  const fetchAgain = async () => {
    const isAgreed = await ask({
      title: trStr(
        '重新取值会丢失部分维护数据，是否重新取值？',
        'Some of what was filled in will be replaced. Fetch anew?',
      ),
    });
    // What was just typed is no part of that.
    if (!isAgreed || (form.current?.isUnsaved && !(await form.current.saveButNotValidHandler()))) return;
    await taskGuide.setProcInstContext(page, { doUpdateFormData: true });
    onFetch();
    const units = place.taskGuideData.businessUnitEntitys.filter(({ applicationDefinitionId }) =>
      outdated.includes(applicationDefinitionId),
    );
    await Promise.all(
      units.map(({ contextId }) => taskGuide.startBusinessUnit(page, { taskGuideContextId: contextId })),
    );
  };
  const title = trStr('重新取值', 'Fetch the values anew');
  return (
    <Flex justify="end">
      <Tooltip title={title}>
        <BusyButton type="text" icon={<ReloadOutlined />} aria-label={title} onClick={fetchAgain} />
      </Tooltip>
    </Flex>
  );
}
