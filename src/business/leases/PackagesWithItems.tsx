/*
 * Shows the packages of a lease and, below them, the items of the package that is chosen. The
 * choice is held by `PackagesWithItems` as a whole row, which it passes down to `Items`. Changes
 * in either list are told to `onChange`, and the items are read again after an import or a move. A
 * package that a contract finances shows its items readonly, even where the lease itself can be
 * edited.
 */
import { useRef, useState } from 'react';
import { Section } from '@/components/Section';
import type { FormValues } from '@/core/documents';
import { message } from '@/core/notices';
import { withQuery } from '@/core/routing/addresses';
import { trStr } from '@/core/utilsI18n';
import type { TaskGuideProps } from '@/engine/contract';
import { importWorkbook } from '@/files/importWorkbook';
import { leasesDownload } from '@/files/service';
import type { ListHandle, ListRow } from '@/lists/contract';
import { LeaseItemPackageList } from '@/lists/LeaseItemPackageList';
import { SubDocumentList } from '@/lists/SubDocumentList';
import styles from './leases.module.css';
import { moveItems } from './moving';
import type { LeasePackage } from './records';

interface Props {
  /** What its packages and items say of the lease. */
  lease: FormValues & { leaseId: string };
  isReadonly?: boolean;
  /**
   * The `uniqueId`s of the financed packages.
   */
  leasePackageList: readonly string[];
  guide?: TaskGuideProps;
  onChange?: () => void;
}

/** The packages of a lease, and the items of the chosen one. */
export function PackagesWithItems({ lease: { LeaseItemNumber: _, ...lease }, ...props }: Props) {
  // `LeaseItemNumber` was taken out of `lease` above, so it isn't written into new packages or
  // items.
  const { isReadonly, leasePackageList, guide, onChange } = props;
  // Its `uniqueId` is also the key of `Items`: choosing another package mounts a fresh list, and
  // no ticks are carried over.
  const [chosen, setChosen] = useState<ListRow>();
  return (
    <Section>
      <div className={styles.packages}>
        <LeaseItemPackageList
          code="leaseItemPackage"
          serviceName="assets"
          condition={{ leaseId: lease.leaseId }}
          appendData={lease}
          readonlyPage={isReadonly}
          refData={{ leasePackageList }}
          choosesFirst
          onSelectChange={(_, [row]) => setChosen(row)}
          onChange={(rows) => {
            // Takes the new row of the same package, so that a changed title reaches the items. If
            // the package was removed nothing is found, and its items vanish with it.
            setChosen((before) => rows.find(({ uniqueId }) => uniqueId === before?.uniqueId));
            onChange?.();
          }}
          {...guide}
        />
      </div>
      {chosen && <Items key={chosen.uniqueId} {...props} lease={lease} of={chosen} />}
    </Section>
  );
}

interface ItemsProps extends Omit<Props, 'lease'> {
  lease: FormValues & { leaseId: string };
  of: ListRow;
}

function Items({ lease, of, leasePackageList, guide, onChange, ...props }: ItemsProps) {
  // `uniqueId` is turned into a string first, because `includes` compares strictly and the list
  // holds strings.
  const isFinanced = leasePackageList.includes(String(of.uniqueId));
  const isReadonly = props.isReadonly || isFinanced;
  const list = useRef<ListHandle>(null);
  const { title = '' }: LeasePackage = of.content?.formData ?? {};
  // Ties an item to its lease and package. The same pair goes into new items, the export, the
  // import and the move.
  const link = { leaseId: lease.leaseId, leasePackageId: String(of.uniqueId) };
  // The list is read again before the lease's owner is told.
  const changed = async () => {
    await list.current?.onQuery();
    onChange?.();
  };
  const moved = async () => {
    // What stands in another package now must not be removed with the next click.
    list.current?.setState({ selectedRows: [], selectedRowKeys: [] });
    await changed();
  };
  /** What the buttons of the list call. */
  const operations = {
    exportItems: () => leasesDownload({ ...link, packageName: title, schemaCode: 'assetsLeaseItem' }),
    async importItems() {
      // Without a truthy answer from the import nothing is read again.
      if (await importWorkbook(withQuery('/api/imexport/import', link))) await changed();
    },
    async changePackage() {
      // The ticks are read from the list at the moment of the click. Before the list is mounted
      // there are none, which ends in the warning.
      const { selectedRowKeys: ids = [] } = list.current?.state ?? {};
      if (!ids.length) message.warning(trStr('请勾选清单!', 'Please tick some items!'));
      else await moveItems({ ids: ids.map(String), from: link, leasePackageList, onMoved: moved });
    },
  };
  return (
    <>
      {isFinanced && (
        <p className={styles.note}>
          {trStr(
            '合同已使用此租赁物包，其清单不能修改',
            'A contract finances this package, so its items stay as they are',
          )}
        </p>
      )}
      <SubDocumentList
        ref={list as never}
        code="assetsLeaseItem"
        serviceName="assets"
        condition={{ leasePackageId: link.leasePackageId }}
        appendData={{ ...lease, ...link }}
        readonlyPage={isReadonly}
        hideSelection={isReadonly}
        offered={operations}
        onChange={() => onChange?.()}
        {...guide}
      />
    </>
  );
}
