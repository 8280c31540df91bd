// The game asks for pictures, layouts, sounds and other files by name: all of them must have been made, and nothing for
// nobody.
const assert = require('assert');
const path = require('path');
const { test } = require('node:test');
const { spawnSync } = require('child_process');

test('whatever the code asks for is there, and nothing else', () => {
  const { status, stdout, stderr } = spawnSync(path.join(__dirname, '../../tools/check'), { encoding: 'utf8' });
  assert.strictEqual(status, 0, `\n${stdout}${stderr}`);
});
