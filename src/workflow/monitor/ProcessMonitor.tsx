/*
 * Shows the picture of a process in a full-size dialog and can replay what happened.
 * `ProcessMonitor` reads the picture, and `Picture` holds what the user has set: the open block
 * and, through `useReplay`, a position among its entries. That position limits what `draw` counts
 * and also picks the station whose details are open, so both must refer to the list that
 * `entriesOf` gives for the same block. The facts of the process are looked up apart from the
 * picture, by the content of their own popover.
 */
import { InfoCircleOutlined } from '@ant-design/icons';
import { Button, Popover, Slider } from 'antd';
import { useEffect, useMemo, useState } from 'react';
import { Dialog } from '@/components/Dialog';
import { LookUpFailure, Unanswered, useLookUp } from '@/components/lookUp';
import { usePhone } from '@/core/device';
import { trStr } from '@/core/utilsI18n';
import type { ProcessPicture } from '../picture';
import type { ContextId } from '../records';
import { Diagram, Facts, Legend } from './Diagram';
import { draw, entriesOf, upright } from './drawing';
import styles from './processMonitor.module.css';
import { PICTURES, type PictureKind, readFacts, readPicture } from './reading';

interface Props {
  /** Of the definition, or the process itself. */
  processId: string;
  /** Of a process; its steps tell who had each station. */
  contextId?: ContextId;
  flowstate: PictureKind;
  pictureShowFlag: boolean;
  closePicture: () => void;
}

/** The diagram of a process: where it stands, which ways it has taken and who had it. */
export default function ProcessMonitor({ processId, contextId, flowstate, pictureShowFlag, closePicture }: Props) {
  // There is no question while the dialog is closed.
  const question = pictureShowFlag ? `${processId} ${flowstate}` : undefined;
  const { value: picture, ...lookUp } = useLookUp(question, () => readPicture(processId, flowstate, contextId));
  return (
    <Dialog
      size="full"
      open={pictureShowFlag}
      title={picture ? titleOf(picture, flowstate) : trStr('流程图', 'Diagram')}
      footer={null}
      onCancel={closePicture}
      destroyOnHidden
    >
      {picture ? <Picture picture={picture} processId={processId} flowstate={flowstate} /> : <Unanswered {...lookUp} />}
    </Dialog>
  );
}

/**
 * The name of the instance goes first, and an empty one gives way to that of the definition. Kind
 * 1 with the name "Loan" yields "Loan: running" in English.
 */
function titleOf({ processInsName, processDefName }: ProcessPicture, kind: PictureKind): string {
  const name = trStr(processInsName || processDefName);
  const [chinese, english] = PICTURES[kind].label;
  return trStr(`【${name}】${chinese}`, `${name}: ${english}`);
}

interface PictureProps {
  picture: ProcessPicture;
  processId: string;
  flowstate: PictureKind;
}

function Picture({ picture, processId, flowstate }: PictureProps) {
  const [blockId, setBlockId] = useState('');
  // Taken from the picture as it was read, even on a phone: `upright` changes coordinates and
  // edges but neither number nor order of entries, so a position fits both.
  const entries = entriesOf(picture, blockId);
  const { at, play, stop, speed, setSpeed } = useReplay(entries.length);
  const isPhone = usePhone();
  // Without a replay `at` is undefined, which lets the default of `draw` apply, and all entries
  // count.
  const drawing = useMemo(
    () => draw(isPhone ? upright(picture) : picture, blockId, at),
    [picture, isPhone, blockId, at],
  );
  // Takes the `id` of an entry, not its `defId`, as the key into `blockActs`. A position belongs
  // to one list, so the replay stops before another is shown; position 5 would lie outside a block
  // with three entries.
  const showBlock = (id: string) => {
    stop();
    setBlockId(id);
  };
  // Compared with undefined because position 0 is the first station and would pass for false.
  const isPlaying = at !== undefined;
  return (
    <>
      <div className={styles.bar}>
        <Legend />
        <Popover
          trigger="click"
          placement="bottom"
          title={trStr('流程详细信息', 'Process')}
          content={<ProcessFacts processId={processId} flowstate={flowstate} />}
        >
          <Button type="text" icon={<InfoCircleOutlined />} aria-label={trStr('流程详细信息', 'Process')} />
        </Popover>
        {blockId && <Button onClick={() => showBlock('')}>{trStr('返回', 'Back')}</Button>}
        {flowstate !== 0 && (
          <>
            <div className={styles.speed}>
              {trStr('速度', 'Speed')}
              <Slider min={1} max={8} value={speed} onChange={setSpeed} ariaLabelForHandle={trStr('速度', 'Speed')} />
            </div>
            <Button onClick={isPlaying ? stop : play}>
              {isPlaying ? trStr('停止', 'Stop') : trStr('回放', 'Replay')}
            </Button>
          </>
        )}
      </div>
      <Diagram
        drawing={drawing}
        playedId={isPlaying ? entries[at]?.defId : undefined}
        onOpenBlock={({ id }) => showBlock(id)}
      />
    </>
  );
}

/** Goes through the stations in the order in which they were worked on. */
function useReplay(length: number) {
  // Undefined means that no replay is running.
  const [at, setAt] = useState<number>();
  const [speed, setSpeed] = useState(4);
  useEffect(() => {
    if (at === undefined) return;
    // One timeout for each step; the new position starts the next. Speed 4 leaves a station 1500
    // ms, speed 8 leaves it 750. With three entries, position 2 is followed by undefined, which
    // ends the replay.
    const timer = setTimeout(() => setAt(at + 1 < length ? at + 1 : undefined), 6000 / speed);
    // Without this a pending step would set the position again after a stop. A change of speed
    // also comes through here and starts the wait for the current station anew.
    return () => clearTimeout(timer);
  }, [at, length, speed]);
  return { at, play: () => setAt(0), stop: () => setAt(undefined), speed, setSpeed };
}

function ProcessFacts({ processId, flowstate }: Omit<PictureProps, 'picture'>) {
  const { value, ...facts } = useLookUp(`${processId} ${flowstate}`, () => readFacts(processId, flowstate));
  return value ? <Facts facts={value} /> : <LookUpFailure {...facts} />;
}
