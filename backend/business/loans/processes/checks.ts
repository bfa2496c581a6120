/** Looking after customers once the money is out. */
import { beginChecks, CHECKS } from '@backend/business/collection/checks';
import { text } from '@backend/server/texts';
import {
  abort,
  approve,
  opinion,
  type ProcessDefinition,
  sendBack,
  shown,
  submit,
  unitOf,
  veto,
} from '@backend/workflow/definition';
import { areFilledIn, saidIn, settleSeveral } from '@backend/workflow/several';

/**
 * The second station spreads these attributes and adds "right" to them. It has to spread them,
 * since an object given there replaces this one as a whole.
 */
const report = unitOf(['visitReport', ['检查报告', 'Visit report'], 'files/Document'], {
  attributes: { templateSign: 'visitReport', document: 'custId' },
});
/**
 * Required of the visitor unless unitOf says otherwise; the reviewer's copy turns that off
 * explicitly.
 */
const pictures = unitOf(['visitPictures', ['现场照片', 'Pictures'], 'files/Attachments'], {
  attributes: { allowType: 'pdf,jpg,png' },
});

/**
 * Both stations use this unit unchanged, and neither has to fill it in.
 */
const projects = unitOf(['projects', ['项目资料', 'Project documents'], 'contracts/AfterRentProjects'], {
  required: false,
});

/**
 * Makes one unit for each kind of check: 'lease' gives the id "checks-lease". The page is passed
 * twice, once to be displayed and once so that areFilledIn looks at the records for that same
 * page.
 */
const checksOf = (kind: string, page: string) =>
  unitOf([`checks-${kind}`, ['检查信息', 'What was found'], page, undefined, areFilledIn(CHECKS, page)], {
    // Compares with the context's checkKind, so at most one of the two units below appears. A kind
    // other than 'lease' or 'factoring' would show neither.
    when: ({ checkKind }) => checkKind === kind,
  });
const checks = [checksOf('lease', 'collection/LeasingChecks'), checksOf('factoring', 'collection/FactoringChecks')];

/**
 * Written out as a plain definition, without the approval helper, so stations, operations and
 * rights are spelled out here. Starting, resting and settling work on the same CHECKS collection
 * and have to be changed together.
 */
export const definitions: ProcessDefinition[] = [
  {
    key: 'afterRentCheckProcess',
    name: text(['贷后检查流程', 'Check after funding']),
    keeps: { procInstId: null, custIdList: null, custId: null, checkYear: null, checkQuarter: null, checkKind: null },
    onStart: beginChecks,
    restsOn: saidIn(CHECKS),
    stations: [
      {
        act: 1,
        name: text(['现场检查', 'Visit']),
        usersFrom: 'creator.id',
        roles: ['Collector'],
        units: [report, pictures, ...checks, projects],
        operations: [submit(), abort()],
      },
      {
        act: 3,
        name: text(['部门负责人复核', 'Review by the head of division']),
        roles: ['SalesHead'],
        units: [
          { ...report, required: false, attributes: { ...report.attributes, right: 'true' } },
          { ...pictures, required: false },
          ...checks.map((one) => shown(one)),
          projects,
          opinion(),
        ],
        operations: [approve(), sendBack(), veto()],
      },
    ],
    // Its report and pictures are files, which stay as they are.
    onEnd: (end) => settleSeveral(CHECKS, end),
  },
];
