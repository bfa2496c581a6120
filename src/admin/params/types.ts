/** A business code table. */
export interface ParameterType {
  id: string;
  /** By which schemas and code read it; it never changes. */
  typeName: string;
  name: string;
  /** The `shortName` of an item of the type "ModuleFunction". */
  function?: string;
  description?: string;
  alteredTime?: string;
}

/** One entry of a parameter type (a business code table), as the server keeps it. */
export interface ParameterItem {
  id: string;
  /** The parameter type that holds the item, by identity and by name. */
  paramId: string;
  typeName: string;
  /** "0" at the top level. */
  parentId: string;
  /** The code that documents store. */
  name: string;
  /** The Chinese original, whatever the language: the one to compare and to store. Show `title`. */
  shortName: string;
  enName?: string;
  /** "有效" or "无效". */
  state: string;
  displayOrder?: string;
  description?: string;
  codeId?: string;
}

/** An item as screens get it. */
export interface ParamItem extends ParameterItem {
  /** The label in the current language. */
  readonly title: string;
  /** The same as `name`. */
  value: string;
  /** The same as `id`. */
  key: string;
  children: ParamItem[];
}

/** "0" a working day, "1" a holiday, "2" the weekend. */
export type DayType = '0' | '1' | '2';

export interface CalendarDay {
  /** "YYYY-MM-DD". */
  date: string;
  holiday: DayType;
}
