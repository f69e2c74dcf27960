import type { NoQuery, PageRow } from '@/platform/pages'
import LaunchPage from './login/LaunchPage.vue'
import LoginPage from './login/LoginPage.vue'

export interface AccountRoutes {
  '/pages/LaunchPage/LaunchPage': NoQuery
  '/pages/login/loginTip': NoQuery
  '/pages/login/login': NoQuery
  '/pages/login/UserAgreement': NoQuery
  '/pages/login/privacyPolicy': NoQuery
  '/pages/login/register': NoQuery
  '/pages/login/joinUs': NoQuery
  '/pages/mine/userInfo': NoQuery
  '/pages/setting/setting': NoQuery
  '/pages/setting/AboutUs': NoQuery
  '/pages/setting/logOff': NoQuery

  // By address only: no other page leads here.
  /** Signs in by a code sent to the phone. */
  '/pages/login/loginPhone': NoQuery
  /** The first of four steps to another phone number. */
  '/pages/setting/Account': NoQuery
  '/pages/setting/Account_2': NoQuery
  '/pages/setting/Account_3': { token?: string }
  '/pages/setting/Account_4': NoQuery
  '/pages/setting/NoticeSetting': NoQuery
  /** Leads on to `/pages/login/privacyPolicy`. */
  '/pages/setting/PrivacyPolicy': NoQuery
}
declare module '@/platform/pages' {
  interface Routes extends AccountRoutes {}
}

export const accountPages: Record<keyof AccountRoutes, PageRow> = {
  '/pages/LaunchPage/LaunchPage': {
    title: 'Tessaro健身',
    load: () => Promise.resolve({ default: LaunchPage }),
    quitOnBack: true,
    needsNoLogin: true,
  },
  '/pages/login/loginTip': { title: '登录提示', load: () => import('./login/LoginTipPage.vue'), needsNoLogin: true },
  '/pages/login/login': { title: '账号登录', load: () => Promise.resolve({ default: LoginPage }), needsNoLogin: true },
  '/pages/login/UserAgreement': {
    title: '用户协议',
    load: () => import('./agreements/AgreementPage.vue'),
    needsNoLogin: true,
  },
  '/pages/login/privacyPolicy': {
    title: '隐私协议',
    load: () => import('./agreements/AgreementPage.vue'),
    needsNoLogin: true,
  },
  '/pages/login/register': { title: '账号注册', load: () => import('./login/RegisterPage.vue'), needsNoLogin: true },
  '/pages/login/joinUs': { title: '品牌入驻', load: () => import('./login/JoinUsPage.vue'), needsNoLogin: true },
  '/pages/mine/userInfo': { title: '个人资料', load: () => import('./settings/ProfilePage.vue') },
  '/pages/setting/setting': {
    title: '',
    load: () => import('./settings/SettingsPage.vue'),
    swipeBack: false,
    needsNoLogin: true,
  },
  '/pages/setting/AboutUs': { title: '关于我们', load: () => import('./settings/AboutPage.vue'), needsNoLogin: true },
  '/pages/setting/logOff': {
    title: '账号注销',
    load: () => import('./settings/AccountDeletionPage.vue'),
    needsNoLogin: true,
  },

  // by address only
  '/pages/login/loginPhone': {
    title: '手机登录',
    load: () => import('./login/PhoneLoginPage.vue'),
    needsNoLogin: true,
  },
  '/pages/setting/Account': { title: '账号设置', load: () => import('./phone/PhonePage.vue') },
  '/pages/setting/Account_2': { title: '验证原手机号', load: () => import('./phone/VerifyPhonePage.vue') },
  '/pages/setting/Account_3': { title: '绑定手机号', load: () => import('./phone/BindPhonePage.vue') },
  '/pages/setting/Account_4': { title: '绑定成功', load: () => import('./phone/PhoneBoundPage.vue') },
  '/pages/setting/NoticeSetting': { title: '通知设置', load: () => import('./settings/NoticePreferencesPage.vue') },
  '/pages/setting/PrivacyPolicy': {
    title: '隐私政策',
    load: () => import('./login/PrivacyEntryPage.vue'),
    needsNoLogin: true,
  },
}
