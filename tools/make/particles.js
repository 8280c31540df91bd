// resources/particles: effects, and the names under which the game asks for them. Each name becomes a file of its own.
const fs = require('fs');
const path = require('path');
const { job, filesBelow, mistake, root } = require('../lib/job');
const { readTables } = require('../lib/art/tables');
const { table } = require('../lib/words');

const folder = 'resources/particles', used = `${folder}/used.txt`;

const number = (v) => typeof v === 'number' && Math.abs(v) <= 10000;
const pair = (v) => Array.isArray(v) && v.length === 2 && v.every(number);
const listOf = (one) => (v) => (Array.isArray(v) ? v.length > 0 && v.every(one) : one(v));
const range = (v) => number(v) || (pair(v) && v[0] <= v[1]);
const keys = {
  pictures: listOf((v) => typeof v === 'string'), colours: listOf((v) => /^#[0-9a-f]{6}$/i.test(v)),
  burst: number, perSecond: number, lasts: number, sizeAtEnd: number, slows: number, tumble: number, fadeIn: number, fadeOut: number,
  life: range, direction: range, speed: range, size: range, turn: range, spin: range, sway: range,
  area: pair, pull: pair, glow: (v) => typeof v === 'boolean', attached: (v) => typeof v === 'boolean',
};

function check(effect, drawn, say) {
  for (const [key, value] of Object.entries(effect)) {
    if (!keys[key]) throw say(`'${key}' is not known: README.md has the list`);
    if (!keys[key](value)) throw say(`'${key}' can't be ${JSON.stringify(value)}`);
  }
  if (!effect.pictures) throw say('names no pictures');
  const missing = [effect.pictures].flat().find((p) => !drawn.has(p));
  if (missing) throw say(`no picture '${missing}'`);
  if (!(effect.burst > 0 || effect.perSecond > 0)) throw say("nothing flies: give 'burst' or 'perSecond'");
}

/// All effects by the file that the game reads.
function readEffects(drawn) {
  const effects = {}, files = {};
  for (const file of filesBelow(folder, '.json')) {
    const name = path.basename(file, '.json'), text = fs.readFileSync(path.join(root, file), 'utf8');
    const say = (what) => mistake(file, 1, what);
    try {
      effects[name] = JSON.parse(text);
    } catch (e) {
      throw say(e.message);
    }
    check(effects[name], drawn, say);
    files[`particles/${name}.json`] = effects[name];
  }
  for (const { cells: [name, effect, ...changes], line } of table(fs.readFileSync(path.join(root, used), 'utf8'))) {
    const say = (what) => mistake(used, line, what);
    if (!effects[effect]) throw say(`no effect '${effect}'`);
    if (files[name]) throw say(`'${name}' stands here twice`);
    files[name] = { ...effects[effect] };
    for (const change of changes) {
      const [, key, value] = change.match(/^(\w+)=(.+)$/) || [];
      if (!key) throw say(`'${change}' is not a change: write key=value, without blanks`);
      try {
        files[name][key] = JSON.parse(value);
      } catch {
        files[name][key] = value; // a word needs no quotes
      }
    }
    check(files[name], drawn, say);
  }
  return files;
}

module.exports = async () => {
  const drawn = new Set(readTables().pictures.map((p) => p.name));
  await Promise.all(Object.entries(readEffects(drawn)).map(([name, effect]) => {
    const text = JSON.stringify(effect);
    return job({ outputs: [`resources/${name}`], text, run: ([out]) => fs.writeFileSync(out, text) });
  }));
};
