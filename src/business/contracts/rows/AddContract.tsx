/*
 * Lets a user add a contract to a list: a click asks for the offers, a dialog has one chosen, and
 * its `row` goes to `onAdd`. The dialog knows nothing of the list; it answers through `close`,
 * with an offer or with nothing.
 */
import { Form, Select } from 'antd';
import { useState } from 'react';
import { BusyButton } from '@/components/BusyButton';
import { Dialog } from '@/components/Dialog';
import { openDialog } from '@/core/dialogs';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';

/** A contract that can be added, as its row begins. */
export interface Offer {
  name: string;
  row: object;
}

interface Props {
  /** What a list doesn't hold by itself. */
  offers: () => Promise<readonly Offer[]>;
  onAdd: (row: object) => unknown;
}

export function AddContract({ offers, onAdd }: Props) {
  const add = async () => {
    // Asked anew at each click, so the dialog shows what can be added now.
    const offered = await offers();
    const chosen = await openDialog<Offer>((close) => <OfferDialog offers={offered} close={close} />);
    // Cancelling closes the dialog without an offer, and then nothing is added.
    if (chosen) await onAdd(chosen.row);
  };
  return <BusyButton onClick={add}>{trStr('新增合同', 'Add a contract')}</BusyButton>;
}

function OfferDialog({ offers, close }: { offers: readonly Offer[]; close: (chosen?: Offer) => void }) {
  // The choice is kept as a position, so two offers of the same name stay apart.
  const [at, choose] = useState<number>();
  const take = () => {
    // The test is for `undefined` because the first offer has position 0, which `!at` would
    // refuse. Without a choice the dialog stays open.
    if (at === undefined) message.warning(trStr('请选择合同', 'Please choose a contract'));
    else close(offers[at]);
  };
  return (
    <Dialog
      open
      size="small"
      title={trStr('新增合同', 'Add a contract')}
      actions={[{ text: trStr('新增', 'Add'), kind: 'main', onClick: take }]}
      onCancel={() => close()}
    >
      <Form layout="vertical">
        <Form.Item label={trStr('合同及交易对手', 'Contract and counterparty')}>
          <Select
            value={at}
            onChange={choose}
            placeholder={trStr('请选择', 'Please choose')}
            options={offers.map(({ name }, value) => ({ value, label: name }))}
          />
        </Form.Item>
      </Form>
    </Dialog>
  );
}
