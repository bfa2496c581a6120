/** Looking after customers once the money is out. */
import { text } from '@backend/server/texts';
import {
  abort,
  approve,
  opinion,
  type ProcessDefinition,
  sendBack,
  submit,
  unitOf,
  veto,
} from '@backend/workflow/definition';

const report = unitOf(['visitReport', ['检查报告', 'Visit report'], 'files/Document'], {
  attributes: { templateSign: 'visitReport', document: 'custId' },
});
const pictures = unitOf(['visitPictures', ['现场照片', 'Pictures'], 'files/Attachments'], {
  attributes: { allowType: 'pdf,jpg,png' },
});

const projects = unitOf(['projects', ['项目资料', 'Project documents'], 'contracts/AfterRentProjects'], {
  required: false,
});

export const definitions: ProcessDefinition[] = [
  {
    key: 'afterRentCheckProcess',
    name: text(['贷后检查流程', 'Check after funding']),
    stations: [
      {
        act: 1,
        name: text(['现场检查', 'Visit']),
        usersFrom: 'creator.id',
        roles: ['Collector'],
        units: [report, pictures, projects],
        operations: [submit(), abort()],
      },
      {
        act: 3,
        name: text(['部门负责人复核', 'Review by the head of division']),
        roles: ['SalesHead'],
        units: [
          { ...report, required: false, attributes: { ...report.attributes, right: 'true' } },
          { ...pictures, required: false },
          projects,
          opinion(),
        ],
        operations: [approve(), sendBack(), veto()],
      },
    ],
    // Its report and pictures are files, which stay as they are.
    onEnd: () => {},
  },
];
