export { type SheetData, SheetDataWidget } from './SheetDataWidget';
export { SheetEditor, type SheetEditorProps } from './SheetEditor';
export { SheetDifferences, SheetInput, SheetText } from './SheetField';
export { SheetTable } from './SheetTable';
export * from './sheet';
export * from './sheetCalc';
export { BackgroundTool, NumberCellTool, type SheetTool, sheetTool } from './tools';
export { copiedText } from './typing';
export { fromValuesToGridCellValue, webSheetUtil } from './webSheetUtil';
