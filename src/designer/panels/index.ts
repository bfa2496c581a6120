export { useCompletion } from './known';
export { ArraySettings, BooleanSettings, NumberSettings, ObjectSettings, StringSettings } from './typePanels';
export { WidgetConfigHelp } from './WidgetConfigHelp';
