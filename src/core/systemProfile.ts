/** The identity of this installation: names, footer texts, pictures and the addresses of its fixed pages. */
import logo from './images/logo.svg';
import signInBackground from './images/signin.svg';
import signInBottom from './images/signinBottom.svg';
import { settings } from './settings';

const FONTS =
  '-apple-system, BlinkMacSystemFont, "Segoe UI", "PingFang SC", "Hiragino Sans GB", "Microsoft YaHei", ' +
  '"Noto Sans CJK SC", "Helvetica Neue", Helvetica, Arial, sans-serif, "Apple Color Emoji", "Segoe UI Emoji"';

export const systemProfile = {
  /** Screens compare it with the keys of other installations to switch what is special there. */
  xm: 'quorlen',

  systemName: 'QUORLEN',
  systemSlogan: '',
  systemNameColor: 'rgb(255, 255, 255)',
  systemNameFontSize: '26px',
  systemNameFontFamily: FONTS,
  hideSiderMenuTitle: false,

  systemLoginTypeCh: '登 录',
  systemLoginTypeEn: 'Login',
  systemCopyright: settings.systemCopyright,
  copyright: settings.copyright,
  copyrightColor: 'rgb(0, 150, 230)',
  copyrightFontSize: '14px',
  copyrightFontFamily: FONTS,
  servicePhoneNo: settings.servicePhoneNo,

  logo,
  homeLogo: logo,
  loginPageBackgroundImages: signInBackground,
  loginPageBackgroundImagesBottom: signInBottom,

  client_privacy: `${settings.nginxAddress}/clientPrivacyNotice.html`,
  client_TOU: `${settings.nginxAddress}/clientTermsOfUse.html`,
  sso_Login_URL: `${settings.ssoServer}/idp/startSSO.ping?PartnerSpId=${settings.ssoEntityId}`,

  backendIp: settings.backendIp,
} as const;

console.info(`启动项目: ${systemProfile.xm}`);
