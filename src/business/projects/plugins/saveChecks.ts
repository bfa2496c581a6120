/** What a project must be like before it is saved. */
import dayjs, { type DateLike } from '@/core/dayjs';
import { isEmptyValue } from '@/core/values';
import type { RuleSettings, Rules, RuleTitles } from '@/engine/rules/pluginContract';
import { refusing } from '@/engine/rules/refusing';
import { errorMessage, fieldName, named, ruleSays } from '@/forms/plugins/saveChecks';

const PROJECT_APPROVAL = 'projectApprovalFactor:projectApprovalFactor';

export const beforeSave: Rules['beforeSave'] = {
  /** During the approval of a project a date may not have passed. */
  dateCompare: refusing('warning', ({ data, params, props }, { taskGuide, businessDate }) => {
    const date = named(params, data);
    if (taskGuide().getProcDefId({ props }) !== PROJECT_APPROVAL || isEmptyValue(date)) return false;
    return dayjs(date as DateLike).isBefore(businessDate(), 'day') && ruleSays(params);
  }),
};

export const settings: RuleSettings = {
  beforeSave: {
    dateCompare: { 'params.fieldName': fieldName, 'params.errorMessage': errorMessage },
  },
};

export const titles: RuleTitles = {
  beforeSave: {
    dateCompare: ['审批中日期未过期', "Date hasn't passed during the approval"],
  },
};
