// The start-up settings: what differs from one installation to the next. The address of the platform's servers comes
// first; everything else may stay as it is. The page reads these values when it needs them and never changes them.
(() => {
  // The update service stands on a server of its own; the empty text means that there is none.
  var updateServer = '';
  var isPhone = 'phoneBridge' in window || /Android|iPhone|iPad/.test(navigator.userAgent);

  Object.assign(window, {
    // Scheme, host and port of the platform's servers, without a trailing "/"; the empty text is this page's own origin.
    nginxAddress: '',
    // "1": a phone, whose downloads go through the app; anything else: a desktop browser.
    usePlus: isPhone ? '1' : '0',
    routerBase: '/',

    // The installed app and where it looks for newer versions.
    version_android: '1.0',
    version_ios: '1.0',
    update_url: updateServer + '/kqApp/api/appversion?pro=quorlen',
    show_url: updateServer + '/app/index.html?pro=quorlen',
    android_url: updateServer + '/kqApp/api/getApplink?linkType=0&pro=quorlen',
    // Hosts from which an Android package may be installed, besides the update server's own.
    packageHosts: [],

    // Single sign-on of the staff.
    sso_uri: '/saml2-applogin',
    ssoEntityId: '',
    ssoServer: '',
    staffLoginDisplay: '1',

    // Secrets shared with the server, texts and contacts of the operator.
    cipherKey: 'local-dev',
    copyright: 'QUORLEN',
    systemCopyright: 'QUORLEN',
    servicePhoneNo: 'Tel 400-000-0000',
    watermarkText: 'QUORLEN',
    backendIp: '',

    // Origins besides this page's own to which a sign-in may lead with "redirect".
    redirectOrigins: [],
    // Shows the debugging bar on business forms.
    debugBar: false,

    // Pages about the template designer: a guide, and questions that are open. Empty texts show no links.
    designerGuide: '',
    designerQuestions: '',

    // The document with the lowest rate for factoring.
    minimumFactoringRateDocumentId: 'minimumFactoringRate',

    // The station at which loans of manufacturers' lessees are examined.
    lesseeLoanExamination: 'manufactureLoanApproval_Act2',

    // The stored file with the labels of waybills, where the printing service doesn't name one for each print.
    waybillLabelFileId: '',
  });
})();
