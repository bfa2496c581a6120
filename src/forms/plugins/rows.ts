/** Changes the rows of a query before a list shows them. */
import { orderBy } from 'lodash-es';
import type { Rules } from '../pluginContract';

/** Which of these dates comes next tells the stage of a case. */
const STAGES = ['fileDate', 'openDate', 'getJudgmentDate', 'applyExecuteDate', 'DateOfEnforcementFiling'] as const;

export const afterQuery: Rules['afterQuery'] = {
  sortResponse({ response, afterQuery }) {
    return Array.isArray(response) ? orderBy(response, [afterQuery.params].flat() as string[]) : response;
  },

  logQueryResult({ component, response, afterQuery }) {
    console.log('列表组件', component);
    console.log('查询到的数据', response);
    console.log('模板中afterQuery配置', afterQuery);
    return response;
  },

  legalTrackStage({ response }) {
    for (const row of response) {
      const at = STAGES.slice(0, -1).findIndex((stage, place) => row[stage] && !row[STAGES[place + 1] ?? '']);
      row.legalTrack = `0${at < 0 ? STAGES.length : at + 1}`;
    }
    return response;
  },
};
