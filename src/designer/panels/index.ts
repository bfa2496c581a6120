export { ArraySettings, BooleanSettings, NumberSettings, ObjectSettings, StringSettings } from './typePanels';
export { WidgetPanelMap } from './widgetPanels';
