import { useState } from 'react';
import { SelectBox } from '@/components/SelectBox';
import { UserSelectModal } from './UserSelectModal';

interface Props {
  /** Stands inside the box. */
  label?: string;
  id?: string;
  /** The user's id. */
  value?: string;
  /** The name of the user that the field begins with. */
  name?: string;
  disabled?: boolean;
  onChange?: (id: string | undefined) => void;
}

/** One user, who is chosen in a dialog. */
export function UserBox({ label, id, value, name, disabled, onChange }: Props) {
  const [isOpen, setOpen] = useState(false);
  const [chosenName, setChosenName] = useState(name);
  return (
    <>
      <SelectBox
        id={id}
        prefix={label}
        aria-label={label}
        placeholder={label && ''}
        text={(value && chosenName) || ''}
        disabled={disabled}
        onOpen={() => setOpen(true)}
      />
      {isOpen && (
        <UserSelectModal
          visible
          closeModal={([user], outcome) => {
            setOpen(false);
            if (!outcome) return;
            setChosenName(user?.name);
            onChange?.(user?.id);
          }}
        />
      )}
    </>
  );
}
