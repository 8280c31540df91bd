// Makes every level from the shapes, the curve and the special kinds: always the same ones from the same files.
const fs = require('fs');
const path = require('path');
const { filesBelow, mistake, root } = require('../job');
const { chance } = require('./chance');
const { order } = require('./lying');
const { readShapes } = require('./shapes');
const { place } = require('./special');
const { readCurve, readKinds } = require('./tables');

const lastLevel = 4600;
const stockFile = 'resources/levels/stocks.txt';
const longestDeal = 24; // turns
const smallest = 8; // cards of a second table

/// All that people write about levels.
function readSources() {
  const read = (file) => ({ file, text: fs.readFileSync(path.join(root, file), 'utf8') });
  return {
    shapes: readShapes([...filesBelow('resources/levels/shapes', '.txt'), 'resources/levels/lessons.txt'].map(read), mistake),
    curve: readCurve(read('resources/levels/curve.txt'), mistake),
    kinds: readKinds(read('resources/levels/kinds.txt'), mistake),
    stocks: fs.existsSync(path.join(root, stockFile)) ? read(stockFile).text.replace(/#.*/g, '').trim().split(/\s+/).map(Number) : [],
  };
}

function writeStocks(stocks) {
  const rows = [];
  for (let i = 0; i < stocks.length; i += 40) rows.push(stocks.slice(i, i + 40).join(' '));
  fs.writeFileSync(path.join(root, stockFile), `# Cards in the stock of level 1, 2 ...: found by tools/levels --tune.\n${rows.join('\n')}\n`);
}

/// What every level is made of: [{ level, tables: [{ shape, over, mirrored }], kinds, gently, aim, stock }], first level first.
function plan({ shapes: drawn, curve, kinds, stocks }) {
  const wrong = [...drawn.values()].flatMap((s) => s.mistake || []);
  if (wrong.length) throw new Error(wrong.map((e) => e.message).join('\n'));
  const shapes = [...drawn.values()].filter((s) => !s.settings.level);
  const lessons = new Map([...drawn.values()].map((shape) => [shape.settings.level, shape]));
  const used = new Map(shapes.map(({ name }) => [name, 0]));
  const levels = [];
  for (let level = 1; level <= lastLevel; level++) {
    const luck = chance('plan', level), now = curve.at(level);
    const [fewest, most] = now.cards, fresh = kinds.find((kind) => kind.first === level);
    const pick = (from, to) => {
      const fit = shapes.filter((s) => s.cards.length >= from && s.cards.length <= to).sort((a, b) => used.get(a.name) - used.get(b.name));
      if (!fit.length) return undefined;
      const shape = luck.one(fit.slice(0, Math.ceil(fit.length / 4))); // one that hasn't been seen for long
      used.set(shape.name, level);
      return { shape, over: luck.percent(30), mirrored: luck.percent(50) };
    };
    const lesson = lessons.get(level), second = !fresh && luck.percent(now.second[0]);
    const tables = lesson ? [{ shape: lesson }] : [pick(second ? fewest / 2 : Math.floor(fewest), second ? most * 0.6 : Math.ceil(most))];
    if (second && !lesson) tables.push(pick(smallest, Math.max(smallest + 4, most - tables[0].shape.cards.length)));
    const [hard, easy] = now.won, aim = Math.round(easy + (hard - easy) * curve.hardness(level));
    const stock = (lesson && lesson.settings.stock) || stocks[level - 1] || Math.round(tables.reduce((sum, t) => sum + t.shape.cards.length, 0) * 0.7);
    levels.push({ level, tables, aim, stock, gently: !!fresh, kinds: lesson ? [] : fresh ? [fresh] : mixed(kinds, level, Math.round(luck.between(now.kinds.map(Math.round))), luck) });
  }
  return levels;
}

/// Some of the kinds that the player knows; a new one comes back soon.
function mixed(kinds, level, count, luck) {
  const chosen = [];
  while (chosen.length < count) {
    const left = kinds.filter((k) => k.first < level && !chosen.includes(k) && !chosen.some((c) => kinds.never(c, k)));
    const weights = left.map((k) => k.often * (level - k.first < 12 ? 6 : 1));
    let at = luck.below(weights.reduce((a, b) => a + b, 0));
    const next = left.find((_, i) => (at -= weights[i]) < 0);
    if (!next) break;
    chosen.push(next);
  }
  return chosen;
}

/// The cards of a shape as this level uses it, perhaps the other way round or with its top layer at the bottom, and how
/// they lie on each other.
const known = new Map();
function turned({ shape, over, mirrored }) {
  const key = `${shape.name}/${over}/${mirrored}`;
  if (!known.has(key)) known.set(key, lie(shape, over, mirrored));
  return known.get(key);
}
function lie(shape, over, mirrored) {
  const top = Math.max(...shape.cards.map((c) => c.layer)) + 1, side = mirrored ? -1 : 1;
  const cards = shape.cards.map((c) => ({ ...c, x: side * c.x, r: side * c.r, layer: over ? top - c.layer : c.layer }))
    .sort((a, b) => a.layer - b.layer || a.x - b.x || b.y - a.y);
  return { cards, bonds: order(cards) };
}

const written = (fields = {}, luck) => Object.fromEntries(Object.entries(fields).map(([key, range]) => [key, luck.between(range)]));

/// The records of one table, as a level file has them.
function desk(cards, { on }, wears, luck) {
  // Both sides of a layer are dealt at once, from the middle outwards, and nobody waits long for many cards.
  const turn = (c) => c.layer * 1000 + Math.abs(c.x), turns = [...new Set(cards.map(turn))].sort((a, b) => a - b);
  const pace = Math.min(1, longestDeal / turns.length);
  return cards.map((c, i) => {
    const { num, t = luck.below(4), ...fields } = wears[i] || written(c.fields, luck);
    return {
      id: i + 1, t, x: c.x, y: c.y, ...(c.r && { r: c.r }), z: c.layer, i: Math.floor(turns.indexOf(turn(c)) * pace),
      ...(on[i].length && { o: on[i].map((above) => above + 1) }), ...fields, ...(num !== undefined && { special: { num } }),
    };
  });
}

/// The level that was planned, as its file tells it.
function made({ level, tables, kinds, gently, stock }, always) {
  const luck = chance('cards', level);
  const desks = tables.map(turned).map(({ cards, bonds }, t) => {
    // The more kinds, the harder to find room for all: the last ones stay away.
    for (let meet = t ? kinds.slice(0, 1) : kinds; ; meet = meet.slice(0, -1)) {
      for (let tries = 0; tries < 20; tries++) {
        const wears = place(meet, bonds, gently, luck);
        if (wears) return desk(cards, bonds, wears, luck);
      }
    }
  });
  return { bottomNum: stock, ...always, desk: desks[0], ...(desks[1] && { spare: { desks: desks.slice(1).map((d) => ({ desk: d })) } }) };
}

const allLevels = (sources) => plan(sources).map((planned) => made(planned, sources.curve.always));

module.exports = { lastLevel, readSources, writeStocks, plan, allLevels };
