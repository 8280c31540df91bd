// resources/layouts/**/*.layout: the screens, each packed into the file that the game asks for.
const fs = require('fs');
const { job } = require('../lib/job');
const { readTables } = require('../lib/art/tables');
const { readSources } = require('../lib/layout/source');
const { Builder } = require('../lib/layout/build');
const { isSize } = require('../lib/layout/values');
const { readNames } = require('./names');

/// All layouts as { file, packed }, and every mistake in them.
function readLayouts(sources, names = new Map(readNames().map((n) => [n.constant, n.text])), art = readTables()) {
  const { layouts, mistakes } = readSources(sources);
  const sizes = new Map(), found = [];
  for (const layout of layouts) {
    const { words: [, file, size, more], where } = layout.line;
    layout.file = names.get(file) || file;
    const whole = /\.\w+$/.test(layout.file || '') && !more && (!size || isSize(size));
    if (!whole) mistakes.push(where("a layout has a file's name, or its constant, and perhaps a size: 'layout level/lives.csb 1280x720'"));
    else if (sizes.has(layout.file)) mistakes.push(where(`${layout.file} is already drawn elsewhere`));
    else found.push(layout);
    sizes.set(layout.file, size ? size.split('x').map(Number) : [0, 0]);
  }
  const things = { names, layouts: sizes, pictures: new Map(art.pictures.map((p) => [p.name, [p.w, p.h]])), palette: art.colours };
  const all = found.map(({ file, line, known }) => {
    const builder = new Builder({ ...things, known });
    const packed = builder.build(line);
    mistakes.push(...builder.mistakes);
    return { file, packed, unseen: builder.unseen || [] };
  });
  // One for each line: a line that makes five nodes has one mistake, not five.
  const told = new Map(mistakes.reverse().map((m) => [m.message.match(/^\S+:\d+:/)?.[0] || m.message, m.message]));
  return { layouts: all, mistakes: [...told.values()].sort(new Intl.Collator('en', { numeric: true }).compare) };
}

module.exports = async () => {
  const { layouts, mistakes } = readLayouts();
  // With mistakes too, so that you can look at what is there already.
  await Promise.all(layouts.map(({ file, packed }) => {
    const text = JSON.stringify(packed);
    return job({ outputs: [`resources/${file}`], text, run: ([out]) => fs.writeFileSync(out, text) });
  }));
  if (mistakes.length) throw new Error(mistakes.join('\nerror: '));
};
module.exports.readLayouts = readLayouts;
