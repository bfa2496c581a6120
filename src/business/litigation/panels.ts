/**
 * What may be deleted in a case, panel by panel. A case advances from the law firm over the filing and the hearing to the
 * judgment and its enforcement: nothing is deleted while there is something of the stage behind it. What follows from a
 * deletion, the server does together with that.
 */
import { mapValues } from 'lodash-es';
import { strict } from '@/core/documents';
import { storedQuery } from '@/engine/rules/otherDocuments';
import type { ListHandle, ListRow, QueryListHandle } from '@/lists/contract';
import { type GuardedAction, guarded, type Said } from '@/lists/guardedActions';
import { DISPOSALS, FILINGS, HEARINGS, JUDGMENTS, NO } from './records';

type Panel = Pick<GuardedAction<ListRow>, 'none' | 'refuses'> & {
  code: string;
  /** What else keeps the ticked rows there. */
  gate?: (caseId: string, rows: readonly ListRow[]) => Promise<Said | undefined>;
};

interface Place {
  collectionName: string;
  serviceName: string;
}

/** Whatever is ticked: the case holds something of the next stage. */
const unless =
  (next: Place, chinese: string, english: string): Panel['gate'] =>
  async (litigationUniqueId) => {
    const further = await strict.getDocuments({ ...next, condition: { litigationUniqueId } });
    return further.length ? [chinese, english] : undefined;
  };

const fee = ({ content }: ListRow) => content?.formData ?? {};

/** The panels of a case, by the codes of their templates. */
export const PANEL = {
  agency: 'litigationManagementAgency',
  preservation: 'litigationManagementGuard',
  filing: 'litigationManagementRegisterCase',
  hearing: 'litigationManagementHear',
  judgment: 'litigationManagementJudgment',
  enforcement: 'litigationManagementEnforce',
  disposal: 'litigationManagementDebtAsset',
  compromise: 'litigationManagementCompromise',
  bankruptcy: 'litigationManagementBankruptcy',
  fee: 'litigationManagementFee',
  receivables: 'litigationReceivableSituation',
} as const;

/** By the names that their delete buttons call. */
const PANELS: Readonly<Record<string, Panel>> = {
  onRemoveAgency: {
    code: PANEL.agency,
    none: ['请先勾选代理信息', 'Please tick a law firm first'],
    gate: unless(FILINGS, '选中的代理信息不能删除', 'This law firm can’t be deleted: the case was filed'),
  },
  onRemoveGuard: { code: PANEL.preservation, none: ['请先勾选保全信息', 'Please tick what is preserved first'] },
  onRemoveRegisterCase: {
    code: PANEL.filing,
    none: ['请先勾选立案信息', 'Please tick a filing first'],
    gate: unless(HEARINGS, '选中的立案信息不能删除', 'This filing can’t be deleted: the case has a hearing'),
  },
  onRemoveHear: {
    code: PANEL.hearing,
    none: ['请先勾选开庭审理信息', 'Please tick a hearing first'],
    gate: unless(JUDGMENTS, '选中的开庭审理信息不能删除', 'This hearing can’t be deleted: the case has a judgment'),
  },
  onRemoveJudgment: { code: PANEL.judgment, none: ['请先勾选判决信息', 'Please tick a judgment first'] },
  onRemoveEnforce: {
    code: PANEL.enforcement,
    none: ['请先勾选强制执行信息', 'Please tick an enforcement first'],
    gate: unless(DISPOSALS, '选中的强制执行信息不能删除', 'This enforcement can’t be deleted: assets were disposed of'),
  },
  onRemoveDebtAsset: {
    code: PANEL.disposal,
    none: ['请先勾选债务人资产处置信息', 'Please tick a disposal first'],
    async gate(uniqueId, [first]) {
      const newest = await strict.getDocumentBySqlCode<{ uniqueId?: string }>(
        storedQuery(DISPOSALS, 'LitigationManagementBasicInfo-debtAsset', { uniqueId }),
      );
      return newest?.uniqueId === first?.uniqueId ? undefined : ['请选择最新一条数据', 'Please choose the newest one'];
    },
  },
  onRemoveFee: {
    code: PANEL.fee,
    none: ['请先勾选法律费用', 'Please tick a fee first'],
    refuses: [
      [
        (row) => fee(row).isRemove === NO,
        [
          '诉讼、强制执行生成法律费用,不能删除',
          'This fee follows from the lawsuit or its enforcement: it can’t be deleted',
        ],
      ],
      [
        (row) => fee(row).planCollectDate,
        ['法律费用已在流程中,不能删除', 'This fee is being paid or was paid: it can’t be deleted'],
      ],
    ],
  },
  onRemoveBank: { code: PANEL.bankruptcy, none: ['请先勾选破产信息', 'Please tick a bankruptcy first'] },
  onRemoveCompromise: { code: PANEL.compromise, none: ['请先勾选和解信息', 'Please tick a settlement first'] },
};

/** What the delete buttons call. The list of the panel, known by its code, asks and deletes. */
export const removalsIn = (caseId: string, listOf: (code: string) => ListHandle | undefined) =>
  mapValues(PANELS, ({ code, gate, ...panel }) => () => {
    const list = listOf(code);
    return list && remove({ ...panel, gate: async (rows) => gate?.(caseId, rows) }, list);
  });

const remove = (panel: Pick<GuardedAction, 'none' | 'refuses' | 'gate'>, list: ListHandle): Promise<boolean> =>
  guarded({
    ...panel,
    call: async () => {
      list.onRemove();
      return false;
    },
    done: ['删除成功', 'Deleted'],
    leavesRows: true,
  })(list as QueryListHandle);
