/*
 * Two released assets of one and the same person, which differ in address and mortgage state.
 */
import { released } from '@backend/story/records';

/**
 * Spread into both assets, so the owner's ids and name can't drift apart.
 */
const OWNER = { customerId: 'person2001', customerUniqueId: 'person2001', custName: '沈国华', _isValidate: true };
/**
 * The template code is the one for assets of persons, not of companies.
 */
const origin = { by: 'zhangwei', on: -500, schemaUniqueCode: 'personAssetsInfo' };

/** The office is mortgaged for deal 1, the flat is free. */
export const examples = [
  released(
    'asset2001',
    {
      ...OWNER,
      assetType: '1',
      officeAdd: '南京市鼓楼区汉中路185号12层',
      location: '南京',
      mortgageAndPledge: '已抵押',
    },
    origin,
  ),
  released(
    'asset2001b',
    { ...OWNER, assetType: '1', officeAdd: '南京市鼓楼区北京西路60号', location: '南京', mortgageAndPledge: '未抵押' },
    origin,
  ),
];
