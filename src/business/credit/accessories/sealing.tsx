import { SigningActions } from '@/business/contracts';
import { taskGuide } from '@/core/taskGuide';
import { trStr } from '@/core/utilsI18n';
import type { ListColumn } from '@/lists/contract';
import type { UnitPlace } from '@/workflow/records';
import type { AccessoryContract } from './contracts';

/** Under which the sealed copies of these contracts are filed. */
const SEALED = 'SealContract';

/** Each contract is sealed on paper or signed electronically, and its sealed copy filed. */
export const sealColumn = (place: UnitPlace): ListColumn => ({
  key: 'sealedContract',
  title: trStr('签署', 'Signing'),
  width: 136,
  sorter: false,
  render(_, row) {
    const {
      contractType = '',
      accessoryCode,
      isFormContract,
      custId,
    } = (row.content?.formData ?? {}) as AccessoryContract;
    const id = String(row.id);
    const page = { props: place };
    return (
      <SigningActions
        contract={{
          contractId: id,
          listId: id,
          contractType,
          contractCode: accessoryCode,
          isFormContract,
          customer: custId,
        }}
        flowId={taskGuide().getProcInstId(page)}
        mark={SEALED}
        fileId={id}
        isReadonly={taskGuide().isTaskGuideReadOnlyPage(page)}
      />
    );
  },
});
