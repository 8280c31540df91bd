// A job makes files below build/ from what people edit. It runs only when what it is made from has changed,
// as many side by side as there are cores, and takes a finished result from the cache where one lies there.
const fs = require('fs');
const os = require('os');
const path = require('path');
const crypto = require('crypto');
const { execFile } = require('child_process');

const root = path.resolve(__dirname, '../..');
const build = path.join(root, 'build');
const home = process.env.XDG_CACHE_HOME || path.join(os.homedir(), '.cache');
const cache = process.env.RESOURCE_CACHE || path.join(home, 'cards'); // one for all working copies, beside the compiler's
const cacheDays = 60; // so long a result waits there to be asked for again
const stampFile = path.join(build, 'stamps.json');

/// What was made, from what, and when it was written. Where the note is missing or damaged, everything is made anew.
function readStamps() {
  try {
    return JSON.parse(fs.readFileSync(stampFile)) || {};
  } catch {
    return {};
  }
}
const stamps = readStamps(), renewed = {};
const wanted = new Set();
const contents = new Map();
let free = os.cpus().length;
const waiting = [];
const counts = { made: 0, cached: 0, kept: 0 };
let begun = 0;

function hashOfFile(file) {
  if (!contents.has(file)) contents.set(file, crypto.createHash('sha1').update(fs.readFileSync(path.resolve(root, file))).digest('hex'));
  return contents.get(file);
}

async function slot(work) {
  if (free > 0) free--;
  else await new Promise((go) => waiting.push(go));
  try {
    return await work();
  } finally {
    const next = waiting.shift();
    if (next) next();
    else free++;
  }
}

/// Whether one of these tools runs under this number. One that has ended may be listed still, without a command.
function isRunning(pid) {
  try {
    return fs.readFileSync(`/proc/${pid}/cmdline`, 'latin1').includes('node');
  } catch {
    return false;
  }
}

/// A folder in this one for what is half done: it goes when the run ends. What a killed run has left goes now.
function scratchIn(folder) {
  const all = path.join(folder, 'scratch'), own = path.join(all, `${process.pid}`);
  fs.mkdirSync(own, { recursive: true });
  for (const run of fs.readdirSync(all)) if (!isRunning(run)) fs.rmSync(path.join(all, run), { recursive: true, force: true });
  process.on('exit', () => fs.rmSync(own, { recursive: true, force: true }));
  return own;
}
let scratch, cacheScratch, scratchFiles = 0;
function openScratch() {
  if (scratch) return;
  scratch = scratchIn(build);
  cacheScratch = scratchIn(cache); // it may be another disk's
  process.env.TMPDIR = scratch; // for the programs that are called
}

/// A phone's package refuses names with other signs, drops those that begin with one, and of two that differ only in
/// their capitals keeps one.
const packed = new Map();
function checkName(output) {
  const other = packed.get(output.toLowerCase()) || output;
  packed.set(other.toLowerCase(), other);
  if (other !== output) throw new Error(`${output}: a phone can't tell it from ${other}`);
  if (!output.split('/').every((part) => /^[a-z0-9][\w.-]*$/i.test(part))) throw new Error(`${output}: a phone's package can't hold this name`);
}

/// A stamp holds for the file as it was written then. Another run may have written it since: for an edit that was taken
/// back, or one that was killed.
function stampOf(key, file) {
  const written = fs.statSync(file, { throwIfNoEntry: false });
  return written && `${key} ${written.mtimeMs}`;
}

/// Makes `outputs` (paths below build/) with `run(paths)`, unless they are already made from the same things.
/// inputs: files, the tool's own source among them. text: whatever else the result depends on. What is `quick` to make
/// isn't worth a place in the cache, and where `run` has something to complain about, it gives false: each working copy
/// shall hear it.
async function job({ outputs, inputs = [], text = '', quick = false, run }) {
  const key = crypto.createHash('sha1').update(JSON.stringify([outputs, inputs.map(hashOfFile), text])).digest('hex');
  const paths = outputs.map((o) => path.join(build, o));
  outputs.filter((o) => o.startsWith('resources/')).forEach(checkName);
  outputs.forEach((o) => wanted.add(o));
  begun++;
  if (outputs.every((o, i) => stamps[o] && stamps[o] === stampOf(key, paths[i]))) return void counts.kept++;
  paths.forEach((p) => fs.mkdirSync(path.dirname(p), { recursive: true }));
  let stored = quick ? [] : outputs.map((_, i) => path.join(cache, key.slice(0, 2), `${key}-${i}`));
  openScratch();
  const fresh = paths.map((p) => path.join(scratch, `${scratchFiles++}.${path.basename(p)}`));
  if (stored.length && stored.every((s) => fs.existsSync(s))) {
    const now = new Date();
    stored.forEach((s, i) => {
      fs.copyFileSync(s, fresh[i]);
      fs.utimesSync(s, now, now);
    });
    counts.cached++;
  } else {
    if ((await slot(() => run(fresh))) === false) stored = [];
    stored.forEach((s, i) => {
      fs.mkdirSync(path.dirname(s), { recursive: true });
      const copy = path.join(cacheScratch, path.basename(s));
      fs.copyFileSync(fresh[i], copy);
      fs.renameSync(copy, s);
    });
    counts.made++;
  }
  // What came out as before stays as it is, so that nothing is compiled anew for it.
  fresh.forEach((f, i) => {
    const same = isSame(f, paths[i]);
    renewed[outputs[i]] = stampOf(key, same ? paths[i] : f);
    if (same) fs.rmSync(f);
    else fs.renameSync(f, paths[i]);
  });
}

/// How far the run is. It knows of all its jobs after the first seconds.
function progress() {
  const said = (number) => number.toLocaleString('en');
  return `${said(counts.made + counts.cached + counts.kept)} of ${said(begun)}`;
}

const isSame = (a, b) => fs.existsSync(b) && fs.statSync(a).size === fs.statSync(b).size && fs.readFileSync(a).equals(fs.readFileSync(b));

/// Runs a program; the error says what it printed.
function program(name, args, options = {}) {
  return new Promise((done, fail) => {
    const child = execFile(name, args, { maxBuffer: 1 << 28, ...options }, (error, out, complaint) =>
      error ? fail(new Error(`${name} ${args.slice(0, 6).join(' ')}: ${complaint || error.message}`)) : done(out));
    if (options.input !== undefined) child.stdin.end(options.input);
  });
}

/// Every file below a folder of the tree, sorted, relative to the root.
function filesBelow(folder, ending = '') {
  const all = [];
  const look = (f) => {
    if (!fs.existsSync(path.join(root, f))) return;
    for (const e of fs.readdirSync(path.join(root, f), { withFileTypes: true })) {
      if (e.isDirectory()) look(`${f}/${e.name}`);
      else if (e.name.endsWith(ending)) all.push(`${f}/${e.name}`);
    }
  };
  look(folder);
  return all.sort();
}

/// Forgets and deletes what no job makes any more, and remembers the rest for the next run. Another run may have ended
/// meanwhile: the compiler's, for the constants.
function finish(whole) {
  const all = { ...readStamps(), ...renewed };
  if (whole) {
    for (const old of Object.keys(all).filter((o) => !wanted.has(o))) {
      fs.rmSync(path.join(build, old), { force: true });
      delete all[old];
    }
  }
  fs.mkdirSync(build, { recursive: true });
  fs.writeFileSync(`${stampFile}.${process.pid}`, JSON.stringify(all));
  fs.renameSync(`${stampFile}.${process.pid}`, stampFile);
  if (counts.made) tidyCache();
  return counts;
}

function tidyCache() {
  const oldest = Date.now() - cacheDays * 24 * 3600 * 1000;
  for (const name of fs.readdirSync(cache, { recursive: true })) {
    const file = path.join(cache, name), found = fs.statSync(file, { throwIfNoEntry: false });
    if (found?.isFile() && found.mtimeMs < oldest) fs.rmSync(file, { force: true });
  }
}

/// An error in a file that people edit: says where.
const mistake = (file, line, what) => new Error(`${file}:${line}: ${what}`);

module.exports = { job, program, progress, filesBelow, finish, mistake, root, build };
