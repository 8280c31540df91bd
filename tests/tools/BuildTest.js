// Building while something goes wrong around it. A small tree stands in for the game: its maker is slow, its compiler a
// script that says when it begins and ends.
const assert = require('assert');
const fs = require('fs');
const os = require('os');
const path = require('path');
const { test, beforeEach, afterEach } = require('node:test');
const { spawn, spawnSync } = require('child_process');

const real = path.join(__dirname, '../..');
let tree;
const at = (...parts) => path.join(tree, ...parts);
const write = (file, text) => {
  fs.mkdirSync(path.dirname(at(file)), { recursive: true });
  fs.writeFileSync(at(file), text, { mode: 0o755 });
};
const settings = () => ({ ...process.env, PATH: `${at('bin')}:${process.env.PATH}`, RESOURCE_CACHE: at('cache') });
const build = () => spawn(at('tools/build'), ['release'], { env: settings(), stdio: 'ignore' });
const resources = () => spawn(at('tools/resources'), { cwd: tree, env: settings(), stdio: 'ignore' });
const ended = (child) => new Promise((done) => child.on('exit', done));
const until = async (what) => {
  for (let i = 0; !what(); i++) {
    assert(i < 500, 'it never came');
    await new Promise((go) => setTimeout(go, 20));
  }
};
const read = (file) => (fs.existsSync(at(file)) ? fs.readFileSync(at(file), 'utf8') : '');
const scratch = () => ['build/scratch', 'cache/scratch'].flatMap((f) => (fs.existsSync(at(f)) ? fs.readdirSync(at(f)) : []));

beforeEach(() => {
  tree = fs.realpathSync(fs.mkdtempSync(path.join(os.tmpdir(), 'build-')));
  for (const file of ['tools/build', 'tools/lib/job.js']) write(file, fs.readFileSync(path.join(real, file)));
  write('package.json', '{}');
  write('resources/one.txt', 'one');
  write('tools/setup', '#!/bin/sh\n');
  write('tools/resources', `#!/usr/bin/env node
    const { job, program, finish } = require('./lib/job');
    job({ outputs: ['resources/one'], inputs: ['resources/one.txt'], run: async ([file]) => {
      require('fs').writeFileSync(file, 'half');
      await program('sh', ['-c', 'while [ -e slow ]; do sleep .02; done']);
      require('fs').writeFileSync(file, 'made');
    } }).then(() => finish(true));`);
  write('bin/cmake', `#!/bin/bash
    [ "$1" = -G ] && { mkdir -p build/release; touch build/release/build.ninja
      echo "CMAKE_HOME_DIRECTORY:INTERNAL=$PWD" >build/release/CMakeCache.txt; exit; }
    echo "begins $(grep -o '/.*' build/release/CMakeCache.txt)" >>seen; sleep .2; echo ends >>seen; [ ! -e mistake ]`);
});
afterEach(() => {
  fs.rmSync(at('slow'), { force: true });
  fs.rmSync(tree, { recursive: true, force: true, maxRetries: 5 });
});

test('two at once take turns', async () => {
  assert.deepStrictEqual(await Promise.all([build(), build()].map(ended)), [0, 0]);
  assert.strictEqual(read('seen'), `begins ${tree}\nends\n`.repeat(2));
  assert.strictEqual(read('build/resources/one'), 'made');
});

test('a copy builds itself, not what it was copied from', async () => {
  await ended(build());
  const first = tree;
  tree = `${first}-copy`;
  try {
    spawnSync('cp', ['-r', first, tree]);
    write('seen', '');
    assert.strictEqual(await ended(build()), 0);
    assert.strictEqual(read('seen'), `begins ${tree}\nends\n`);
  } finally {
    fs.rmSync(tree, { recursive: true });
    tree = first;
  }
});

test('what is saved while its user compiles is compiled again', async () => {
  write('Classes/one.h', 'one');
  const first = build();
  await until(() => read('seen'));
  write('Classes/one.h', 'two');
  await ended(first);
  write('build/release/user.o', 'of one');
  await ended(build());
  assert(fs.statSync(at('Classes/one.h')).mtimeMs > fs.statSync(at('build/release/user.o')).mtimeMs);
});

test('a compile error ends the resource maker too, and nothing stays of it', async () => {
  write('slow', '');
  write('mistake', '');
  assert.notStrictEqual(await ended(build()), 0);
  fs.rmSync(at('slow'));
  await new Promise((go) => setTimeout(go, 200));
  assert.strictEqual(read('build/resources/one'), '');
  fs.rmSync(at('mistake'));
  assert.strictEqual(await ended(build()), 0);
  assert.strictEqual(read('build/resources/one'), 'made');
  assert.deepStrictEqual(scratch(), []);
});

test('a killed resource maker and a damaged note of what was made are made good', async () => {
  write('slow', '');
  const maker = resources();
  await until(() => scratch().length === 2);
  maker.kill('SIGKILL');
  await ended(maker);
  fs.rmSync(at('slow'));
  for (const note of ['', '{"resources/one": ', 'null']) {
    write('build/stamps.json', note);
    fs.rmSync(at('build/resources.made'), { force: true });
    assert.strictEqual(await ended(build()), 0, note);
    assert.strictEqual(read('build/resources/one'), 'made');
    assert.deepStrictEqual(scratch(), []);
  }
});

test('an edit that is taken back while resources are drawn leaves nothing behind', async () => {
  write('tools/resources', `#!/usr/bin/env node
    const fs = require('fs'), { job, program, finish } = require('./lib/job');
    const copy = { inputs: ['resources/one.txt'], run: ([file]) => fs.copyFileSync('resources/one.txt', file) };
    const wait = { text: \`\${Math.random()}\`, run: ([file]) => program('sh', ['-c', 'while [ -e slow ]; do sleep .02; done; echo >' + file]) };
    job({ outputs: ['resources/one'], ...copy }).then(() => job({ outputs: ['resources/two'], ...wait })).then(() => finish(true));`);
  const make = async (text) => {
    write('resources/one.txt', text);
    await ended(resources());
    assert.strictEqual(read('build/resources/one'), text);
  };
  for (const killed of [false, true]) {
    await make('one');
    write('slow', '');
    write('resources/one.txt', 'edit');
    const long = resources();
    await until(() => read('build/resources/one') === 'edit');
    if (killed) long.kill(); // as a mistake in the code does
    write('resources/one.txt', 'one');
    const short = resources(), both = Promise.all([long, short].map(ended));
    await until(() => read('build/resources/one') === 'one');
    fs.rmSync(at('slow'));
    await both;
    await make('edit');
  }
});

test("what a phone's package can't hold is refused", () => {
  const complaints = {
    'resources/a_1.png': '', 'code/a:b': '', 'resources/a:b': "can't hold", 'resources/a_/.png': "can't hold",
    'resources/_a/b': "can't hold", 'resources/A_1.png': "can't tell it from resources/a_1.png",
  };
  const { stdout } = spawnSync('node', ['-e', `
    const { job } = require('./tools/lib/job');
    const make = (output) => job({ outputs: [output], run: ([file]) => require('fs').writeFileSync(file, '') });
    (async () => {
      for (const output of ${JSON.stringify(Object.keys(complaints))}) console.log(await make(output).then(() => '', (e) => e.message));
    })();`], { cwd: tree, encoding: 'utf8', env: settings() });
  const said = stdout.split('\n');
  Object.values(complaints).forEach((complaint, i) => (complaint ? assert(said[i].includes(complaint), said[i]) : assert.strictEqual(said[i], '')));
});
