/*
 * Sets up the start of a drawdown from a chosen limit. The kind of business is asked for only if
 * the limit serves more than one.
 */
import { startOf } from '@backend/workflow/startPages';

export const examples = [
  startOf('drawdown', {
    queryCode: 'DrawDownCreateOP',
    serviceName: 'contract',
    emptyMsg: '请先选择一条额度信息！',
    modalConfig: {
      schemaCode: 'selectBussType',
      modalProps: { title: '流程发起' },
      when: 'records[0].businessType.length > 1',
    },
    contextMap: { LimitUniqueId: 'LimitUniqueId', businessType: 'modalFormData.businessType' },
  }),
];
