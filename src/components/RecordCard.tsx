import { type ReactNode, type Ref, useId, useRef } from 'react';
import { trStr } from '@/core/utilsI18n';
import { isNumberText } from '@/core/values';
import styles from './recordCard.module.css';

interface Line {
  /** At the left, a text that needs no label. */
  text?: ReactNode;
  /** The text is a number, which is never cut: the value goes below it where both have no room. */
  isNumber?: boolean;
  /** At the right, an amount or a date with its label. */
  label?: ReactNode;
  value?: ReactNode;
  isAmount?: boolean;
}

interface Props {
  name: ReactNode;
  /** A `StateMark`. */
  state?: ReactNode;
  lines: readonly Line[];
  /** Stands in front of the name: the tick box while cards are selected. */
  front?: ReactNode;
  /** Small buttons at the end of the name. */
  actions?: ReactNode;
  /** Whether it is ticked; nothing while cards are only opened. */
  isSelected?: boolean;
  onTap: () => void;
  onLongPress?: () => void;
}

const LONG = 500;

/** A record in a list on a phone. A tap opens it, a long press may start selecting. */
export function RecordCard({ name, state, lines, front, actions, isSelected, onTap, onLongPress }: Props) {
  const press = useRef<{ timer?: ReturnType<typeof setTimeout>; wasLong?: boolean }>({});
  const end = () => clearTimeout(press.current.timer);
  const nameId = useId();
  return (
    <li className={isSelected ? `${styles.card} ${styles.selected}` : styles.card}>
      {/* Lies over the card, below the links and buttons in it. */}
      <button
        type="button"
        className={styles.press}
        aria-label={isSelected === undefined ? trStr('打开', 'Open') : trStr('选择', 'Select')}
        aria-describedby={nameId}
        aria-pressed={isSelected}
        onPointerDown={() => {
          press.current = {
            timer: setTimeout(() => {
              press.current.wasLong = Boolean(onLongPress);
              onLongPress?.();
            }, LONG),
          };
        }}
        onPointerMove={(event) => (Math.abs(event.movementX) + Math.abs(event.movementY) > 4 ? end() : undefined)}
        onPointerUp={end}
        onPointerCancel={end}
        onContextMenu={(event) => event.preventDefault()}
        onClick={() => !press.current.wasLong && onTap()}
      />
      <div className={styles.top}>
        {front}
        <b id={nameId}>{name}</b>
        {state}
        {actions}
      </div>
      {lines.map(({ text, isNumber = isNumberText(text), label, value, isAmount }, at) => (
        <div key={at} className={styles.line}>
          <span className={isNumber ? styles.number : styles.text}>{text}</span>
          <span>
            <small>{label}</small>
            {isAmount ? <b className={styles.value}>{value}</b> : <span className={styles.value}>{value}</span>}
          </span>
        </div>
      ))}
    </li>
  );
}

interface CardsProps {
  /** They stand in a form, whose edges are theirs. */
  isInside?: boolean;
  children: ReactNode;
  ref?: Ref<HTMLUListElement>;
}

/** The cards of a list, below each other. */
export const RecordCards = ({ isInside, children, ref }: CardsProps) => (
  <ul ref={ref} className={isInside ? `${styles.cards} ${styles.inside}` : styles.cards}>
    {children}
  </ul>
);
