import dayjs from 'dayjs';
import { businessDate } from '@/core/clock';
import type { UnitChecks } from '@/workflow/checks';
import { taskGuide } from '@/workflow/guide';

/** The process keeps the day on which its application was submitted first. */
export const firstSubmitChecks: UnitChecks = {
  async beforeOperation({ operation, work, context }) {
    if (operation.applicationDefinitionEntity.id !== 'submit' || (await context()).saleFirstCommit) return undefined;
    const saleFirstCommit = dayjs(businessDate()).format('MM-DD-YYYY');
    // The step has ended by then, and with it the engine's copy: no transition reads the day.
    return { follow: () => taskGuide._setProcInstRelation({ props: { taskGuideData: work } }, { saleFirstCommit }) };
  },
};
