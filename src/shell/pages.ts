import type { Component } from 'vue'

type PageLoader = () => Promise<{ default: Component }>

/** Pages that belong to the shell, not to the app, by their route. */
export const shellPages: Readonly<Record<string, PageLoader>> = {
  'pages/account/login': () => import('./account/LoginPage.vue'),
  'pages/account/register': () => import('./account/RegisterPage.vue'),
  'pages/account/profile': () => import('./account/ProfilePage.vue'),
  'pages/account/password': () => import('./account/PasswordPage.vue'),
}
