/*
 * Supplies the three state codes of a project that its list shows as labels.
 */
import { typesOf } from '@backend/exampleData/params';

export const examples = [
  typesOf('项目管理')('projectStanding', '项目状态', [
    ['released', '已发布', 'Released'],
    ['deciding', '审批中', 'Being decided'],
    ['open', '未发布', 'Not released'],
  ]),
];
