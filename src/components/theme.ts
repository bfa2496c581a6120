/** The values that all screens are drawn with. The kit's parts take them from here, styles of our own as `--ant-…`. */
import { type ThemeConfig, theme } from 'antd';

interface Circumstances {
  /** The colour of the settings, "#rrggbb". */
  themeColor: string;
  /** Fields and buttons are touched by fingers. */
  isTouched: boolean;
  isPhone: boolean;
}

export function themeOf({ themeColor, isTouched, isPhone }: Circumstances): ThemeConfig {
  const base = channelsOf(themeColor);
  const primary = legible(base);
  const colorPrimary = hex(primary);
  const colorPrimaryHover = hex(darker(primary, 0.12));
  const colorPrimaryActive = hex(darker(primary, 0.24));
  const colorPrimaryBg = hex(tint(base, 0.08));
  const colorPrimaryBgHover = hex(tint(base, 0.14));
  const controlHeight = isTouched ? 44 : 28;
  // What is typed, and what is pressed, is larger on a phone. Only dialogs and cards have rounder corners.
  const written = { fontSize: isPhone ? 16 : 14, inputFontSize: isPhone ? 16 : 14, borderRadiusLG: 4 };
  return {
    algorithm: [theme.defaultAlgorithm, lowerLines],
    token: {
      colorPrimary,
      colorPrimaryHover,
      colorPrimaryActive,
      colorPrimaryBg,
      colorPrimaryBgHover,
      colorPrimaryText: colorPrimary,
      colorPrimaryTextHover: colorPrimaryHover,
      colorPrimaryTextActive: colorPrimaryActive,
      colorLink: colorPrimary,
      colorLinkHover: colorPrimaryHover,
      colorLinkActive: colorPrimaryActive,
      colorInfo: colorPrimary,
      colorInfoBg: colorPrimaryBg,
      colorInfoBorder: hex(tint(base, 0.3)),
      controlItemBgActive: colorPrimaryBg,
      controlItemBgActiveHover: colorPrimaryBgHover,
      colorText: '#1b262b',
      colorTextHeading: '#1b262b',
      colorTextSecondary: '#55626a',
      colorTextLabel: '#55626a',
      colorTextDescription: '#55626a',
      colorTextTertiary: '#66727a',
      colorTextPlaceholder: '#66727a',
      colorIcon: '#66727a',
      colorIconHover: '#1b262b',
      colorError: '#c9252d',
      colorErrorText: '#c9252d',
      colorErrorBg: '#fbeeee',
      colorSuccess: '#24843f',
      colorSuccessBg: '#edf5f0',
      colorWarning: '#a85a00',
      colorWarningBg: '#f8f2eb',
      colorBorder: '#c2cbd0',
      colorBorderSecondary: '#e6eaec',
      colorSplit: '#e6eaec',
      colorBgLayout: '#f2f5f6',
      colorFillAlter: '#f7f9fa',
      fontSize: 14,
      fontSizeSM: 12,
      fontSizeLG: 16,
      fontSizeHeading4: 20,
      controlHeight,
      controlHeightSM: isTouched ? 36 : 24,
      controlInteractiveSize: isTouched ? 16 : 14,
      controlHeightLG: isTouched ? 44 : 36,
      borderRadius: 4,
      borderRadiusSM: 4,
      borderRadiusLG: 8,
      // Whoever has asked the system for less motion gets dialogs and menus at once.
      motion: !window.matchMedia('(prefers-reduced-motion: reduce)').matches,
    },
    components: {
      Button: {
        contentFontSize: written.fontSize,
        paddingInline: 12,
        borderRadiusLG: 4,
        primaryShadow: 'none',
        defaultShadow: 'none',
        dangerShadow: 'none',
      },
      // Seven days beside each other fit a phone.
      DatePicker: { ...written, ...(isTouched && { cellWidth: 46 }) },
      Form: { itemMarginBottom: 16, labelRequiredMarkColor: '#55626a' },
      Input: written,
      InputNumber: written,
      Menu: {
        itemHeight: 32,
        itemMarginInline: 8,
        itemMarginBlock: 0,
        itemBorderRadius: 4,
        iconSize: 16,
        iconMarginInlineEnd: 8,
        subMenuItemBg: 'transparent',
        itemColor: '#1b262b',
        itemHoverBg: colorPrimaryBgHover,
      },
      Modal: { titleFontSize: 16, titleLineHeight: 24 / 16 },
      Select: written,
      Table: {
        headerBg: '#f7f9fa',
        headerBorderRadius: 0,
        headerColor: '#55626a',
        headerSplitColor: '#e6eaec',
        footerBg: '#f7f9fa',
        borderColor: '#e6eaec',
        rowHoverBg: colorPrimaryBgHover,
        rowSelectedBg: colorPrimaryBg,
        rowSelectedHoverBg: colorPrimaryBgHover,
        cellPaddingInlineSM: 8,
        cellPaddingBlockSM: 5.5,
      },
      Tabs: { itemColor: '#1b262b', titleFontSize: 14, horizontalItemGutter: 24 },
    },
  };
}

/** Lines are 20 px high, 18 for what is small; the kit's are 22 and 20. */
const lowerLines: typeof theme.defaultAlgorithm = (seed, map = theme.defaultAlgorithm(seed)) => ({
  ...map,
  lineHeight: 20 / 14,
  fontHeight: 20,
  lineHeightSM: 18 / 12,
  fontHeightSM: 18,
});

type Color = readonly number[];

const channelsOf = (color: string): Color => [1, 3, 5].map((at) => Number.parseInt(color.slice(at, at + 2), 16));
const hex = (color: Color) => `#${color.map((channel) => channel.toString(16).padStart(2, '0')).join('')}`;

const darker = (color: Color, share: number): Color => color.map((channel) => Math.round(channel * (1 - share)));

/** That share of a colour on white. */
const tint = (color: Color, share: number): Color => color.map((channel) => Math.round(255 - (255 - channel) * share));

/** The first darker shade that can be read on the colour's own light tint, and so carries white text as well. */
function legible(color: Color): Color {
  const ground = tint(color, 0.08);
  let shade = color;
  for (let share = 0.02; contrast(shade, ground) < 4.5 && share < 1; share += 0.02) shade = darker(color, share);
  return shade;
}

function contrast(one: Color, other: Color): number {
  const [dark = 0, light = 0] = [luminance(one), luminance(other)].sort((a, b) => a - b);
  return (light + 0.05) / (dark + 0.05);
}

/** How bright the eye finds a colour, from 0 to 1. */
function luminance(color: Color): number {
  const [red = 0, green = 0, blue = 0] = color.map((channel) => {
    const share = channel / 255;
    return share <= 0.04045 ? share / 12.92 : ((share + 0.055) / 1.055) ** 2.4;
  });
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
}
