/** Two thousand customers, enough to page, search, total and export. */
import { random } from '@backend/exampleData/random';

const PLACES = [
  '上海',
  '苏州',
  '南京',
  '杭州',
  '宁波',
  '合肥',
  '武汉',
  '长沙',
  '广州',
  '深圳',
  '成都',
  '重庆',
  '西安',
  '青岛',
];
const NAMES = [
  '华晟',
  '启元',
  '恒信',
  '博远',
  '金鼎',
  '瑞康',
  '中辰',
  '天工',
  '联创',
  '安泰',
  '鸿图',
  '东方',
  '明德',
  '盛世',
];
/**
 * Ties each industry code to words that suit it. `as const` keeps the codes and words as literal
 * types.
 */
const TRADES = [
  { industry: 'A01', words: ['汽车部件', '车桥制造', '精密铸造'] },
  { industry: 'A02', words: ['电子科技', '半导体', '光电'] },
  { industry: 'A03', words: ['医疗器械', '生物科技'] },
  { industry: 'B01', words: ['货运', '供应链', '汽车运输'] },
  { industry: 'B02', words: ['仓储', '冷链物流'] },
] as const;
const STAFF = ['张伟', '李娜', '管理员'];
const PEOPLE = ['陈静', '刘强', '赵敏', '孙磊', '周婷', '吴迪', '郑爽', '马超', '胡军', '林晓'];

/**
 * One sequence serves all the customers, so the order of the calls below decides which values each
 * of them gets.
 */
const next = random(2024);

/**
 * Contracts pick from the front of this array and copy id and name, so reordering it changes whom
 * they belong to.
 */
export const examples = Array.from({ length: 2000 }, (_, at) => {
  // Drawn once for each customer, so that the industry code and the word in the name agree.
  const trade = next.of(TRADES);
  // Kept for the name and the address, which then lie in the same city.
  const place = next.of(PLACES);
  return {
    id: `example-customer-${at + 1}`,
    custCode: `C${String(at + 1).padStart(6, '0')}`,
    custKind: 'company',
    custName: `${place}${next.of(NAMES)}${next.of(trade.words)}${next.of(['有限公司', '股份有限公司', '集团有限公司'])}`,
    licenseNum: creditCode(at),
    industry: trade.industry,
    groupCode: next.of(['101', '123', '123', '145']),
    obligorRating: String(1 + next.below(8)),
    department: next.of(['leasing', 'factoring', 'healthcare']),
    primaryMG: next.of(STAFF),
    registeredCapital: next.below(5000) * 10_000 + next.below(100) / 100,
    foundedOn: `${1992 + next.below(30)}-${next.two(12)}-${next.two(28)}`,
    legalRepresentative: next.of(PEOPLE),
    registeredAddress: `${place}市中山路${1 + next.below(900)}号`,
    telephone: `1${next.of(['38', '39', '58', '86'])}${String(next.below(100_000_000)).padStart(8, '0')}`,
  };
});

/** A unified social credit code with its check character. */
function creditCode(at: number): string {
  // The 31 characters a code may hold, without I, O, S, V and Z. The position of a character is
  // its value, so the order matters.
  const letters = '0123456789ABCDEFGHJKLMNPQRTUWXY';
  // Nine fixed characters and the index in eight digits make the 17 that the check character is
  // counted from.
  const body = `913100007${String(at).padStart(8, '0')}`;
  // The weight of each place is a power of 3 modulo 31. For index 0 the sum is 9 + 3 + 27 + 27 +
  // 140 = 206.
  const sum = [...body].reduce((total, letter, place) => total + letters.indexOf(letter) * (3 ** place % 31), 0);
  // 206 leaves 20, and 31 - 20 = 11 gives `B`. The outer modulo turns 31 into 0 when nothing is
  // left over; without it the index would lie past the last character.
  return body + letters[(31 - (sum % 31)) % 31];
}
