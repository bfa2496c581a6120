/*
 * Checks which mixes of seals and signature types are let through, how counterparties are filled
 * in from customer records, and which missing value a request for signatures tells first. The
 * tables write parties in a short text form and compare the boolean that a rule returns; the first
 * one also counts the warnings. The tests share one mocked `warning`, so its calls are cleared
 * before each of them.
 */
import type { Stored } from '@backend/server/contract';
import { beforeEach, expect, test, vi } from 'vitest';
import { installNotices, type Notices } from '@/core/notices';
import { startServer } from '@/testing';
import { judgeEmpty, type SigningRequest } from './electronic';
import {
  checkFactorSealMethod,
  checkMasterSignatureType,
  fillSealPartyLicenses,
  judgeSignatureType,
  type SealParty,
  showSealPersonName,
} from './sealRules';

const server = startServer();
const warning = vi.fn();
// Only `warning` is supplied, hence the cast: the seal rules tell the user nothing by other kinds
// of message.
installNotices({ message: { warning } } as unknown as Notices);
beforeEach(() => void warning.mockClear());

/** "B1 Z0": the firm seals electronically, the debtor on paper. */
const parties = (text: string): SealParty[] =>
  text
    .split(' ')
    .filter(Boolean)
    .map(([party, signatureMethod]) => ({
      custType: { B: 'BLGS', Z: 'ZWR', Q: 'ZQR' }[party as 'B'],
      signatureMethod,
    }));
/**
 * "BS SS" becomes two seals to place, and each of them has to fit.
 */
const electronicSignatureList = (types: string) => types.split(' ').map((signatureType) => ({ signatureType }));

// The parties that seal electronically are counted, and the count picks the types, but only if the
// firm is one of them. "Z1 Q1" therefore takes even TSCCS, while "B1 Z1 Q0" counts two, where BS
// fits and OS doesn't.
test.each([
  ['', 'TSCCS', true],
  ['Z1 Q1', 'TSCCS', true],
  ['B1', 'OS', true],
  ['B1', 'BS', false],
  ['B1 Z1', 'BS SS', true],
  ['B1 Z1 Q0', 'BS OS', false],
  ['B1 Z1 Q1', 'TSCSS', true],
])('seals %j take the types %j: %s', (seals, types, fits) => {
  const given = { signatureList: parties(seals), electronicSignatureList: electronicSignatureList(types) };
  expect(judgeSignatureType(given)).toBe(fits);
  expect(warning).toHaveBeenCalledTimes(fits ? 0 : 1);
});

// "Z1" passes because without an entry for the firm its method is undefined, which isn't paper.
test.each([
  ['B0 Z1', false],
  ['B0 Z0', true],
  ['Z1', true],
  // The firm's last word counts.
  ['B0 B1 Z1', true],
])('of %j nobody seals electronically beside the firm’s paper: %s', (seals, fits) => {
  expect(checkFactorSealMethod(parties(seals))).toBe(fits);
});

// Methods "1 1" demand BS and "1 0" demand OS. "0 0" demands nothing, so SS falls only in the
// business "1", and TSCCS falls because types for three parties never fit a master agreement.
test.each([
  ['0', '0', 'SS', '0', true],
  ['0', '0', 'SS', '1', false],
  ['1', '1', 'SS', '0', false],
  ['1', '0', 'OS', '1', true],
  ['0', '0', 'TSCCS', undefined, false],
])(
  'a master agreement with seals %s and %s takes %s in the business %s: %s',
  (own, other, signatureType, kind, fits) => {
    const seals = { factorSignatureMethod: own, conterpartiesSignatureMethod: other, signatureType };
    expect(checkMasterSignatureType(seals, kind)).toBe(fits);
  },
);

// All three parties carry the same number, so only their type and the business kind "0" decide who
// is filled in: the debtor is, the firm and the creditor keep what they had.
test('counterparties are filled in from their records, and who has no credit code is told', async () => {
  const debtor = server.backend.store.find('customer_basic_info_res', 'cust1003') as Stored;
  const { custId, custName, licenseNum } = debtor.content.formData as Record<string, string>;
  const list: SealParty[] = [
    { custType: 'BLGS', custId },
    { custType: 'ZQR', custId, sealPersonName: '王芳' },
    { custType: 'ZWR', custId },
  ];
  await fillSealPartyLicenses(list, '0');
  expect(list[0]).not.toHaveProperty('licenseNum');
  expect(list[1]?.sealPersonName).toBe('王芳');
  // `sealPersonBPCustId` takes the unique id of the record, not the customer's number.
  expect(list[2]).toMatchObject({
    licenseNum,
    sealPersonName: custName,
    sealPersonBPCustId: 'cust1003',
    belongTo: '0',
  });
  expect(warning).not.toHaveBeenCalled();
  expect(showSealPersonName({ custType: 'ZQR', signatureMethod: '1' }, '0')).toBe(true);
  expect(showSealPersonName({ custType: 'ZWR', signatureMethod: '1' }, '0')).toBe(false);
});

test('a request for signatures tells the first thing that is missing', () => {
  const whole: SigningRequest = {
    paramsters: {
      ...{ contractNum: 'F0001G01', customerName: '安和', contractType: '1', signType: 'BS', signOrder: '1' },
      ...{ source: 'SealContract', signPage: '1', ownerMail: 'a@example.com', stampKeeperEmail: 'b@example.com' },
    },
    file: { fileFlag: 'P', fileUniqueIds: ['made'] },
  };
  // Lays the changes over the complete request and returns the first warning, or undefined if
  // there was none. It clears the mock itself because one test calls it several times.
  const said = (paramsters: object, file: object = {}) => {
    warning.mockClear();
    judgeEmpty({ object: { paramsters: { ...whole.paramsters, ...paramsters }, file: { ...whole.file, ...file } } });
    return warning.mock.calls[0]?.[0];
  };
  expect(said({})).toBeUndefined();
  expect(said({ customerName: '', contractType: '' })).toBe('客户姓名不能为空!');
  // With OS the missing name is passed over, so the contract type is the first thing told.
  expect(said({ signType: 'OS', customerName: undefined, contractType: '' })).toBe('合同类型不能为空!');
  expect(said({}, { fileUniqueIds: [''] })).toBe('合同文件不能为空!');
  expect(said({}, { fileUniqueIds: ['', ''] })).toBeUndefined();
  expect(said({}, { fileFlag: undefined })).toBe('fileFlag不能为空!');
});
