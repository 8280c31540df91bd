// What npm has installed, where a full disk, a kill or a lost network cut it off. Debian's packages are all there.
const assert = require('assert');
const fs = require('fs');
const os = require('os');
const path = require('path');
const { test } = require('node:test');
const { spawnSync } = require('child_process');

test('what was cut off is installed anew, and what is whole stays', () => {
  const tree = fs.mkdtempSync(path.join(os.tmpdir(), 'setup-'));
  const at = (...parts) => path.join(tree, ...parts);
  const write = (file, text) => {
    fs.mkdirSync(path.dirname(at(file)), { recursive: true });
    fs.writeFileSync(at(file), text, { mode: 0o755 });
  };
  const setUp = () => spawnSync(at('tools/setup'), { env: { ...process.env, PATH: `${at('bin')}:${process.env.PATH}` } }).status;
  try {
    write('tools/setup', fs.readFileSync(path.join(__dirname, '../../tools/setup')));
    write('package.json', '{"dependencies": {"font": "1.0.0"}}');
    write('bin/dpkg-query', '#!/bin/sh\nshift 3\nprintf "installed %s\\n" "$@"');
    write('bin/npm', `#!/bin/sh
      mkdir -p node_modules/font
      cat full 2>/dev/null || touch node_modules/font/letters`);
    write('full', 'npm warn tar TAR_ENTRY_ERROR ENOSPC: no space left on device');
    assert.strictEqual(setUp(), 1); // to npm itself all went well
    fs.rmSync(at('full'));
    write('node_modules/font/half', '');
    assert.strictEqual(setUp(), 0);
    assert.deepStrictEqual(fs.readdirSync(at('node_modules/font')), ['letters']);
    write('bin/npm', '#!/bin/sh\nexit 1');
    assert.strictEqual(setUp(), 0);
  } finally {
    fs.rmSync(tree, { recursive: true });
  }
});
