// Reads resources/layouts/**/*.layout: lines as a tree, and the pieces, movements and colours that they define.
// The format is described in resources/layouts/README.md.
const fs = require('fs');
const path = require('path');
const { filesBelow, mistake, root } = require('../job');
const { words } = require('../words');

const folder = 'resources/layouts';
const shared = `${folder}/shared/`;

/// The lines of a text, each with those that stand indented below it: { words, below, where }.
function readTree(text, file) {
  const top = { indent: -1, below: [] };
  const open = [top];
  text.split('\n').forEach((raw, i) => {
    const row = raw.replace(/(^|\s)#(\s.*|$)/, '').trimEnd();
    if (!row.trim()) return;
    const where = (what) => mistake(file, i + 1, what);
    if (/^\s*\t/.test(row)) throw where('indent with blanks, not with tabs');
    const indent = row.length - row.trimStart().length;
    while (open.at(-1).indent >= indent) open.pop();
    const parent = open.at(-1);
    if (parent.below.length && parent.below[0].indent !== indent) throw where('stands neither below a line nor beside one: mind the indentation');
    const line = { indent, words: words(row, where), below: [], where };
    parent.below.push(line);
    open.push(line);
  });
  return top.below;
}

/// Parameters as they are declared: "name" must be given, "name=value" may be.
const readParams = (list, where) => list.map((word) => {
  const [, name, value] = word.match(/^([a-z]\w*)(?:=(.+))?$/i) || [];
  if (!name) throw where(`'${word}' is not a parameter: write name, or name=value`);
  return { name, value };
});

const files = () => filesBelow(folder, '.layout').map((file) => ({ file, text: fs.readFileSync(path.join(root, file), 'utf8') }));

/// The layouts of all files, { line, known }: `known` is what the lines of that file can use. And what was wrong.
function readSources(sources = files()) {
  const layouts = [], mistakes = [];
  const common = { pieces: new Map(), movements: new Map(), colours: new Map(), free: new Set() };
  for (const { file, text } of [...sources].sort((a, b) => b.file.startsWith(shared) - a.file.startsWith(shared))) {
    const known = file.startsWith(shared) ? common
      : Object.fromEntries(Object.entries(common).map(([kind, all]) => [kind, new all.constructor(all)]));
    const define = (kind, name, value, where) => {
      if (known[kind].has(name)) throw where(`'${name}' is already defined`);
      known[kind].set(name, value);
    };
    const readers = {
      layout: (line) => layouts.push({ line, known }),
      piece: ({ words: [, name, ...params], below, where }) =>
        define('pieces', name, { name, params: readParams(params, where), below, where }, where),
      movement({ words: [, ...rest], below, where }) {
        const names = rest.filter((w) => !w.includes('='));
        define('movements', names.join(' '), { params: readParams(rest.slice(names.length), where), below, where }, where);
      },
      colour: ({ words: [, name, value], where }) => define('colours', name, value, where),
      free: ({ words: [, ...names] }) => names.forEach((n) => known.free.add(n)),
    };
    try {
      for (const line of readTree(text, file)) {
        const read = readers[line.words[0]];
        if (!read) throw line.where(`a line at the left begins with ${Object.keys(readers).join(', ')}; here: ${line.words[0]}`);
        read(line);
      }
    } catch (e) {
      mistakes.push(e);
    }
  }
  return { layouts, mistakes };
}

module.exports = { readSources };
