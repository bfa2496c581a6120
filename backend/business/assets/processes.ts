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
import { beginRecognition, CLASSIFIED } from './recognitions';

const PAGE = 'assets/RiskClassification';
const classes = unitOf(['riskClass', ['风险认定', 'Classification'], PAGE, undefined, areFilledIn(CLASSIFIED, PAGE)]);
const informed = [
  unitOf(['riskSummary', ['五级分类汇总', 'Sums by class'], 'assets/RecognitionSummary'], { required: false }),
  unitOf(['riskChanges', ['认定变动', 'Changes of class'], 'assets/RecognitionChanges'], { required: false }),
];

export const definitions: ProcessDefinition[] = [
  {
    key: 'assetsRecognitionProcess',
    name: text(['资产风险认定流程', 'Classification of assets']),
    keeps: { procInstId: null, recognitionDate: null },
    stations: [
      {
        act: 1,
        name: text(['风险认定', 'Classification']),
        usersFrom: 'creator.id',
        roles: ['CA'],
        units: [classes, ...informed],
        operations: [submit(), abort()],
      },
      {
        act: 2,
        name: text(['风险总监审批', 'Approval by the CRO']),
        roles: ['CRO'],
        units: [shown(classes), ...informed, opinion()],
        operations: [approve(), sendBack(), veto()],
      },
    ],
    onStart: beginRecognition,
    restsOn: saidIn(CLASSIFIED),
    onEnd: (end) => settleSeveral(CLASSIFIED, end),
  },
];
