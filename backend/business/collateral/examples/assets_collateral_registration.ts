/*
 * Records the registration of collateral1, tied to it by collateralUniqueId and dated after the
 * collateral's own record.
 */
import { day, written } from '@backend/story/records';

export const examples = [
  written(
    'registration1',
    {
      collateralUniqueId: 'collateral1',
      registeredOn: day(-412),
      registrationNo: '苏（2025）宁鼓不动产证明第0003917号',
      office: '南京市不动产登记中心',
    },
    { by: 'zhangwei', on: -412, schemaUniqueCode: 'collateralRegistration' },
  ),
];
