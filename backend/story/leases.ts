/** What is leased: the things that a project finances, in packages. */
import { multiply, sumOf } from '@/core/money';
import { idOf } from './records';

/**
 * The price is that of one piece; the worth of a row is computed later as price times count.
 */
export interface Thing {
  name: string;
  model: string;
  maker: string;
  count: number;
  price: number;
  /** Each has papers of its own, so it has a row of its own. */
  isRegistered?: true;
}

interface Lease {
  project: string;
  name: string;
  packages: { title: string; things: Thing[] }[];
}

const TUOYAN = '上海拓研医疗设备股份有限公司';
/**
 * Count comes before price and both are plain numbers, so the compiler doesn't notice when they
 * are swapped.
 */
const medical = (name: string, model: string, count: number, price: number, maker = TUOYAN): Thing => ({
  name,
  model,
  maker,
  count,
  price,
});
const bus = (count: number, price: number): Thing => ({
  name: '12米纯电动公交车',
  model: 'YN6120EV',
  maker: '广东云铠客车制造有限公司',
  count,
  price,
  isRegistered: true,
});
const alone = (project: string, name: string, ...things: Thing[]): Lease => ({
  project,
  name,
  packages: [{ title: name, things }],
});

/**
 * The order decides the ids and numbers below, so an entry put in between shifts those after it.
 * The sums fit the deals: project1 has 4,800,000 + 3,200,000 = 8,000,000, the amount of its
 * contract.
 */
const LEASES: readonly Lease[] = [
  alone('project1', '64排螺旋CT', medical('64排螺旋CT', 'TY-CT64', 1, 4_800_000)),
  alone('project1', '1.5T磁共振成像系统', medical('1.5T磁共振成像系统', 'TY-MR15', 1, 3_200_000)),
  alone('project2', '公交车辆', bus(20, 480_000)),
  alone('project6', '彩色超声诊断仪', medical('彩色超声诊断仪', 'TY-U90', 3, 800_000)),
  alone(
    'project7',
    '手术室设备',
    medical('电动手术床', 'TY-OT8', 4, 450_000),
    medical('麻醉机', 'TY-AN5', 4, 500_000),
    medical('无影灯', 'TY-SL7', 8, 150_000),
  ),
  alone(
    'project7',
    '病房设备',
    medical('电动病床', 'HK-B3', 100, 18_000, '常州和康医疗器械有限公司'),
    medical('病人监护仪', 'TY-PM12', 40, 30_000),
  ),
  {
    project: 'project8',
    name: '二期公交车辆',
    packages: [
      { title: '6路公交车辆', things: [bus(5, 450_000)] },
      { title: '19路公交车辆', things: [bus(5, 450_000)] },
    ],
  },
  alone('project10', '1.5T磁共振成像系统', medical('1.5T磁共振成像系统', 'TY-MR15', 1, 3_000_000)),
];

export interface Item extends Thing {
  id: string;
  package: string;
  lease: string;
  project: string;
  worth: number;
}

/** "lease1b": the second one of its deal. */
const nextId = (kind: string) => {
  // Each call of nextId has its own counts, so leases, packages and items are numbered apart, and
  // anew for each project. Every call of the returned function uses up a number.
  const counts = new Map<string, number>();
  return (project: string): string => {
    const at = counts.get(project) ?? 0;
    counts.set(project, at + 1);
    return idOf(kind, project, at);
  };
};
const leaseId = nextId('lease');
const packageId = nextId('package');
const itemId = nextId('leaseitem');

/**
 * The 20 buses of project2 become 20 rows with count 1, while 100 beds stay one row with count
 * 100. The worth adds up to the same either way.
 */
const rowsOf = (thing: Thing): Thing[] =>
  thing.isRegistered ? Array.from({ length: thing.count }, () => ({ ...thing, count: 1 })) : [thing];

/**
 * Runs once, when the module is loaded. The ids are drawn in the order of the table, which keeps
 * them the same at every start.
 */
export const leases = LEASES.map(({ project, name, packages }, at) => {
  const lease = leaseId(project);
  const own = packages.map(({ title, things }) => {
    const id = packageId(project);
    const items = things.flatMap(rowsOf).map(
      (thing): Item => ({
        ...thing,
        id: itemId(project),
        package: id,
        lease,
        project,
        worth: multiply(thing.price, thing.count),
      }),
    );
    return { id, lease, project, title, items };
  });
  const worth = sumOf(
    own.flatMap(({ items }) => items),
    'worth',
  );
  // Unlike the ids, this number runs through all projects: the lease of project10 is the eighth
  // entry and gets "ZW0008".
  return { id: lease, no: `ZW${String(at + 1).padStart(4, '0')}`, project, name, packages: own, worth };
});

/**
 * Without a project nothing matches, and the list is empty.
 */
export const packagesOf = (project: string | undefined): string[] =>
  leases.filter((lease) => lease.project === project).flatMap(({ packages }) => packages.map(({ id }) => id));
