/** The diagram of a process as the server sends it: of the definition, or with what became of each station. */
export interface ProcessPicture {
  /** Stations as they were worked on, one entry for each time, then those that nobody has reached. */
  mainActs: PictureStation[];
  mainTrans: PictureTransition[];
  /** The stations inside a block, by the id of the block. */
  blockActs: Record<string, PictureStation[]>;
  /** Absent for a definition. */
  processInsName?: string;
  processDefName: string;
}

export interface PictureStation {
  /** One box is drawn for each. */
  defId: string;
  id: string;
  actInsId?: string;
  name: string;
  /** The top left corner of the box. */
  x: number;
  y: number;
  /** 0 not reached, 1 running, 2 broken off, 3 completed, 4 of a definition, 5 not started, 6 suspended, 7 ended. */
  state: number;
  /** 5 start, 6 end, 7 copy, 8 automatic; anything else is an ordinary station. */
  type: number;
  /** "0" where the work was sent back. */
  backState?: string;
  actIns?: { processModelId: string; actDefinitionId: string };
  /** Who had it and when: the client adds it, from the steps of the process. */
  details?: readonly { label: string; value: string }[];
}

export interface PictureTransition {
  actFrom: { defId: string };
  /** "END" is the end of the process. */
  actTo: { defId: string };
  /** "TopCenter", "RightMiddle", "BottomCenter" or "LeftMiddle". */
  fromActDefEdge: string;
  toActDefEdge: string;
  /** "0" for a straight line. */
  lineType: string;
  bendpointList: { x: number; y: number }[];
  /** The process has taken this way. */
  performed: boolean;
}
