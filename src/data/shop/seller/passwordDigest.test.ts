import { createHash } from 'node:crypto'
import { expect, test } from 'vitest'
import { sha256 } from './sha256'

test.each(['', 'secret', '비밀번호', 'x'.repeat(55), 'x'.repeat(56), 'x'.repeat(200)])(
  'the digest of %j is the one that everybody computes',
  (text) => expect(sha256(text)).toBe(createHash('sha256').update(text).digest('hex')),
)
