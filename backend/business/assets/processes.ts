/*
 * Defines the approval of a quarter's classes in two steps: the CA classifies, then the CRO gets
 * the same unit through shown, beside sums and changes, and adds an opinion.
 */
import { opinion, shown, unitOf } from '@backend/workflow/definition';
import { approvalOfSeveral, areFilledIn } from '@backend/workflow/several';
import { beginRecognition, CLASSIFIED } from './recognitions';

const PAGE = 'assets/RiskClassification';
const classes = unitOf(['riskClass', ['风险认定', 'Classification'], PAGE, undefined, areFilledIn(CLASSIFIED, PAGE)]);
const informed = [
  unitOf(['riskSummary', ['五级分类汇总', 'Sums by class'], 'assets/RecognitionSummary'], { required: false }),
  unitOf(['riskChanges', ['认定变动', 'Changes of class'], 'assets/RecognitionChanges'], { required: false }),
];

/**
 * The context keeps recognitionDate because beginRecognition sets it to the quarter's first day
 * and recognises a running process of that quarter by it.
 */
export const definitions = [
  approvalOfSeveral(CLASSIFIED, {
    key: 'assetsRecognitionProcess',
    name: ['资产风险认定流程', 'Classification of assets'],
    units: [classes, ...informed],
    steps: [
      [1, ['风险认定', 'Classification'], ['CA']],
      [2, ['风险总监审批', 'Approval by the CRO'], ['CRO'], { units: [shown(classes), ...informed, opinion()] }],
    ],
    keeps: { recognitionDate: null },
    onStart: beginRecognition,
  }),
];
