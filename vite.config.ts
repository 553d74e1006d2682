import vue from '@vitejs/plugin-vue'
import { defineConfig } from 'vitest/config'
import { localService } from './service/middleware.ts'

export default defineConfig({
  plugins: [vue(), localService()],
  server: { host: '127.0.0.1' },
  build: { target: 'es2022', reportCompressedSize: true },
  test: {
    include: ['src/**/*.test.ts', 'service/**/*.test.ts', 'tests/unit/**/*.test.ts'],
    environment: 'node',
  },
})
