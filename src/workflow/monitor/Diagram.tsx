/*
 * Turns a finished layout into SVG: ways first, as paths with arrow heads, then the stations as
 * HTML buttons, so that boxes lie over lines. `Diagram` settles what a press does for each
 * station, while `Station` works out its look and whether its details open in a popover. The keys
 * of `LEGEND` are what `kindOf` returns and are also used as class names, so a box and its entry
 * in the legend share one style.
 */
import { Popover } from 'antd';
import { trStr } from '@/core/utilsI18n';
import styles from './diagram.module.css';
import { BOX, type Drawing, type DrawnStation } from './drawing';
import type { Fact } from './reading';

interface Props {
  drawing: Drawing;
  /** The station that a replay has come to. */
  playedId?: string;
  /** Blocks hold stations of their own. */
  onOpenBlock?: (station: DrawnStation) => void;
  /** Stations can be chosen; without it they only tell of themselves. */
  onChoose?: (station: DrawnStation) => void;
  /**
   * Compared with `defId`, not with the `id` of a single entry.
   */
  chosenId?: string;
}

/** The stations of a process and the ways between them. */
export function Diagram({
  drawing: { stations, ways, width, height },
  playedId,
  onOpenBlock,
  onChoose,
  chosenId,
}: Props) {
  // Taken and other ways have a marker each, because the head is styled apart from its path. With
  // `refX` 8 in a head 9 long, the tip reaches one pixel past the end of the path.
  return (
    <div className={styles.place}>
      <svg width={width} height={height} className={styles.diagram}>
        <title>{trStr('流程图', 'Diagram')}</title>
        <defs>
          {['way', 'taken'].map((kind) => (
            <marker
              key={kind}
              id={`arrow-${kind}`}
              viewBox="0 0 9 9"
              refX="8"
              refY="4.5"
              markerWidth="9"
              markerHeight="9"
              markerUnits="userSpaceOnUse"
              orient="auto"
            >
              <path d="M0,0L9,4.5L0,9Z" className={styles[`${kind}Head`]} />
            </marker>
          ))}
        </defs>
        {ways.map(({ id, path, isTaken }) => (
          <path
            key={id}
            d={path}
            className={isTaken ? styles.taken : styles.way}
            markerEnd={`url(#arrow-${isTaken ? 'taken' : 'way'})`}
          />
        ))}
        {stations.map((station) => (
          <Station
            key={station.defId}
            station={station}
            isPlayed={station.defId === playedId}
            isChosen={station.defId === chosenId}
            onPress={station.type === BLOCK ? onOpenBlock : isEnd(station) ? undefined : onChoose}
            isChoice={Boolean(onChoose)}
          />
        ))}
      </svg>
    </div>
  );
}

interface StationProps {
  station: DrawnStation;
  /**
   * While this is true the popover is held open. Otherwise `open` is left out altogether, since
   * `open: false` would keep it shut under the pointer, too.
   */
  isPlayed: boolean;
  isChosen: boolean;
  onPress?: (station: DrawnStation) => void;
  isChoice: boolean;
}

/**
 * Values of a station's `type`. A block goes to `onOpenBlock` even where stations can be chosen,
 * and a start or an end gets no handler, so it can't be chosen.
 */
const [BLOCK, START, END] = [4, 5, 6];
const isEnd = ({ type }: DrawnStation) => type === START || type === END;

function Station({ station, isPlayed, isChosen, onPress, isChoice }: StationProps) {
  const { x, y, name, details = [] } = station;
  const looks = [styles.station, styles[kindOf(station)], isEnd(station) && styles.end, onPress && styles.choice];
  // Without a choice `aria-pressed` is left out, so that the button isn't announced as a toggle.
  const box = (
    <button
      type="button"
      className={looks.filter(Boolean).join(' ')}
      aria-pressed={isChoice ? isChosen : undefined}
      onClick={() => onPress?.(station)}
    >
      <span>{trStr(name)}</span>
    </button>
  );
  // The layout reckons the ends of the ways from `BOX`, so the size must come from there as well;
  // another size here would part the arrows from the boxes.
  return (
    <foreignObject {...{ x, y }} {...BOX}>
      {details.length && !isChoice ? (
        <Popover
          // A replay shows one after the other; otherwise the pointer, a tap or the keyboard opens it.
          {...(isPlayed && { open: true })}
          trigger={['hover', 'focus']}
          placement="bottom"
          title={trStr('活动基本信息', 'Station')}
          content={<Facts facts={details} />}
        >
          {box}
        </Popover>
      ) : (
        box
      )}
    </foreignObject>
  );
}

/** What the engine names is translated; people and customers keep their names. */
export const Facts = ({ facts }: { facts: readonly Fact[] }) => (
  <dl className={styles.facts}>
    {facts.map(({ label, value }) => (
      <div key={label}>
        <dt>{trStr(label).replace(/[：:]$/, '')}</dt>
        <dd>{(/状态|流程名称/.test(label) ? trStr(value) : value) || '–'}</dd>
      </div>
    ))}
  </dl>
);

/**
 * From a station's `state` to its look. A state that isn't listed, such as the 0 that `draw` gives
 * to a station not reached yet, ends up as 'definition' in `kindOf`.
 */
const KINDS: Record<number, keyof typeof LEGEND> = {
  1: 'running',
  3: 'completed',
  4: 'definition',
  5: 'waiting',
  6: 'waiting',
  7: 'completed',
};

const COPY = 7;

/** How a station looks. */
function kindOf({ state, type, backState }: DrawnStation): keyof typeof LEGEND {
  // Being sent back outweighs everything else: `backState` '2' with type 7 and state 3 gives
  // 'returned', neither 'copy' nor 'completed'. The comparison is with strings, so a number 0
  // wouldn't match.
  if (backState === '0' || backState === '2') return 'returned';
  return type === COPY ? 'copy' : (KINDS[state] ?? 'definition');
}

/**
 * The order of the keys is the order in the legend. `KINDS` and `kindOf` use only the type of this
 * object, so it may stand below them.
 */
const LEGEND = {
  definition: ['定义', 'Definition'],
  waiting: ['未接收', 'Not accepted'],
  copy: ['抄送', 'For information'],
  running: ['运行中', 'Running'],
  completed: ['已完成', 'Completed'],
  returned: ['回退', 'Sent back'],
} as const;

/** What the colours mean. */
export const Legend = () => (
  <ul className={styles.legend}>
    {Object.entries(LEGEND).map(([kind, [chinese, english]]) => (
      <li key={kind} className={styles[kind]}>
        {trStr(chinese, english)}
      </li>
    ))}
  </ul>
);
