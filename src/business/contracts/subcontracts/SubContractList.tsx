/*
 * Lists the contracts stored below one main contract and opens them in form dialogs. Adding,
 * clicking a row and pressing its button all lead to `open`, which settles the kind and gives the
 * form its checks, its preview and its follow-up after a save. Removing deletes the contracts and,
 * if the family asks for it, the documents made for them. The owner is told after a contract is
 * created or removed, so that it can react to the change.
 */
import { useRef } from 'react';
import { Section } from '@/components/Section';
import { strict, whereForm } from '@/core/documents';
import { message } from '@/core/notices';
import { dispatch } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle, TaskGuideProps } from '@/engine/contract';
import type { RelationChild } from '@/forms/document/versions';
import { openForm } from '@/forms/openForm';
import { ActionButton } from '@/lists/ActionButton';
import type { ListColumn, ListHandle, ListRow, RowKey } from '@/lists/contract';
import { SubDocumentList } from '@/lists/SubDocumentList';
import '../models/contractSchema';
import { chooseKind } from './chooseKind';
import type { Family } from './families';
import { askingForThings, faultOf } from './saving';

/** The column that only purchases have. */
const PRICE = 'accessoryContractCount';
/**
 * Shared by the search and the deletion, so that both work on the same collection.
 */
const MADE = { serviceName: 'archive', collectionName: 'pageoffice_file' } as const;

/**
 * The list is filtered by `id`, and forms get it as `mainContractUniqueId`, which ties a contract
 * to its main contract.
 */
export interface MainContract {
  id: string;
  /** As the process tells it. */
  businessType: unknown;
  /** What the contracts below it know of its deal. */
  deal: { projectUniqueId?: string; projectName?: string; custId?: string; custName?: string };
}

interface Props {
  main: MainContract;
  family: Family;
  /** What can stand below it. */
  kinds: readonly RelationChild[];
  /**
   * Opens forms for reading only, and like `isSettled` takes away adding, removing and selecting.
   */
  isReadonly: boolean;
  /** Contracts are changed, but neither added nor removed. */
  isSettled: boolean;
  /**
   * Spread last into the list and the form's props, so its entries win over those of the same name
   * set before.
   */
  guide: TaskGuideProps;
  /** Opens the text of a stored contract. */
  onPreview: (id: string, code: string, isByLeases: unknown) => unknown;
  /** Told after each change. */
  onChange: () => unknown;
}

/** The contracts below a main contract. Each opens in the form of its kind. */
export function SubContractList(props: Props) {
  const { main, family, kinds, isReadonly, isSettled, guide, onChange } = props;
  const list = useRef<ListHandle>(null);

  // A row brings its own code; without one the user is asked, and cancelling ends here before a
  // form is opened.
  const open = async (row?: ListRow) => {
    const code = row ? String(row.schemaUniqueCode) : await chooseKind(kinds);
    if (!code) return;
    // `storedName` falls back to `name`. A code that isn't among `kinds` leaves both empty, so the
    // form still opens, with a blank title.
    const { name = '', storedName = name } = kinds.find((kind) => kind.code === code) ?? {};
    // Given to the schema wrapper and to the check alike, so both judge by the same family, kind
    // and business type.
    const saved = { family, code, businessType: main.businessType };
    // Set by `onLoaded`, after `showContract` has been created; until then a preview finds no id
    // and only warns.
    let form: FormPageHandle | undefined;
    const showContract = async () => {
      const { id = '', currentFormData } = form?.state ?? {};
      // The preview shows the stored contract, so a new one without an id, or one with unsaved
      // changes, has to be saved first.
      if (id && !form?.isUnsaved) return props.onPreview(id, code, currentFormData?.isByLeases);
      return void message.warning(trStr('请先保存合同', 'Please save the contract first'));
    };
    await openForm({
      code,
      service: 'contract',
      id: row?.id,
      size: 'full',
      title: [name],
      readonly: isReadonly,
      values: row ? undefined : { accessoryContractName: storedName },
      props: {
        appendData: { ...main.deal, mainContractUniqueId: main.id },
        refData: { projectUniqueId: main.deal.projectUniqueId },
        wrapSchema: askingForThings(saved),
        buttonOnClick: { showContract },
        // The fault is shown here, since only a boolean goes back to the form.
        validate: async (page) => {
          const fault = await faultOf(page.getFormData(), saved);
          if (fault) message.error(trStr(...fault));
          return !fault;
        },
        onLoaded: (page) => {
          form = page;
        },
        // The dialog stays open: what was stored can be previewed there.
        onDataCreate: () => {
          void list.current?.onQuery({ pageFlag: true });
          void onChange();
        },
        ...guide,
      },
    });
  };

  // The order matters: a step that throws keeps the later ones from running, so documents aren't
  // touched unless the contracts were deleted, and the owner isn't told of a removal that failed.
  const remove = async (keys: RowKey[]) => {
    const ids = keys.map(String);
    await dispatch({ type: 'contractSchema/deleteContract', collectionName: 'contract_accessory_info', ids });
    if (family.removesDocuments) await removeDocumentsOf(ids);
    await onChange();
  };

  const operation: ListColumn = {
    key: 'edit',
    title: trStr('操作', 'Actions'),
    width: 78,
    fixed: 'right',
    sorter: false,
    // A click on the row opens the contract too; without this, one press of the button would open
    // the form twice.
    onCell: () => ({ onClick: (event) => event.stopPropagation() }),
    render(_, row) {
      const Open = isReadonly ? ActionButton.View : ActionButton.Edit;
      return <Open onClick={() => void open(row)} />;
    },
  };

  return (
    <Section>
      <SubDocumentList
        ref={list as never}
        code="contractSubQuery"
        serviceName="contract"
        // Not the state of the main contract: it changes with each save, and what stands below it stays.
        condition={{ mainContractUniqueId: main.id }}
        readonlyPage={isReadonly}
        noAddButton={isReadonly || isSettled}
        noRemoveButton={isReadonly || isSettled}
        hideSelection={isReadonly || isSettled}
        hideOperationColumn
        appendColumns={[operation]}
        wrapColumns={(columns) => (family.buysThings ? columns : columns.filter(({ key }) => key !== PRICE))}
        onAdd={() => void open()}
        onClickTableItem={(row) => void open(row)}
        onRemove={remove}
        {...guide}
      />
    </Section>
  );
}

/**
 * The documents are found by the contracts' ids in their `uniqueId`, but deleted by their own
 * `id`. Contracts for which nothing was made cause no deletion call.
 */
async function removeDocumentsOf(contracts: readonly string[]): Promise<void> {
  const payLoad = { ...MADE, searchFactors: whereForm({ uniqueId: contracts }, 'in') };
  const made = await strict.getDocumentsByCondition({ payLoad });
  if (made.length) await strict.deleteDocuments({ ...MADE, ids: made.map(({ id }) => id) });
}
