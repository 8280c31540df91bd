// Plans every level from the shapes, the curve and the special kinds: always the same ones from the same files.
const fs = require('fs');
const path = require('path');
const { filesBelow, mistake, root } = require('../job');
const { chance } = require('./chance');
const { free } = require('./deal');
const { beside, readShapes, widened } = require('./shapes');
const { readCurve, readKinds } = require('./tables');

const lastLevel = 4600;
const stockFile = 'resources/levels/stocks.txt';
const smallest = 8; // cards of a second table
const otherShape = 4; // the deal from which on another shape is tried
const largest = 1.2; // times as many cards as elsewhere, at most, lie in the hardest level of a land
const guestStays = 70; // of a hundred levels
const hopeless = 10; // the deal from which on the guest may stay away, and the second table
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
/// [{ level, tables: [{ shape, over, mirrored }], kinds, fresh (the kind that is new), crowd (the one that comes in large
/// numbers), runs, deal, aim (won of a hundred), stock }].
function plan({ shapes: drawn, curve, kinds, byHand, tuned }) {
  const wrong = [...drawn.values()].flatMap((s) => s.mistake || []);
  if (wrong.length) throw new Error(wrong.map((e) => e.message).join('\n'));
  const shapes = [...drawn.values()].filter((s) => !s.settings.level).map((shape) => ({ ...shape, wide: widened(shape) }));
  const lessons = new Map([...drawn.values()].map((shape) => [shape.settings.level, shape]));
  const used = new Map(shapes.map(({ name }) => [name, 0])), guests = guestsOf(kinds, curve);
  return Array.from({ length: lastLevel }, (_, i) => {
    const level = i + 1, now = curve.at(level), luck = chance('shapes', level), lesson = lessons.get(level);
    const hardness = curve.hardness(level), atHand = ([hard, easy]) => Math.round(easy + (hard - easy) * hardness);
    // A new card is there to be met, wherever that is in its land, and after however many wins.
    const fresh = kinds.find((kind) => kind.first === level), aim = fresh ? Math.round((now.won[1] + 100) / 2) : atHand(now.won);
    const { stock = 20, deal = 0 } = { ...tuned[i], ...(byHand.get(level) && { stock: byHand.get(level) }) };
    if (lesson) return { level, tables: [{ shape: lesson }], kinds: [], runs: atHand(now.runs), deal, aim, stock: lesson.settings.stock || stock };

    // The ways in which a shape has enough cards free; of few cards, half.
    const ways = (shape) => [false, true].filter((over) => free(shape, over) >= Math.min(now.open[0], Math.floor(shape.cards.length / 2)));
    const ready = shapes.flatMap((shape) => [shape, shape.wide].find((form) => form && ways(form).length) || []);
    // One that hasn't been seen for long.
    const seen = ({ name }) => used.get(name.replace(beside, ''));
    const pick = (from, to, chosen, other) => {
      const fit = ready.filter((s) => s !== other && s.cards.length >= from && s.cards.length <= to).sort((a, b) => seen(a) - seen(b));
      const shape = chosen.one(fit.slice(0, Math.ceil(fit.length / 4)));
      if (chosen === luck) used.set(shape.name.replace(beside, ''), level);
      return shape;
    };
    const [small, large] = now.cards;
    const fewest = Math.round(small + ((large - small) / 2) * hardness), most = Math.round(fewest + (large - small) / 2);
    // The land's guest is there when one arrives, when one leaves, and mostly in between. In the hardest level it brings
    // all of its kind, on one large table.
    const guest = guests[curve.land(level)], known = !fresh && guest && guest.first < level, crowd = known && curve.hardest(level) && guest;
    const second = !fresh && luck.percent(now.second[0]) && !crowd, again = chance('kinds', level, deal);
    const choose = (chance, two = second) => {
      if (crowd) return [pick(large - 2, large * largest, chance)];
      if (!two) return [pick(fewest, most, chance)];
      const one = pick(Math.max(smallest, Math.round(most * 0.4)), most / 2, chance), other = pick(smallest, Math.max(smallest + 4, most - 4 - one.cards.length), chance, one);
      return [one, other].sort((a, b) => b.cards.length - a.cards.length); // who fails on the first one was close, too
    };
    // Where no mixture did, it's the shape's fault, or that there are two. (The first choice is made all the same: later
    // levels avoid it.)
    const first = choose(luck), on = deal < otherShape ? first : choose(again, second && deal < hopeless);
    const comes = known && (crowd || curve.atItsEdge(level) || again.percent(guestStays));
    // Where a mixture doesn't do, the next ones hold less; the guest stays, as long as there is hope.
    const fewer = Math.floor((deal % otherShape) / 2);
    const meet = crowd ? 1 + (deal % 2) : Math.max(again.between(now.kinds.map(Math.round)) - fewer, comes && deal < hopeless ? 1 : 0);
    const there = fresh ? [fresh] : mixed(kinds, level, meet, again, comes && guest);
    const tables = on.map((shape) => ({ shape, over: again.one(ways(shape)), mirrored: again.percent(50) }));
    return { level, tables, kinds: there, fresh, crowd, runs: there.some((kind) => kind.never.includes('runs')) ? 0 : atHand(now.runs), deal, aim, stock };
  });
}

/// The kind that is at home in each land: one that is new there, or one that hasn't been a guest for long.
function guestsOf(kinds, curve) {
  const turns = new Map(); // the more readily a kind comes back, the smaller its steps
  return Array.from({ length: curve.land(lastLevel) + 1 }, (_, land) => {
    const known = kinds.filter((kind) => curve.land(kind.first) <= land), turn = (kind) => turns.get(kind) ?? Infinity;
    const fresh = known.find((kind) => !turns.has(kind)), least = Math.min(...turns.values(), Infinity);
    const guest = fresh || chance('guests', land).one(known.sort((a, b) => turn(a) - turn(b)).slice(0, Math.ceil(known.length / 4)));
    if (guest) turns.set(guest, (fresh ? (least === Infinity ? 0 : least) : turn(guest)) + 1 / guest.often);
    return guest;
  });
}

/// Some of the kinds that the player knows, the guest first; a new one comes back soon. One that only costs cards brings
/// one that gives some.
function mixed(kinds, level, count, luck, guest) {
  const chosen = guest && count > 0 ? [guest] : [];
  const add = (such) => {
    const left = kinds.filter((k) => k.first < level && such(k) && !chosen.includes(k) && !chosen.some((c) => kinds.never(c, k)));
    const weights = left.map((k) => k.often * (level - k.first < 12 ? 6 : 1));
    let at = luck.below(weights.reduce((a, b) => a + b, 0));
    const next = left.find((_, i) => (at -= weights[i]) < 0);
    if (next) chosen.push(next);
    return next;
  };
  while (chosen.length < count && add(() => true));
  if (chosen.some(kinds.costs) && !chosen.some(kinds.gives)) add(kinds.gives);
  return chosen;
}

module.exports = { lastLevel, readSources, writeTuned, plan };
