/** What a review meeting leaves behind. */
import { type FieldRow, form, template } from '../../exampleTemplates';
import type { Title } from '../../exampleTexts';

/**
 * Spread after must in each text area, so both forms take at most 1000 characters there.
 */
const wide = { colspan: 12, maxLength: 1000 };
const lease = { serviceName: 'contract', category: 'lease' };

const SUMMARY: FieldRow[] = [
  ['conclusion', '评审结论', 'Conclusion', 'InputWidget', { must: true }],
  ['summary', '意见汇总', 'Summary', 'TextAreaWidget', { must: true, ...wide }],
];
const MINUTES: FieldRow[] = [
  ['projectNo', '项目编号', 'Project no.', 'InputWidget', { disabled: true }],
  ['minutes', '会议纪要', 'Minutes', 'TextAreaWidget', { must: true, ...wide }],
];
/**
 * The opinions of three kinds of review, each with a code and a title of its own.
 */
const SUMMARIES: [code: string, title: Title][] = [
  ['judgesOpinionSummary', ['立项评审意见汇总', 'Summary of the review opinions']],
  ['commentSum', ['评审意见汇总', 'Summary of the opinions']],
  ['ProAdjOpinionSum', ['调整评审意见汇总', 'Summary of the opinions on an adjustment']],
];

/**
 * The summaries share one form and one collection, so only the code and the title tell them apart,
 * and a change to SUMMARY reaches all three. The minutes go to a collection of their own.
 */
export const examples = [
  ...SUMMARIES.map(([code, title]) => template(code, title, 'project_review_summary', form(SUMMARY), lease)),
  template('meetingMinutes', ['会议纪要', 'Minutes'], 'meeting_minutes_info', form(MINUTES), lease),
];
