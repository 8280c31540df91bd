// Plans every level from the shapes, the curve and the special kinds: always the same ones from the same files.
const fs = require('fs');
const path = require('path');
const { filesBelow, mistake, root } = require('../job');
const { chance } = require('./chance');
const { readShapes } = require('./shapes');
const { readCurve, readKinds } = require('./tables');

const lastLevel = 4600;
const stockFile = 'resources/levels/stocks.txt';
const smallest = 8; // cards of a second table
const otherShape = 4; // the deal from which on another shape is tried
const letters = ' abcdefghijklmnopqrstuvwxyz'; // deal 0, 1 ...

/// All that is written about levels.
function readSources() {
  const read = (file) => ({ file, text: fs.readFileSync(path.join(root, file), 'utf8') });
  const stocks = fs.existsSync(path.join(root, stockFile)) ? read(stockFile).text.replace(/#.*/g, '').trim().split(/\s+/) : [];
  return {
    shapes: readShapes([...filesBelow('resources/levels/shapes', '.txt'), 'resources/levels/lessons.txt'].map(read), mistake),
    curve: readCurve(read('resources/levels/curve.txt'), mistake),
    kinds: readKinds(read('resources/levels/kinds.txt'), mistake),
    byHand: new Map(filesBelow('resources/levels', '.json').map((file) => [parseInt(path.basename(file)), +(/"bottomNum": *(\d+)/.exec(read(file).text) || [])[1]])),
    tuned: stocks.map((word) => ({ stock: parseInt(word), deal: Math.max(0, letters.indexOf(word.replace(/\d+/, ''))) })),
  };
}

/// Keeps what tuning found out: [{ stock, deal }], from level 1 on.
function writeTuned(tuned) {
  const words = tuned.map(({ stock, deal }) => `${stock}${letters[deal]}`.trim()), rows = [];
  for (let i = 0; i < words.length; i += 40) rows.push(words.slice(i, i + 40).join(' '));
  fs.writeFileSync(path.join(root, stockFile), `# Cards in the stock of level 1, 2 ...: found by tools/levels --tune. With a letter, the first mixture of special cards
# didn't do, and this is the second, third ...
${rows.join('\n')}
`);
}

/// What every level is made of, first level first:
/// [{ level, tables: [{ shape, over, mirrored }], kinds, fresh (the kind that is new), deal, aim (won of a hundred), stock }].
function plan({ shapes: drawn, curve, kinds, byHand, tuned }) {
  const wrong = [...drawn.values()].flatMap((s) => s.mistake || []);
  if (wrong.length) throw new Error(wrong.map((e) => e.message).join('\n'));
  const shapes = [...drawn.values()].filter((s) => !s.settings.level);
  const lessons = new Map([...drawn.values()].map((shape) => [shape.settings.level, shape]));
  const used = new Map(shapes.map(({ name }) => [name, 0]));
  return Array.from({ length: lastLevel }, (_, i) => {
    const level = i + 1, now = curve.at(level), luck = chance('shapes', level), lesson = lessons.get(level);
    // One that hasn't been seen for long.
    const pick = (from, to, chosen = luck) => {
      const fit = shapes.filter((s) => s.cards.length >= from && s.cards.length <= to).sort((a, b) => used.get(a.name) - used.get(b.name));
      const shape = chosen.one(fit.slice(0, Math.ceil(fit.length / 4)));
      if (chosen === luck) used.set(shape.name, level);
      return shape;
    };
    const [hard, easy] = now.won, aim = Math.round(easy + (hard - easy) * curve.hardness(level));
    const { stock = 20, deal = 0 } = { ...tuned[i], ...(byHand.get(level) && { stock: byHand.get(level) }) };
    if (lesson) return { level, tables: [{ shape: lesson }], kinds: [], deal, aim, stock: lesson.settings.stock || stock };

    const fresh = kinds.find((kind) => kind.first === level), [fewest, most] = now.cards.map(Math.round);
    const second = !fresh && luck.percent(now.second[0]), again = chance('kinds', level, deal);
    const choose = (chance) => {
      if (!second) return [pick(fewest, most, chance)];
      const first = pick(smallest, most / 2, chance);
      return [first, pick(smallest, Math.max(smallest + 4, most - 4 - first.cards.length), chance)];
    };
    // Where no mixture did, it's the shape's fault. (The first choice is made all the same: later levels avoid it.)
    const first = choose(luck), on = deal < otherShape ? first : choose(again);
    // Where a mixture doesn't do, the next ones hold less.
    const meet = again.between(now.kinds.map(Math.round)) - Math.floor((deal % otherShape) / 2);
    const tables = on.map((shape) => ({ shape, over: again.percent(30), mirrored: again.percent(50) }));
    return { level, tables, kinds: fresh ? [fresh] : mixed(kinds, level, meet, again), fresh, deal, aim, stock };
  });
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

module.exports = { lastLevel, readSources, writeTuned, plan };
