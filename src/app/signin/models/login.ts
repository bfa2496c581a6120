/** Signing in and out, and the outcome of the last try. */
import type { Organization, User } from '@/admin/access/types';
import { clearAllCacher } from '@/core/cacher';
import { codeConstants } from '@/core/constant';
import { message } from '@/core/notices';
import { clearSession, type Envelope, RequestFailure } from '@/core/request';
import { reloadAuthorized, setAuthority } from '@/core/routing/authority';
import { defineModel } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import { takeAuthority } from '@/user/session';
import { forgetGesture } from '../gesture';
import { endSession, enter, leave, orNoSession } from '../passage';
import * as service from '../service';

export interface LoginState {
  /** The result code of the last sign-in; absent while nothing was tried. */
  status?: number;
  /** How many wrong passwords are left before the account is locked. */
  remainCount?: number;
  /** The server's own words for the outcome. */
  said?: string;
  /** "1" while the user still has to choose the organisation to work in. */
  isOrgSwitch: string;
  /** The id of the organisation in which the user works now. */
  currentUserOrg: string;
}

export interface SignInValues {
  username: string;
  /** The typed password, or the PIN that stands in for it. */
  password: string;
  type?: string;
  ssostr?: string;
  /** The PIN field, where the form has one. */
  securityCode?: string;
  /** "1" ends the session that the account has elsewhere. */
  forceLogin?: string;
  debtor?: string;
}

export interface TelephoneValues {
  username: string;
  securityCode: string;
  debtor: 'true';
  type?: string;
  forceLogin?: string;
}

interface Verdict {
  /** Comes with a wrong password. */
  remainCount?: number;
  currentAuthority?: string | string[];
}

export type SignInReply = Envelope<User & Verdict>;

/** A sign-in reply, also one of a refusal, or a status of the client's own. */
interface Outcome {
  code?: number;
  status?: number;
  message?: string;
  data?: Verdict;
}

/** The reply of a sign-in that succeeded, or the code of the refusal; nothing when the page left for another site. */
export type SignInResult = SignInReply | number | false | undefined;

declare module '@/core/store' {
  interface Models {
    login: {
      state: LoginState;
      reducers: {
        saveCurrentUserOrg: { data?: { directOrganization?: Organization } };
        setCurrentGroup: string;
        setState: Partial<LoginState>;
        logoutSuccess: undefined;
      };
      effects: {
        changeLoginStatus(outcome: Outcome): void;
        setEmptySession(): void;
        /** "false": the account may not sign in with a password; "noPin": the PIN is missing. */
        login(values: SignInValues): Promise<SignInResult | 'false' | 'noPin'>;
        telLogin(values: TelephoneValues): Promise<SignInResult>;
        /** Signs the same user in again after a lost session; the screens stay as they are. */
        loginPer(values: { username: string; password: string }): Promise<boolean>;
        getPin(values: SignInValues): Promise<{ code: string } | 'false' | number | false>;
        getCaptcha(mobile: string): Promise<void>;
        /** `isFinal`: the device forgets the user, also where the server can't be reached. */
        logout(of: { username: string; isFinal?: boolean }): Promise<boolean>;
        /** Signs out without asking the server. */
        logoutDirect(): Promise<boolean>;
        /** Leaves for the sign-in page and forgets the user, in all windows. */
        leave(signOut?: { isTold?: boolean }): void;
        checkOrgSwitch(username: string): Promise<void>;
      };
    };
  }
}

const { SUCCESS, PASSWORD_WILL_EXPIRED, LOGIN_USER_EXIST, EXCESSIVEATTEMPTS, FAILURE } = codeConstants;

const NOBODY: LoginState = { isOrgSwitch: '', currentUserOrg: '' };

const isIn = ({ code }: SignInReply) => code === SUCCESS.code || code === PASSWORD_WILL_EXPIRED.code;

export default defineModel('login', {
  state: NOBODY,

  reducers: {
    saveCurrentUserOrg: (state, { data }) => ({ ...state, currentUserOrg: data?.directOrganization?.id ?? '' }),
    setCurrentGroup: (state, currentUserOrg) => ({ ...state, currentUserOrg }),
    setState: (state, change) => ({ ...state, ...change }),
    logoutSuccess: () => NOBODY,
  },

  effects: {
    changeLoginStatus({ code, status = code, message: said, data }, { dispatch }) {
      dispatch({ type: 'login/setState', payload: { status, remainCount: data?.remainCount, said } });
      if (!data?.currentAuthority) return;
      setAuthority(data.currentAuthority);
      reloadAuthorized();
    },

    setEmptySession: clearSession,

    async login(values, { dispatch }) {
      if (values.securityCode === '') return 'noPin';
      const reply = await service.login(values);
      dispatch({ type: 'login/changeLoginStatus', payload: reply });
      if (!isIn(reply)) return reply.code ?? false;
      return orNoSession(values.username, async () => ((await service.isAllowLogin(values)) ? enter(reply) : 'false'));
    },

    async telLogin(values, { dispatch }) {
      const reply = await service.telLogin(values);
      dispatch({ type: 'login/changeLoginStatus', payload: reply });
      return isIn(reply) ? orNoSession(values.username, () => enter(reply)) : (reply.code ?? false);
    },

    async loginPer(values, { dispatch, own }) {
      let reply = await service.login(values);
      // Whoever types the password here wants to go on here; only that brings a session that works.
      if (reply.code === LOGIN_USER_EXIST.code) reply = await service.login({ ...values, forceLogin: '1' });
      dispatch({ type: 'login/changeLoginStatus', payload: reply });
      if (!isIn(reply)) return false;
      return orNoSession(values.username, async () => {
        // A new session starts in the user's first organisation; the screens behind the dialog belong to this one.
        const { currentUserOrg } = own();
        if (currentUserOrg && currentUserOrg !== reply.data.directOrganization?.id) {
          await service.setCurrentGroup({ id: currentUserOrg });
        }
        // The stored authority may be that of another user, who signed in or out in a window of this browser meanwhile.
        takeAuthority();
        dispatch({ type: 'global/setVisible', payload: false });
        return true;
      });
    },

    async getPin(values, { dispatch }) {
      const reply = await service.login(values);
      dispatch({ type: 'login/changeLoginStatus', payload: reply });
      if (!isIn(reply)) {
        if (reply.code === EXCESSIVEATTEMPTS.code) service.invalidByUsername(values.username).catch(console.error);
        return reply.code ?? false;
      }
      try {
        return (await service.isAllowLogin(values)) ? await service.getPIN(values.username) : 'false';
      } finally {
        await endSession(values.username);
      }
    },

    async getCaptcha(mobile) {
      const { code, message } = await service.getCaptcha(mobile);
      if (code !== SUCCESS.code) throw new RequestFailure('refused', { code, said: message });
    },

    async logout({ username, isFinal }, { dispatch }) {
      // A phone whose store fails must not keep anybody signed in.
      await forgetGesture().catch(console.error);
      const isOut = await service.logout(username).then(
        ({ code }) => code === SUCCESS.code,
        // A session that has ended already needs no sign-out.
        ({ kind }: RequestFailure) => kind === 'session',
      );
      if (isOut || isFinal) leave();
      else {
        dispatch({
          type: 'login/changeLoginStatus',
          payload: { status: FAILURE.code, data: { currentAuthority: 'guest' } },
        });
        message.error(trStr('退出失败，请稍后再试', 'You are still signed in, please try to sign out again'));
      }
      clearAllCacher();
      return isOut;
    },

    async logoutDirect(_, { dispatch, getState }) {
      clearSession();
      // Nothing that was typed gets lost: whoever is known signs in again in front of the open screens.
      if (getState().user.currentUser.id) dispatch({ type: 'global/setVisible', payload: true });
      else leave();
      return true;
    },

    leave,

    async checkOrgSwitch(username, { dispatch }) {
      const isOrgSwitch = (await service.isOrgSwitch()) && (await service.availableGroups(username)).length !== 1;
      dispatch({ type: 'login/setState', payload: { isOrgSwitch: isOrgSwitch ? '1' : '' } });
    },
  },
});
