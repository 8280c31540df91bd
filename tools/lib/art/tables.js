// Reads resources/art/*.txt: colours, parts, and the pictures made of them. The format is described in
// resources/art/README.md.
const fs = require('fs');
const path = require('path');
const { filesBelow, mistake, root } = require('../job');
const { words } = require('../words');

const folder = () => filesBelow('resources/art', '.txt').map((file) => ({ file, text: fs.readFileSync(path.join(root, file), 'utf8') }));

/// One use of a part: { part, values: [without a name], named: { name: value }, file }, all still as written.
function readLayer(list, where, file) {
  const [part, ...rest] = list;
  const layer = { part, values: [], named: {}, where, file };
  for (const word of rest) {
    const [, name, value] = word.match(/^([a-z]\w*)=(.+)$/i) || [];
    if (!name) layer.values.push(word);
    else if (name in layer.named) throw where(`'${name}' is given twice`);
    else layer.named[name] = value;
  }
  return layer;
}

/// A drawing is a list of lines: SVG, or parts with a + between them.
function readDrawing(lines) {
  return lines.flatMap(({ text, where, file }) => {
    if (text.startsWith('<')) return { svg: text, where };
    const layers = [[]];
    words(text, where).forEach((word) => (word === '+' ? layers.push([]) : layers[layers.length - 1].push(word)));
    if (layers.some((l) => !l.length)) throw where("a '+' stands between two parts");
    return layers.map((l) => readLayer(l, where, file));
  });
}

/// "[1..12]" and "[red blue]" run along together, short lists again and again: one copy of the lines for each entry.
function series(lines, where) {
  const lists = [];
  const mark = (text) => text.replace(/\[([^\]]+)\]/g, (_, inside) => {
    const [, from, to] = inside.match(/^(\d+)\.\.(\d+)$/) || [];
    lists.push(from ? Array.from({ length: to - from + 1 }, (_, i) => String(+from + i)) : words(inside, where));
    return `\0${lists.length - 1}\0`;
  });
  const marked = lines.map((l) => ({ ...l, text: l.text.startsWith('<') ? l.text : mark(l.text) }));
  const count = Math.max(1, ...lists.map((l) => l.length));
  const odd = lists.find((l) => count % l.length);
  if (odd) throw where(`a list of ${odd.length} does not go into one of ${count}`);
  return Array.from({ length: count }, (_, i) =>
    marked.map((l) => ({ ...l, text: l.text.replace(/\0(\d+)\0/g, (_, n) => lists[n][i % lists[n].length]) })));
}

/// "[emblem_*]" lists what stands behind that in the names of all parts.
function listParts(sources) {
  const parts = sources.flatMap((s) => [...s.text.matchAll(/^part (\w+)/gm)].map(([, name]) => name));
  const behind = (begins) => parts.filter((p) => p.startsWith(begins)).map((p) => p.slice(begins.length));
  return (text) => text.replace(/\[(\w+)\*\]/g, (_, begins) => `[${behind(begins).join(' ')}]`);
}

/// sources: [{ file, text }]
function readTables(sources = folder()) {
  const listed = listParts(sources);
  const alone = new Set(sources.flatMap((s) => s.text.match(/^\S+\.png/gm) || [])); // these have a line of their own
  const tables = { colours: {}, parts: {}, preferred: {}, pictures: [], sheets: {} };
  const named = new Map();
  const once = (kind, name, where) => {
    if (named.has(`${kind} ${name}`)) throw where(`the ${kind} '${name}' already stands in ${named.get(`${kind} ${name}`)}`);
    named.set(`${kind} ${name}`, where('').message.replace(/: $/, ''));
  };

  const readers = {
    colour([name, top, bottom = top, edge = bottom], where) {
      once('colour', name, where);
      const wrong = [top, bottom, edge].find((c) => !/^#[0-9a-f]{3,8}$/i.test(c || ''));
      if (!name || wrong !== undefined) throw where('a colour has a name and up to three tones: top, bottom, edge, each like #8fe35a');
      tables.colours[name] = { name, top, bottom, edge };
    },
    part([name, ...params], where, body, file) {
      once(`part of ${file}:`, name, where);
      if (!body.length) throw where(`the part '${name}' draws nothing: its drawing is indented below it`);
      (tables.parts[name] = tables.parts[name] || []).push({
        name,
        file,
        params: params.map((p) => {
          const [, param, value] = p.match(/^(\w+)(?:=(.+))?$/) || [];
          if (!param) throw where(`'${p}' is not a parameter: name, or name=value`);
          return { name: param, value };
        }),
        drawing: readDrawing(body),
      });
    },
    with(names, where, body, file) {
      tables.preferred[file] = names.map((name) => {
        const found = sources.find((s) => path.basename(s.file, '.txt') === name);
        if (!found) throw where(`there is no table '${name}'`);
        return found.file;
      });
    },
    sheet([name, ...options], where) {
      const { scale = 2, ...others } = Object.fromEntries(options.map((o) => o.split('=')));
      if (!/^[\w-]+$/.test(name || '') || Object.keys(others).length || !(scale > 0)) {
        throw where('a sheet has a name, and perhaps a scale: sheet skies scale=1.25');
      }
      if (tables.sheets[name] && tables.sheets[name].scale !== +scale) throw where(`the sheet '${name}' is another one elsewhere`);
      tables.sheets[name] = { scale: +scale };
      return name;
    },
  };

  for (const { file, text: table } of sources) {
    let sheet;
    const rows = table.split('\n').map((text, i) => ({ text: text.replace(/(^|\s)#(\s.*|$)/, '').trimEnd(), file, where: (what) => mistake(file, i + 1, what) })).filter((r) => r.text);
    for (let i = 0; i < rows.length; i++) {
      const { text, where } = rows[i];
      if (/^\s/.test(text)) throw where('an indented line belongs to a picture or a part above it');
      const body = [];
      while (i + 1 < rows.length && /^\s/.test(rows[i + 1].text)) body.push({ ...rows[++i], text: rows[i].text.trim() });
      const [first, ...rest] = words(text, where);
      if (readers[first]) {
        if (first !== 'part' && body.length) throw body[0].where(`nothing is indented below a ${first}`);
        sheet = readers[first](rest, where, body, file) || sheet;
        continue;
      }
      if (!sheet) throw where("say on which sheet the pictures stand: 'sheet NAME' above them");
      const whole = [{ text, where, file }, ...body].map((l) => ({ ...l, text: listed(l.text) }));
      for (const [head, ...lines] of series(whole, where)) {
        const [, name, w, h, stretch, cut, drawing] = head.text.match(/^(\S+\.(?:png|jpg))\s+(\d+)x(\d+)(?:\s+stretch=([\d,]+))?(\s+cut)?(?:\s+(.*))?$/) || [];
        if (!name) throw where(`a picture begins with its name and size, like 'items/joker.png 80x80'; here: ${text.slice(0, 60)}`);
        if (text.includes('*]') && alone.has(name)) continue;
        once('picture', name, where);
        const [x = 0, y = 0] = stretch ? stretch.split(',').map(Number) : [];
        if (2 * x >= w || 2 * y >= h) throw where('nothing is left to stretch between the edges');
        const content = readDrawing(drawing ? [{ text: drawing, where, file }, ...lines] : lines);
        if (!content.length) throw where('a picture needs a drawing');
        tables.pictures.push({ name, w: +w, h: +h, stretch: stretch && [x, y], cut: !!cut, drawing: content, sheet, file, where });
      }
    }
  }
  return tables;
}

module.exports = { readTables };
