/** The start-up settings as the main page sets them (public/settings.js), read when they are needed. */
interface StartupSettings {
  nginxAddress: string;
  /**
   * A string: '0' is truthy, so compare it rather than test it for truth.
   */
  usePlus: string;
  routerBase: string;
  version_android: string;
  version_ios: string;
  update_url: string;
  show_url: string;
  android_url: string;
  packageHosts: readonly string[];
  sso_uri: string;
  ssoEntityId: string;
  ssoServer: string;
  staffLoginDisplay: string;
  /**
   * Has no entry in WHEN_UNSET, so it reads as undefined until the page sets it.
   */
  enable_username_password_flag?: boolean;
  cipherKey: string;
  copyright: string;
  systemCopyright: string;
  servicePhoneNo: string;
  watermarkText: string;
  backendIp: string;
  redirectOrigins: readonly string[];
  debugBar: boolean;
  designerGuide: string;
  designerQuestions: string;
  minimumFactoringRateDocumentId: string;
  lesseeLoanExamination: string;
  waybillLabelFileId: string;
}

const WHEN_UNSET: StartupSettings = {
  nginxAddress: '',
  usePlus: '0',
  routerBase: '/',
  version_android: '1.0',
  version_ios: '1.0',
  update_url: '',
  show_url: '',
  android_url: '',
  packageHosts: [],
  sso_uri: '/saml2-applogin',
  ssoEntityId: '',
  ssoServer: '',
  staffLoginDisplay: '1',
  cipherKey: '',
  copyright: '',
  systemCopyright: '',
  servicePhoneNo: '',
  watermarkText: '',
  backendIp: '',
  redirectOrigins: [],
  debugBar: false,
  designerGuide: '',
  designerQuestions: '',
  minimumFactoringRateDocumentId: 'minimumFactoringRate',
  lesseeLoanExamination: 'manufactureLoanApproval_Act2',
  waybillLabelFileId: '',
};

/**
 * Looks at the global on each read, so a value that the page sets later still counts. Only null
 * and undefined fall back to the default: an empty string or `false` from the page stands. A new
 * setting mustn't share its name with a browser global such as `name`, which would be found before
 * the default.
 */
export const settings: Readonly<StartupSettings> = new Proxy(WHEN_UNSET, {
  get: (unset, name) => Reflect.get(globalThis, name) ?? Reflect.get(unset, name),
});
