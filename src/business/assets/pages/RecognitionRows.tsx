import { Button } from 'antd';
import { type ComponentProps, useEffect, useRef } from 'react';
import { tellFailure } from '@/core/request';
import { dispatch } from '@/core/store';
import { carryOut } from '@/forms/carryOut';
import { openForm } from '@/forms/openForm';
import type { ListColumn, ListRow, QueryListHandle } from '@/lists/contract';
import { guarded } from '@/lists/guardedActions';
import { QueryList } from '@/lists/QueryList';
import { classifyAll, RESULT_FORM } from '../classifying';
import '../models/assetsRecognitionInfo';
import type { Classified } from '../records';

interface Props extends Pick<ComponentProps<typeof QueryList>, 'hideSelection'> {
  /** The process whose assets are shown. */
  procInstId: string;
  /** Only those of which something else is said than the last time. */
  isChangedOnly?: boolean;
  showSaveButton?: boolean;
}

const show = (id: string | undefined) =>
  id && openForm({ code: 'assetsRecognition', id, title: ['风险认定', 'Classification'], readonly: true });

/** What is said now of each asset, beside what was said the last time. */
export function RecognitionRows({ procInstId, isChangedOnly, showSaveButton, ...props }: Props) {
  const list = useRef<QueryListHandle>(null);
  useEffect(() => {
    dispatch({ type: 'assetsRecognitionInfo/getCurrDateEff' }).catch(tellFailure);
  }, []);
  return (
    <QueryList
      ref={list}
      queryCode="AssetsRecongnition"
      refData={{ procInstId, isChangedOnly, showSaveButton }}
      noAddButton
      noRemoveButton
      hideOperationColumn
      wrapColumns={withDetails}
      offered={{ classify: () => list.current && classify(list.current) }}
      {...props}
    />
  );
}

/** Both results lead to the record in which they were said, and read the same. */
function withDetails(columns: ListColumn[]): ListColumn[] {
  const draw = columns.find(({ key }) => key === 'lastRiskType')?.render;
  const link = (column: ListColumn, result: keyof Classified, record: 'uniqueIdLast' | 'uniqueIdCur'): ListColumn => ({
    ...column,
    render: (value, row: ListRow, index) => (
      <Button type="link" size="small" onClick={() => show(row[record] as string | undefined)}>
        {row[result] ? (draw ? draw(value, row, index) : String(value)) : ''}
      </Button>
    ),
  });
  return columns.map((column) => {
    if (column.key === 'lastRiskType') return link(column, 'lastRiskType', 'uniqueIdLast');
    return column.key === 'riskResultCur' ? link(column, 'riskResultCur', 'uniqueIdCur') : column;
  });
}

/** One answer for all that are ticked. */
const classify = guarded<Classified>({
  none: ['请先勾选资产', 'Please tick the assets first'],
  call: (rows) =>
    carryOut({ code: RESULT_FORM, title: ['风险认定', 'Classification'] }, (typed) => classifyAll(rows, typed)),
  done: ['认定成功', 'Classified'],
});
