import type { QueryListController } from '../QueryListController';

/** What the buttons of the search form find under these names. The list asks the screen where it wants a say. */
export function operationsOf(list: QueryListController) {
  const { state } = list;
  return {
    onQuery: list.onSearch,
    onReset: list.onReset,
    onResetWithData: list.onResetWithData,
    onResetSelectRow: list.onResetSelectRow,
    onAdd: () => list.onAdd(),
    onRemove: () => list.onRemove(),
    onModify: () => state.selectedRows[0] && list.onModify(state.selectedRows[0]),
    onExport: list.onExport,
    onExportAsync: list.onExportAsync,
    onExportHugeExcel: list.onExportHugeExcel,
    onExportHugeExcel_V2: list.onExportHugeExcel_V2,
    onExportJson: list.onExportJson,
    onExportPdf: list.onExportPdf,
    doImportExcel: list.importWorkbook,
    onFormChange: list.onFormChange,
  };
}
