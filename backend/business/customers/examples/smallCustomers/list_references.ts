/** Who referred an introducer to the firm. */
import { written } from '@backend/story/records';

export const examples = [
  written(
    'reference1009',
    {
      custId: 'cust1009',
      referrer: '常宁',
      company: '上海拓研医疗设备股份有限公司',
      tel: '13700000701',
      relation: '合作伙伴',
    },
    { by: 'wutong', on: -28 },
  ),
];
