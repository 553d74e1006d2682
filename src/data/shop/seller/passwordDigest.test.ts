/*
 * Compares the digest with Node's SHA-256, also at 55 and 56 bytes, where the padding starts to
 * need another block.
 */
import { createHash } from 'node:crypto'
import { expect, test } from 'vitest'
import { sellerPasswordDigest } from './passwordDigest'

test.each(['', 'secret', '비밀번호', 'x'.repeat(55), 'x'.repeat(56), 'x'.repeat(200)])(
  'the digest of %j is the one that everybody computes',
  (text) =>
    expect(sellerPasswordDigest(text)).toBe(createHash('sha256').update(text).digest('hex')),
)
