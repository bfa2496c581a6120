/** Review meetings: the meeting, its committee, what was said there and what was decided. */
import {
  apart,
  type FieldRow,
  form,
  innerList,
  list,
  officeTemplate,
  RESET,
  SAVE,
  SEARCH,
  template,
} from '@backend/exampleData/templates';

const contract = { serviceName: 'contract' };
/**
 * A copy of the settings above with a category added, so both name the same service.
 */
const lease = { ...contract, category: 'lease' };
const wide = { colspan: 12 };
const amount = { precision: 2, width: 150 };
/**
 * Narrows the choice of a host to one group. Only the form carries this; the column of hosts in
 * the list does not.
 */
const member = { condition: { groupId: 'org-committee' } };
/**
 * The record holds the host's user id, so the list needs a function that turns it into a name.
 */
const person = { width: 110, displayFun: 'getUserNameByUserId', ...apart };

/**
 * The spelling is part of the collection's name. The review process looks for its meetings under
 * the same string, so a change here alone would leave it searching another collection.
 */
const MEETINGS = 'meeting_manngement_info';
/**
 * Field name and titles are shared by form and list; each spreads them and then adds a widget of
 * its own.
 */
const HOST = ['applicationNumber', '主持人', 'Host'] as const;
const TIME = ['meetingTime', '会议时间', 'Time'] as const;
/**
 * Used whole by both form and list, so it carries a length limit for typing as well as a column
 * width.
 */
const AGENDA: FieldRow = ['agenda', '会议议题', 'Agenda', 'InputWidget', { width: 320, maxLength: 200, ...apart }];

/**
 * The meeting number is missing here because nobody types it: beforeCreate in the template below
 * fills it in.
 */
const MEETING: FieldRow[] = [
  [...HOST, 'RbacUserSelectWidget', { must: true, defaultValue: 'currentUser', ...member }],
  [...TIME, 'DateWidget', { must: true, datePickerProps: { format: 'YYYY-MM-DD HH:mm' } }],
  AGENDA,
];
/**
 * The time is plain text here and a date picker in the form. Its value is a day and an hour in one
 * string, as in the example meetings, which end in 14:00.
 */
const MEETING_COLUMNS: FieldRow[] = [
  ['meetingNo', '会议编号', 'Meeting no.', 'InputWidget', { width: 120 }],
  [...TIME, 'InputWidget', { width: 160, ...apart }],
  [...HOST, 'RbacUserSelectWidget', person],
  AGENDA,
];

/** What waits for a meeting. */
const WAITING: FieldRow[] = [
  ['projectName', '项目名称', 'Project', 'InputWidget', { fieldLocation: 'projectName', width: 240, ...apart }],
  ['custName', '客户名称', 'Customer', 'InputWidget', { fieldLocation: 'custName', width: 220, ...apart }],
  ['amount', '金额', 'Amount', 'InputNumberWidget', { fieldLocation: 'amount', ...amount, ...apart }],
  ['flowName', '流程名称', 'Process', 'InputWidget', { fieldLocation: 'flowName', width: 200, ...apart }],
  ['judgeNames', '评审会委员', 'Committee', 'InputWidget', { fieldLocation: 'judgeNames', width: 200, ...apart }],
];

/** Their words stand beside them in the workspace. */
const OPINIONS: FieldRow[] = [
  ['operName', '评审人', 'Given by', 'InputWidget', { fieldLocation: 'operName', width: 160, ...apart }],
  [
    'agreeName',
    '是否同意',
    'Agreed',
    'InputWidget',
    { fieldLocation: 'agreeName', width: 140, isState: { 同意: 'good', 不同意: 'bad' }, ...apart },
  ],
];

/**
 * Shared by the three summary templates. Host and time are only displayed. The conclusion is
 * stored as the Chinese word itself, so renaming one of the three leaves older records with a
 * value the list no longer offers.
 */
const CONCLUSION: FieldRow[] = [
  ['meetingHost', '会议主持人', 'Host of the meeting', 'DisplayWidget', { type: 'user' }],
  ['meetingStartDate', '会议时间', 'Time', 'DisplayWidget'],
  ['conclusion', '评审结论', 'Conclusion', 'SelectWidget', { must: true }, { enum: ['同意', '有条件同意', '不同意'] }],
  ['summary', '意见汇总', 'Summary', 'TextAreaWidget', { must: true, maxLength: 2000, ...wide }],
];

/**
 * The attached files are looked up by process instance and project number together. The expression
 * reads projectNo from the root form, so that field has to stay in the form even though it is only
 * displayed. The attendees are several user ids, hence the array type.
 */
const MINUTES: FieldRow[] = [
  ['projectNo', '项目编号', 'Project no.', 'DisplayWidget'],
  ['minutesDate', '会议日期', 'Date', 'DateWidget', { must: true }],
  ['attendees', '参会人员', 'Present', 'RbacMultiUserSelectWidget', {}, { type: 'array' }],
  ['resolution', '会议决议', 'Resolution', 'TextAreaWidget', { must: true, maxLength: 2000, ...wide }],
  [
    'fileShowList',
    '会议纪要附件',
    'Files of the minutes',
    'ShowFileListWidget',
    {
      catalogId: 'catalog-minutes',
      identification:
        '$:({ flowID: context.props.taskGuideData.processInstId, projectNo: context.props.rootFormData.projectNo })',
      ...wide,
    },
  ],
];

/**
 * Serves as the columns of the list and as the head of the form, where the projects are added
 * behind it.
 */
const CONFERENCE: FieldRow[] = [
  ['conferenceName', '会议名称', 'Conference', 'InputWidget', { must: true, width: 240, maxLength: 80 }],
  ['conferenceDate', '会议日期', 'Date', 'DateWidget', { must: true, width: 120 }],
  ['conferencePlace', '会议地点', 'Place', 'InputWidget', { width: 160, maxLength: 80 }],
];
/**
 * Rows nested in the conference form. They are typed as text and none of them holds a project's
 * id, so a project renamed later keeps its old name here.
 */
const PROJECTS_OF_CONFERENCE = innerList('itemList', '上会项目', 'Projects', [
  ['projectName', '项目名称', 'Project', 'InputWidget', { must: true, width: 200, ...apart }],
  ['projectStage', '项目阶段', 'Stage', 'InputWidget', { width: 110, ...apart }],
  ['custName', '客户名称', 'Customer', 'InputWidget', { width: 220, ...apart }],
  ['chiefDept', '主办部门', 'Department', 'InputWidget', { width: 120, ...apart }],
  ['primaryMG', '主办经理', 'Manager', 'InputWidget', { width: 110, ...apart }],
  ['jury', '评委', 'Committee', 'InputWidget', { width: 160, ...apart }],
]);

/**
 * Names in braces are places to fill. Project, customer and amount are fields of the project form
 * named in the template; judge, agreement, opinion and givenOn are not, so whoever makes the sheet
 * has to supply them.
 */
const SHEET = `
# 评审会意见表
| 项目 | {projectName} |
| 客户 | {custName} |
| 金额 | {amount} |
| 评审人 | {judge} |
| 是否同意 | {agreement} |
| 评审意见 | {opinion} |
| 评审时间 | {givenOn} |

说明：
`;

/**
 * These fields have the same names as in the project forms, because the list reads project records
 * and not those of a review.
 */
const APPROVED: FieldRow[] = [
  ['projectNo', '项目编号', 'Project no.', 'InputWidget', { width: 120 }],
  ['projectName', '项目名称', 'Project', 'InputWidget', { width: 240, ...apart }],
  ['custName', '客户名称', 'Customer', 'InputWidget', { width: 220, ...apart }],
  ['amount', '融资金额', 'Financed', 'InputNumberWidget', { ...amount, ...apart }],
];

/**
 * What stands between {#summaries} and {/summaries} repeats for each entry of the list of that
 * name, and the names inside are fields of that entry. For project1 the example summary gives its
 * date with 14:00, then 有条件同意, a colon and the summary text. The list names must equal the keys
 * under lists in the template below.
 */
const RESOLUTION = `
# 评审决议
| 项目 | {projectName} |
| 客户 | {custName} |
| 金额 | {amount} |
## 评审意见汇总
{#summaries}{meetingStartDate} {conclusion}：{summary}{/summaries}
## 会议决议
{#resolutions}{minutesDate} {resolution}{/resolutions}
>> {lessor.name}
`;

/**
 * Form and list of the meetings read one collection under two codes. The opinions have no search,
 * buttons or pages, as their command already narrows them to the process of the open task. The
 * three summaries differ only in code and title, and each belongs to one process:
 * judgesOpinionSummary to projectApproval, commentSum to projectApprovalProcess, ProAdjOpinionSum
 * to the adjustment. For the resolution, by picks the summaries and minutes whose projectUniqueId
 * equals the id of the project.
 */
export const examples = [
  template(
    'meetingManagement',
    ['评审会议', 'Review meetings'],
    MEETINGS,
    {
      ...form(MEETING, []),
      beforeCreate: [
        {
          function: 'generateCustomerNo',
          params: {
            fieldName: 'meetingNo',
            prefix: 'HY',
            url: '/api/param/serialNumber?moduleCode=reviewMeeting&pattern=0000',
          },
        },
      ],
    },
    contract,
  ),
  template(
    'meetingManagementQuery',
    ['评审会议', 'Review meetings'],
    MEETINGS,
    list(MEETING_COLUMNS, { search: ['meetingNo'], searchButtons: [SEARCH, RESET] }),
    contract,
  ),
  template(
    'meetingProcessQuery',
    ['待上会流程', 'Waiting for a meeting'],
    'flow_business_record',
    list(WAITING, { search: ['projectName', 'custName'], searchButtons: [SEARCH, RESET] }),
    contract,
  ),
  template(
    'judgesOpinionQuery',
    ['评审意见', 'Review opinions'],
    'flow_business_record',
    list(OPINIONS, {
      search: [],
      searchButtons: [],
      command: JSON.stringify({ of: '$$:props.taskGuideData.processInstId' }),
      hidePagination: true,
    }),
    contract,
  ),
  ...(
    [
      ['judgesOpinionSummary', ['立项评审意见汇总', 'Summary of the project review']],
      ['commentSum', ['评审意见汇总', 'Summary of opinions']],
      ['ProAdjOpinionSum', ['调整评审意见汇总', 'Summary of the amendment review']],
    ] as const
  ).map(([code, title]) => template(code, title, 'project_review_summary', form(CONCLUSION), lease)),
  template('meetingMinutes', ['会议纪要', 'Minutes'], 'meeting_minutes_info', form(MINUTES), lease),
  template(
    'conferenceManagement',
    ['会议', 'Conference'],
    'conference_management_info',
    form([...CONFERENCE, PROJECTS_OF_CONFERENCE], [SAVE]),
    contract,
  ),
  template(
    'conferenceManagementQuery',
    ['会议管理', 'Conferences'],
    'conference_management_info',
    list(CONFERENCE, { search: ['conferenceName', 'conferenceDate'], searchButtons: [SEARCH, RESET] }),
    contract,
  ),
  template(
    'reviewPapersQuery',
    ['评审文件', 'Review papers'],
    'project_basic_info_res',
    list(APPROVED, {
      search: ['projectNo', 'projectName', 'custName'],
      searchButtons: [
        { btnName: '生成文件', enName: 'Make the files', type: 'primary', onClick: 'generateResolutions' },
        SEARCH,
        RESET,
      ],
    }),
    lease,
  ),
  officeTemplate('reviewResolution', ['评审决议', 'Resolution of the review'], RESOLUTION, {
    form: 'LeasingProjectBasic',
    lists: {
      summaries: { form: 'judgesOpinionSummary', by: { projectUniqueId: 'id' }, orderBy: 'createdTime' },
      resolutions: { form: 'meetingMinutes', by: { projectUniqueId: 'id' }, orderBy: 'createdTime' },
    },
  }),
  officeTemplate('reviewOpinionSheet', ['评审会意见表', 'Opinion sheet'], SHEET, { form: 'LeasingProjectBasic' }),
];
