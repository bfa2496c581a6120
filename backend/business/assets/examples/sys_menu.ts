/*
 * Adds an entry that starts a classification and two that open the lists of classes and
 * impairments. The start path ends in the process key, so both must change together.
 */
import { menu } from '@backend/exampleData/menus';

export const examples = [
  ...menu('menu-start', [
    [
      'menu-start-recognition',
      ['资产风险认定', 'Classification of assets'],
      '',
      '/taskguide/start/assetsRecognitionProcess',
      ['CA'],
    ],
  ]),
  ...menu('menu-assets', [
    [
      'menu-recognition',
      ['资产风险分类', 'Risk of assets'],
      '',
      '/Assets/Recognition',
      ['CA', 'CRO', 'CFO', 'Finance'],
    ],
    ['menu-impairment', ['资产减值', 'Impairment of assets'], '', '/Assets/Impairment', ['Finance', 'CFO', 'CRO']],
  ]),
];
