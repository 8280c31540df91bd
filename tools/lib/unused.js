// What people have made and nobody uses any more: texts, pictures, sounds, movements, clips, pieces of layouts, includes.
// Whatever is in doubt counts as used.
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

/// Code without its comments.
const spoken = (code) => code.replace(/("(?:[^"\\\n]|\\.)*")|\/\/.*/g, '$1');

/// ... and without includes and what stands in quotes.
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
  const code = spoken(sources.map(read).join('\n'));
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

/// Whether code plays a sound: it names that, or a row of them, "tone_%d". What stands in a comment plays none, nor does a
/// constant that is named nowhere else.
function player(sources) {
  const codes = sources.map(({ file, text }) => ({ file, code: spoken(text) }));
  const everything = codes.map(({ code }) => code).join('\n');
  const isUsed = (constant, { file, code }) => (file.endsWith('.h') ? everything.includes(`::${constant}`) : all(new RegExp(`\\b${constant}\\b`, 'g'), code).length > 1);
  const named = codes.flatMap((source) => all(/"((?:\w+\/)*\w+)(%\d*d)?(?:\.ogg)?"/g, source.code.replace(/(?<=\* ?|_view )(\w+) = "\w+"/g, (all, constant) => (isUsed(constant, source) ? all : ''))));
  const played = named.map(([, name, number]) => new RegExp(`^${name}${number ? '\\d+' : ''}$`));
  return (name) => played.some((p) => p.test(name));
}

/// Sounds that nobody plays. Each place of the farm that code names has its own, with which it is built.
function sounds(sources) {
  const plays = player(sources.map((file) => ({ file, text: read(file) })));
  return readScores().sounds.flatMap(({ names, music, file, line }) => names.filter((name) => !music && !plays(name.replace(/.*\/(\w+)\/build$/, '$1')))
    .map((name) => mistake(file, line, `nobody hears the sound '${name}'`)));
}

/// Movements that begin when a popup stands already, or last longer than its clips.
function movements(layouts) {
  const found = layouts.flatMap(({ unseen }) => unseen.map(({ frames, where }) => where(`nobody sees what moves at ${frames}: no clip shows it to its end`)));
  return [...new Map(found.map((f) => [f.message, f])).values()];
}

/// Clips that neither code nor a figure names; code may put a number behind it.
function clips(sources, layouts) {
  const figures = ({ clip, children = [] }) => [clip, ...children.flatMap(figures)];
  const played = new Set([...layouts.flatMap(({ packed }) => figures(packed)), ...all(/"(\w+)"/g, sources.map((file) => spoken(read(file))).join('\n')).map(([, word]) => word)]);
  return filesBelow('resources/layouts', '.layout').flatMap((file) => read(file).split('\n').flatMap((row, i) => {
    const [, name, stem] = /^ +clip ((\w+?)\d*) /.exec(row) || [];
    return name && !played.has(name) && !played.has(stem) ? mistake(file, i + 1, `nobody plays the clip '${name}'`) : [];
  }));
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
  const game = code('Classes', 'engine', 'platform'), { layouts } = readLayouts();
  return [...texts(game), ...pictures(game), ...sounds(game), ...movements(layouts), ...clips(game, layouts), ...pieces(), ...includes([...game, ...code('tests', 'tools', 'bench')])].map((found) => found.message);
};
module.exports.player = player;
