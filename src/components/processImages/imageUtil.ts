/** The pictures of a process diagram (public/img), and where they stand on its canvas. */

interface DiagramNode {
  /** How far the node has come. */
  state?: number;
  /** What kind of node it is. */
  type?: number;
  /** "0" and "2" mark the two ways in which a process was sent back through the node. */
  backState?: string | null;
  x: number;
  y: number;
}

const FOLDERS = new Map([
  [1, 'running/'],
  [2, 'aborted/'],
  [3, 'completed/'],
  [4, 'definition/'],
  [5, 'not_started/'],
  [6, 'suspended/'],
]);
const SENT_BACK = 7;

/** Everything else is an activity. */
const FILES = new Map([
  [0, 'subflow.gif'],
  [2, 'route.gif'],
  [4, 'block.gif'],
  [5, 'start.gif'],
  [6, 'end.gif'],
  [7, 'copyto.gif'],
  [8, 'auto.gif'],
]);
const BACK_FILES = new Map([
  ['0', 'backState.png'],
  ['2', 'backState-2.png'],
]);

type Kind = Pick<DiagramNode, 'state' | 'type' | 'backState'>;

export function getImageUrl({ state = Number.NaN, type = Number.NaN, backState }: Kind): string {
  const backFile = BACK_FILES.get(backState ?? '');
  const folder = state === SENT_BACK ? (backFile ? 'back/' : 'completed/') : (FOLDERS.get(state) ?? 'not_created/');
  return `./img/${folder}${FILES.get(type) ?? backFile ?? 'tool.gif'}`;
}

/** The picture of a node in a process definition, which nobody has run. */
export const getDefImageUrl = ({ type = Number.NaN }: Kind, { $baseUrl }: { $baseUrl: string }): string =>
  `${$baseUrl}/ProcessMonitor/img/not_created/${FILES.get(type) ?? 'tool.gif'}`;

/**
 * Moves the nodes so that they fit the canvas: what is too wide or too high shrinks, the rest moves towards the middle.
 * Gives the largest positions from before, or nothing on a page without a canvas.
 */
export function trim(nodes: DiagramNode[], fit?: boolean): { xMax: number; yMax: number } | undefined {
  const canvas = document.getElementById('canvas');
  if (!canvas) return undefined;
  return {
    xMax: arrange(nodes, 'x', fit, { room: canvas.scrollWidth, picture: 57, margin: 100, name: 0 }),
    yMax: arrange(nodes, 'y', fit, { room: canvas.scrollHeight, picture: 50, margin: 120, name: 50 }),
  };
}

interface Room {
  room: number;
  /** Size of a picture, and what is kept free beyond the last one. */
  picture: number;
  margin: number;
  /** Height of the names below the pictures. */
  name: number;
}

function arrange(nodes: DiagramNode[], axis: 'x' | 'y', fit: boolean | undefined, size: Room): number {
  const places = nodes.map((node) => node[axis]);
  const [smallest, largest] = [Math.min(...places), Math.max(...places)];
  const factor = size.room < largest + size.picture ? size.room / (largest + size.margin) : 1;
  const shift = (size.room - smallest - largest - size.name) / 4;
  for (const node of nodes) {
    if (factor === 1 || fit === false) node[axis] += shift;
    else node[axis] *= factor;
  }
  return largest;
}
