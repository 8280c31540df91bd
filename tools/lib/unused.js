// What people have made and nobody uses any more: texts, pictures, sounds, movements, pieces of layouts, includes. Whatever
// is in doubt counts as used.
const fs = require('fs');
const path = require('path');
const { filesBelow, mistake, root, build } = require('./job');
const { readTexts } = require('../make/texts');
const { readTables } = require('./art/tables');
const { readScores } = require('./sound/score');
const { readLayouts } = require('../make/layouts');

const read = (file) => fs.readFileSync(path.join(root, file), 'utf8');
const all = (pattern, text) => [...text.matchAll(pattern)];
const wordsOf = (text) => new Set(text.match(/\w+/g));

/// Code without its comments and includes, and without what stands in quotes.
const plain = (code) => code.replace(/^\s*#include.*|("(?:[^"\\\n]|\\.)*")|\/\/.*/gm, (_, quoted) => (quoted ? '""' : ''));

/// Texts that no code names. `txt::months::january + 3` uses also those behind it, up to the next one that is named.
function texts(sources) {
  const named = new Set(), rows = new Set();
  for (const code of sources.map((file) => plain(read(file)))) {
    const tables = new Map([['txt', ''], ...all(/namespace (\w+) = txt::(\w+);/g, code).map(([, alias, table]) => [alias, table])]);
    for (const [, first, space, middle, last, counts] of all(/(\bfirst\w* = )?\b(\w+)::(?:(\w+)::)?(\w+)( [+-] )?/g, code)) {
      if (!tables.has(space)) continue;
      const name = `${middle || tables.get(space)}::${last}`;
      named.add(name);
      if (first || counts) rows.add(name);
    }
  }
  return [...readTexts()].flatMap(([table, its]) => {
    const names = new Map(its.map((t) => [t.id, `${table}::${t.constant}`]));
    const isUsed = (id) => {
      while (names.has(id) && !named.has(names.get(id))) id--;
      return rows.has(names.get(id));
    };
    return its.filter((t) => !named.has(names.get(t.id)) && !isUsed(t.id)).map((t) => mistake(t.file, t.line, `nobody uses the text '${t.constant}'`));
  });
}

/// Pictures whose name stands neither in the code nor in a packed file. Code may put it together, "race/prize_" + ... or
/// "chest/%s_open.png": of numbers, and of words that it knows.
function pictures(sources) {
  const code = sources.map(read).join('\n').replace(/("(?:[^"\\\n]|\\.)*")|\/\/.*/g, '$1');
  const packed = fs.readdirSync(path.join(build, 'resources'), { recursive: true }).filter((f) => /\.(csb|plist|json|skel)$/.test(f) && f !== 'quillmoor_ski_russian.plist');
  const quoted = [code, ...packed.map((f) => read(`build/resources/${f}`))].flatMap((text) => all(/"((?:[^"\\\n]|\\.)*)"/g, text).map(([, inside]) => inside));
  const names = new Set(quoted), known = wordsOf(code);
  const series = [...names].filter((n) => /^(\w+\/)+\w*(%.*)?$/.test(n)).map((n) => [n.replace(/%.*/, ''), n.replace(/^[^%]*$|.*%\d*[a-z]/, '')]);
  const isKnown = (text) => known.has(text) || (text.match(/[a-z]+/gi) || []).every((word) => known.has(word));
  const isPutTogether = (name) => series.some(([begins, ends]) => name.startsWith(begins) && name.endsWith(ends) &&
    isKnown(name.slice(begins.length, ends ? -ends.length : name.lastIndexOf('.'))));
  return readTables().pictures.filter(({ name }) => !names.has(name) && !isPutTogether(name))
    .map(({ name, where }) => where(`nobody uses the picture '${name}'`));
}

/// Sounds that nobody plays. Those with a constant are heard where that is named; the list of those under which the music
/// steps back plays none. A sound with a folder of its own belongs to what stands there.
function sounds(sources) {
  const [common, list] = ['Classes/Young/Sound.h', 'Classes/Young/Sound.cpp'];
  const code = sources.filter((file) => file !== common && file !== list).map(read).join('\n').replace(/("(?:[^"\\\n]|\\.)*")|\/\/.*/g, '$1');
  const played = all(/"(\w+)(%\d*d)?"/g, code).map(([, name, number]) => new RegExp(`^${name}${number ? '\\d+' : ''}$`));
  for (const [, constant, name] of all(/const char\* (\w+) = "(\w+)"/g, read(common)))
    if (new RegExp(`\\bsounds::${constant}\\b`).test(code)) played.push(new RegExp(`^${name}$`));
  return readScores().sounds.flatMap(({ names, music, file, line }) => names.filter((name) => !music && !name.includes('/') && !played.some((p) => p.test(name)))
    .map((name) => mistake(file, line, `nobody hears the sound '${name}'`)));
}

/// Movements that begin when a popup stands already, or last longer than its clips.
function movements() {
  const found = readLayouts().layouts.flatMap(({ unseen }) => unseen.map(({ frames, where }) => where(`nobody sees what moves at ${frames}: no clip shows it to its end`)));
  return [...new Map(found.map((f) => [f.message, f])).values()];
}

/// Pieces with which no line of a layout begins.
function pieces() {
  const files = filesBelow('resources/layouts', '.layout').map((file) => ({ file, text: read(file) }));
  const used = new Set(files.flatMap(({ text }) => all(/^ +([a-z]\w*)/gm, text).map(([, word]) => word)));
  return files.flatMap(({ file, text }) => text.split('\n').flatMap((row, i) => {
    const [, name] = /^piece (\w+)/.exec(row) || [];
    return name && !used.has(name) ? mistake(file, i + 1, `nobody uses the piece '${name}'`) : [];
  }));
}

const everywhere = wordsOf(`bool char class const constexpr default delete else enum explicit float for get if init inline int namespace
  operator override private protected public return size sizeof std string struct template this using virtual void`);

/// Whatever a header declares, also inside its classes: who uses a button need not write its type.
function declared(header) {
  const code = plain(read(header));
  if (/\boperator\s*[^\s\w(]/.test(code)) return undefined; // whose use can't be seen
  const names = [/#define (\w+)/g, /\b(?:class|struct|enum) (\w+)/g, /\b([a-z_]\w*)\s*[({;=[,}:]/gi].flatMap((p) => all(p, code).map(([, name]) => name));
  const spaces = new Set(all(/\bnamespace (\w+)/g, code).map(([, name]) => name));
  return names.filter((name) => !spaces.has(name) && !everywhere.has(name));
}

/// Includes of our own headers of which the file names nothing.
function includes(sources) {
  const headers = new Map();
  return sources.flatMap((file) => {
    const text = read(file), names = wordsOf(plain(text)), own = path.basename(file).replace(/(Test)?\.\w+$/, '.h');
    return text.split('\n').flatMap((row, i) => {
      const [, name] = /^#include "(.*\.h)"/.exec(row) || [];
      const header = name && path.basename(name) !== own && [name, `Classes/${name}`, `build/code/${name}`, path.join(path.dirname(file), name)].find((f) => fs.existsSync(path.join(root, f)));
      if (!header) return [];
      if (!headers.has(header)) headers.set(header, declared(header));
      const its = headers.get(header);
      return !its || its.some((n) => names.has(n)) ? [] : mistake(file, i + 1, `nothing of ${name} is used here`);
    });
  });
}

const code = (...folders) => folders.flatMap((f) => ['.cpp', '.h', '.inc'].flatMap((ending) => filesBelow(f, ending)));

/// Complaints, each with file and line.
module.exports = () => {
  const game = code('Classes', 'engine', 'platform');
  return [...texts(game), ...pictures(game), ...sounds(game), ...movements(), ...pieces(), ...includes([...game, ...code('tests', 'tools', 'bench')])].map((found) => found.message);
};
