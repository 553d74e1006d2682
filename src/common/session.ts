export * from './member'
export * from './memberSession'
