/** A message as the message service hands it out. */
export interface MessageRecord {
  id: string;
  title?: string;
  /** The English title. */
  subTitle?: string;
  /** HTML. */
  content?: string;
  /** The English body, HTML too. */
  description?: string;
  directoryId?: string;
  scope?: string;
  /** Texts that the server fills for display. */
  parameters?: { directoryName?: string; issuerName?: string; stateName?: string; hotName?: string };
  issTimeStr?: string;
  /** "0" marks a new message. */
  status?: string;
  [field: string]: unknown;
}

/** A node of the directory tree; children that were loaded on demand have the second set of names. */
export interface DirectoryNode {
  id?: string;
  name?: string;
  leaf?: boolean;
  key?: string;
  title?: string;
  isleaf?: boolean;
  children?: DirectoryNode[];
}

/** An entry of a list of choices, such as the publish states. */
export interface MessageChoice {
  code: string;
  name: string;
}

interface PageRequest<C> {
  /** Counts from 1. */
  currentPage: number;
  pageSize: number;
  total?: number;
  conditions: C;
}

export interface MessageListQuery {
  messageDirectoryType: string;
  /** Include the messages of lower directories. */
  treeSearch: boolean;
  messageQueryCondition: { title?: string; issuerName?: string; state?: string; treeSearch?: boolean };
  param: PageRequest<object>;
}

export interface ReceiveQuery {
  /** "news" are the messages that were published for all staff; '' means all kinds. */
  directoryType: 'process' | 'warning' | 'news' | '';
  messageFlag: string;
  messageStatus: string;
  /** `status` lists the receive states asked for. */
  param: PageRequest<{ issTime: string; issuerName: string; status: string[] }>;
}

/**
 * The reply of the message service. Trees and saves succeed with the code null, changes of state and deletions with
 * "success".
 */
export interface MessageReply<T = unknown> {
  code: string | number | null;
  message?: string;
  data?: T;
}

/** The payload of a save: "submit" publishes, any other flag keeps a draft. */
export interface MessageSave {
  buttonFlag: string;
  id: string;
  messageContent: Partial<MessageRecord>;
  messageFlag: string;
}
