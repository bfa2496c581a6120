/*
 * Supplies the choices of assetRiskType, from the best class to the worst, for the class fields of
 * the asset templates.
 */
import { counted, typesOf } from '@backend/exampleData/params';

export const examples = [
  typesOf('资产管理')(
    'assetRiskType',
    '资产五级分类',
    counted([
      ['正常', 'Standard'],
      ['关注', 'Special mention'],
      ['次级', 'Substandard'],
      ['可疑', 'Doubtful'],
      ['损失', 'Loss'],
    ]),
  ),
];
