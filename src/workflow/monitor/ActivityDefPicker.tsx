/*
 * Reads the picture for one definition and draws it with stations that can be pressed, handing the
 * pressed one to `onOk`; the choice itself stays with the caller, which passes it back as
 * `chosenId`.
 */
import { Unanswered, useLookUp } from '@/components/lookUp';
import { usePhone } from '@/core/device';
import { Diagram } from './Diagram';
import { type DrawnStation, draw, upright } from './drawing';
import { type PictureKind, readPicture } from './reading';

interface Props {
  /** The `version` of a definition. */
  processId: string;
  flowstate: PictureKind;
  chosenId?: string;
  onOk: (station: DrawnStation) => void;
}

/** Chooses a station in the diagram of its process. */
export default function ActivityDefPicker({ processId, flowstate, chosenId, onOk }: Props) {
  const isPhone = usePhone();
  const { value, ...lookUp } = useLookUp(`${processId} ${flowstate}`, () => readPicture(processId, flowstate));
  if (!value) return <Unanswered {...lookUp} />;
  // No `onOpenBlock` is passed, so pressing a block does nothing here.
  return <Diagram drawing={draw(isPhone ? upright(value) : value, '')} chosenId={chosenId} onChoose={onOk} />;
}
