/*
 * Counts released customers by role in the database and shows a tile for each role in COUNTED. The
 * tiles stand there from the start and get their numbers when the answer comes; after a failure
 * only the message is left.
 */
import CommonStatistic from '@/components/CommonStatistic';
import { LookUpFailure, useLookUp } from '@/components/lookUp';
import { strict } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import { COUNTED } from '../counted';
import styles from './customersByRole.module.css';

interface Count {
  _id: string;
  count: number;
}

/** How many released customers there are in each role. */
export default function CustomersByRole() {
  // The question is constant, as the count depends on no property.
  const { value, ...lookUp } = useLookUp('', countRoles);
  return (
    <div className={styles.tiles}>
      <LookUpFailure {...lookUp} />
      {!lookUp.hasFailed &&
        COUNTED.map(({ role, text, icon }) => (
          <CommonStatistic
            key={role}
            text={trStr(text[0], text[1])}
            icon={icon}
            money={value ? (value.get(role) ?? 0) : '…'}
          />
        ))}
    </div>
  );
}

/**
 * A customer with several roles is unwound into one entry for each. Whoever is debtor and
 * guarantor counts in both tiles, so their sum can exceed the number of customers.
 */
async function countRoles(): Promise<ReadonlyMap<string, number>> {
  const { content } = await strict.getDocumentsByMongoSql<Count>({
    collectionName: 'customer_basic_info_res',
    serviceName: 'customer',
    command: {
      command: [
        { $unwind: '$content.formData.custRole' },
        { $group: { _id: '$content.formData.custRole', count: { $sum: 1 } } },
      ],
    },
    pagination: { current: 1, pageSize: 100 },
  });
  // Roles that no customer has are not in the map, and the tile turns that into 0. Roles without a
  // tile are ignored.
  return new Map(content.map(({ _id, count }) => [_id, count]));
}
