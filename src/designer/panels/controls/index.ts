import type { SettingKind } from '@/engine/settings';
import { ColumnsBox } from './ColumnsBox';
import type { Control } from './contract';
import { JoinedNamesBox, NameBox, NamesBox } from './names';
import { PairsBox } from './PairsBox';
import { RefDataBox, RowsBox } from './rules';
import { FileCatalogBox, ParamItemBox } from './stored';
import {
  ChoiceBox,
  DateBox,
  FormulaBox,
  FunctionBox,
  JsonBox,
  LinesBox,
  NumberBox,
  SwitchBox,
  TextBox,
  WidgetBox,
} from './values';

/** What edits each kind of setting. */
export const CONTROLS: Readonly<Record<SettingKind, Control>> = {
  text: TextBox,
  lines: LinesBox,
  number: NumberBox,
  switch: SwitchBox,
  choice: ChoiceBox,
  date: DateBox,
  texts: NamesBox,
  pairs: PairsBox,
  fieldPairs: PairsBox,
  json: JsonBox,
  expression: FormulaBox,
  function: FunctionBox,
  paramType: NameBox,
  paramTypes: JoinedNamesBox,
  paramItem: ParamItemBox,
  form: NameBox,
  chart: NameBox,
  list: NameBox,
  lists: JoinedNamesBox,
  service: NameBox,
  collection: NameBox,
  field: NameBox,
  fields: NamesBox,
  fieldNames: JoinedNamesBox,
  section: NameBox,
  group: NameBox,
  groups: NamesBox,
  foreignField: NameBox,
  role: NameBox,
  roles: NamesBox,
  fileCatalog: FileCatalogBox,
  refData: NameBox,
  widget: WidgetBox,
  rule: NameBox,
  displayFun: NameBox,
  rules: RowsBox,
  linkCalc: RowsBox,
  refDataGetters: RefDataBox,
  buttons: RowsBox,
  columns: ColumnsBox,
};
