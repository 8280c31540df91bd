// Shapes are drawn in characters: how the cards of a table lie. resources/levels/README.md tells how to draw one.
const { unknown } = require('../words');
const { corners, hidden, order } = require('./lying');

const cell = { x: 10, y: 20 }; // what a character stands for, in points
const lean = 10; // degrees for each slash
/// Where cards may lie: beside this are the stock, the purse and the buttons.
const room = { left: -450, right: 450, bottom: -172, top: 258 };

const numbers = ['bend', 'pile', 'level', 'stock']; // settings
const layers = '123456789abcdefghijklmnopqrstuvwxyz';
const span = (cards) => {
  const all = cards.flatMap(corners), xs = all.map(([x]) => x), ys = all.map(([, y]) => y);
  return { left: Math.min(...xs), right: Math.max(...xs), bottom: Math.min(...ys), top: Math.max(...ys) };
};

/// Moves the cards so that the middle of all lies there.
function centred(cards, x, y) {
  const { left, right, bottom, top } = span(cards);
  return cards.map((c) => ({ ...c, x: c.x + x - (left + right) / 2, y: c.y + y - (bottom + top) / 2 }));
}

/// A card that hangs upside down would be hard to read: turned by half, it lies the same.
const upright = (r) => Math.round(r - 180 * Math.round(r / 180));

/// "l=1,num=2-4" as { l: [1, 1], num: [2, 4] }: what is written on a card, each from ... to.
function readFields(text, where) {
  return Object.fromEntries(text.split(',').map((field) => {
    const [, key, from, to = from] = /^(\w+)=(-?\d+)(?:-(\d+))?$/.exec(field) || [];
    if (!key) throw where(`'${field}': expected key=5, or key=2-4 for any number from 2 to 4`);
    return [key, [+from, +to]];
  }));
}

/// The cards of a picture; `where` makes errors for a line. Letters of `named` say more about their card.
function drawn(rows, named, where) {
  const cards = [];
  for (const { row, line } of rows) {
    const rest = row.replace(/(\\*)([1-9A-Za-z])(=|\/*)/g, (all, left, mark, right, at) => {
      const r = right === '=' ? 90 : lean * (right.length - left.length);
      const card = named.get(mark) || { layer: 1 + layers.indexOf(mark) };
      if (!card.layer) throw where(line, `no line says what '${mark}' is, as in '${mark}: 2 num=4'`);
      cards.push({ x: (at + left.length) * cell.x, y: -line * cell.y, r, ...card });
      return ' '.repeat(all.length);
    });
    if (rest.trim()) throw where(line, `'${rest.trim()[0]}' means no card`);
  }
  return cards;
}

/// The picture as if drawn on a strip that is bent upwards: 800 points of it go `degrees` around a circle.
function bent(cards, degrees) {
  if (!degrees || !cards.length) return cards;
  const radius = 800 / ((degrees * Math.PI) / 180);
  return centred(cards, 0, 0).map((c) => {
    const turn = c.x / radius, far = radius + c.y;
    return { ...c, x: far * Math.sin(turn), y: far * Math.cos(turn) - radius, r: c.r + (turn * 180) / Math.PI };
  });
}

/// Each card as the top one of a pile; those below look out at its upper edge.
function piled(cards, height = 1) {
  const shift = 16; // points
  return cards.flatMap((c) => Array.from({ length: height }, (_, k) => {
    const down = height - 1 - k, turn = (c.r * Math.PI) / 180;
    return { ...c, x: c.x + down * shift * Math.sin(turn), y: c.y + down * shift * Math.cos(turn), layer: (c.layer - 1) * height + k + 1 };
  }));
}

/// Another shape as a part of this one: "peak at -200 0", and "mirrored", "over 2" (layers).
function used(text, shapes, where) {
  const [, name, x, y, options] = /^(.+?) at (-?\d+) (-?\d+)((?: mirrored| over \d+)*)$/.exec(text) || [];
  if (!name) throw where("expected NAME at X Y, and perhaps 'mirrored' or 'over LAYERS'");
  if (!shapes.has(name)) throw where(unknown('shape', name, shapes.keys()));
  const [, over = 0] = /over (\d+)/.exec(options) || [], side = options.includes('mirrored') ? -1 : 1;
  return centred(shapes.get(name).cards, 0, 0)
    .map((c) => ({ ...c, x: side * c.x + +x, y: c.y + +y, r: side * c.r, layer: c.layer + +over }));
}

/// What a player would stumble over, or nothing.
function flaw(cards) {
  const { left, right, bottom, top } = span(cards);
  if (left < room.left || right > room.right) return `it is ${Math.round(right - left)} wide, and there is room for ${room.right - room.left}`;
  if (bottom < room.bottom || top > room.top) return `it is ${Math.round(top - bottom)} high, and there is room for ${room.top - room.bottom}`;
  const { under } = order(cards, 0.04);
  for (const [i, a] of cards.entries()) {
    for (const b of cards.slice(i + 1)) {
      const part = hidden(a, b), at = `(${a.x} ${a.y}) and (${b.x} ${b.y})`;
      if (a.layer === b.layer && part > 0.015) return `two cards of layer ${a.layer} overlap: ${at}`;
      if (part > 0.01 && part < 0.04 && a.layer !== b.layer && !under[cards.indexOf(b)].has(i)) return `nobody can see which card lies on which: ${at}`;
    }
  }
  return '';
}

/// What stands in a file: [{ name, line, rows, named, settings, parts }].
function readBlocks(text, where) {
  const blocks = [];
  text.split('\n').forEach((row, i) => {
    const line = i + 1, [, key, value] = /^(\w+): *(.*?) *$/.exec(row) || [], block = blocks.at(-1);
    if (row.startsWith('#') || !row.trim()) return;
    if (key === 'shape') blocks.push({ name: value, line, rows: [], named: new Map(), settings: {}, parts: [] });
    else if (!block) throw where(line, "a shape begins with 'shape: NAME'");
    else if (!key) block.rows.push({ row, line });
    else if (key === 'use') block.parts.push({ text: value, line });
    else if (numbers.includes(key)) block.settings[key] = +value;
    else if (/^[A-Z]$/.test(key)) {
      const [, layer, fields] = /^(\d+) (\S+)$/.exec(value) || [];
      if (!layer) throw where(line, `expected a layer and what is written on the card: '${key}: 2 num=4'`);
      block.named.set(key, { layer: +layer, fields: readFields(fields, (what) => where(line, what)) });
    } else throw where(line, unknown('setting', key, ['shape', 'use', ...numbers]));
  });
  return blocks;
}

/// The cards of a block, from the lowest layer to the highest, in the middle of the room.
function build({ rows, named, settings, parts }, shapes, where) {
  const own = bent(drawn(rows, named, where), settings.bend);
  const all = parts.flatMap((part) => used(part.text, shapes, (what) => where(part.line, what)));
  if (own.length) all.push(...(parts.length ? centred(own, 0, 0) : own));
  return centred(piled(all, settings.pile), 0, (room.top + room.bottom) / 2)
    .map((c) => ({ ...c, x: Math.round(c.x), y: Math.round(c.y), r: upright(c.r) }))
    .sort((a, b) => a.layer - b.layer || a.x - b.x || b.y - a.y);
}

/// All shapes of some files [{ file, text }], by name: { name, cards: [{ x, y, r, layer, fields }], settings, mistake }.
/// `mistake` is an error where the cards lie badly: such a shape can be looked at, but not played.
function readShapes(files, mistake) {
  const shapes = new Map();
  for (const { file, text } of files) {
    const where = (line, what) => mistake(file, line, what);
    for (const block of readBlocks(text, where)) {
      const { name, line, settings } = block;
      if (shapes.has(name)) throw where(line, `there are two shapes '${name}'`);
      if (!block.rows.length && !block.parts.length) throw where(line, `${name}: it has no cards`);
      const cards = build(block, shapes, where), wrong = flaw(cards);
      shapes.set(name, { name, cards, settings, mistake: wrong && where(line, `${name}: ${wrong}`) });
    }
  }
  return shapes;
}

/// The same between piles of two, so that more cards lie free; nothing where there is no room for them.
const beside = ' between piles';
function widened({ name, cards, settings }) {
  const { right, bottom, top } = span(cards), x = Math.round(right) + 65, middle = (bottom + top) / 2;
  if (x + 45 > room.right) return undefined;
  const piles = piled([-1, 1].flatMap((side) => [-79, 79].map((y) => ({ x: side * x, y: Math.round(middle) + y - 8, r: 0, layer: 1 }))), 2);
  return { name: name + beside, settings, cards: [...cards, ...piles] };
}

module.exports = { beside, readShapes, readFields, widened };
