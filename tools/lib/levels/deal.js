// Deals a planned level: which card lies where, and what is written on it.
const { chance } = require('./chance');
const { order } = require('./lying');
const { place } = require('./special');

const longestDeal = 24; // turns

/// The cards of a shape as a level uses it, perhaps the other way round or with its top layer at the bottom, and how they
/// lie on each other; `free`: how many lie free at the start.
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
  const bonds = order(cards);
  return { cards, bonds, free: bonds.on.filter((above) => !above.length).length };
}

const written = (fields = {}, luck) => Object.fromEntries(Object.entries(fields).map(([key, range]) => [key, luck.between(range)]));

/// Ranks for some of a hundred cards: each goes on from the one that covered it, or from the free one beside it. So one
/// card that fits brings several.
function runs({ cards, bonds: { on } }, wears, some, luck) {
  const ranks = [], steps = [], plain = (i) => !cards[i].fields && !['t', 'num', 'tu', 'var'].some((key) => key in (wears[i] || {}));
  let beside;
  for (let i = cards.length - 1; i >= 0; i--) {
    const before = on[i].length ? luck.one(on[i]) : beside;
    if (!on[i].length) beside = i;
    if (before === undefined || !plain(i) || !plain(before) || !luck.percent(some)) continue;
    ranks[before] ??= luck.below(13); // of any suit: the game chooses one that the player has use for
    steps[i] = steps[before] && luck.percent(75) ? steps[before] : luck.one([1, 12]); // mostly on, up or down
    ranks[i] = (ranks[before] + steps[i]) % 13;
  }
  return ranks;
}

/// The records of one table, as a level file has them.
function desk({ cards, bonds: { on } }, wears, ranks, luck) {
  // Both sides of a layer are dealt at once, from the middle outwards, and nobody waits long for many cards.
  const turn = (c) => c.layer * 1000 + Math.abs(c.x), turns = [...new Set(cards.map(turn))].sort((a, b) => a - b);
  const pace = Math.min(1, longestDeal / turns.length);
  return cards.map((c, i) => {
    const { num = ranks[i], t = luck.below(4), ...fields } = wears[i] || written(c.fields, luck);
    return {
      id: i + 1, ...(ranks[i] === undefined && { t }), x: c.x, y: c.y, ...(c.r && { r: c.r }), z: c.layer, i: Math.floor(turns.indexOf(turn(c)) * pace),
      ...(on[i].length && { o: on[i].map((above) => above + 1) }), ...fields, ...(num !== undefined && { special: { num } }),
    };
  });
}

/// Lightning and the wand take free cards that wear nothing, the wand none in the middle. So that nobody pays for them in
/// vain there is one for each: where there isn't, a card at the side gives up what it wears, special faces last.
function leavePlain({ cards, bonds: { on } }, wears) {
  const free = cards.flatMap((c, i) => (on[i].length ? [] : [i])), beside = free.filter((i) => cards[i].x !== 0);
  const plain = (i) => !cards[i].fields && (!wears[i] || (wears[i].t < 4 && wears[i].num >= 0));
  const special = (i) => 't' in wears[i] || 'num' in wears[i];
  const worn = beside.filter((i) => wears[i] && !plain(i)).sort((a, b) => special(a) - special(b));
  while (worn.length && (free.filter(plain).length < 2 || !beside.some(plain))) wears[worn.shift()] = undefined;
}

/// A kind as it comes to the hardest level of its land: in large numbers, and at once.
const crowded = (kind) => ({ ...kind, parts: kind.parts.map((part) => ({ ...part, count: part.crowd, atOnce: true })) });

/// The tables of a planned level, and the kinds that found room on the first.
function deal({ level, tables, kinds: wanted, fresh, crowd, runs: some, deal: which }) {
  const luck = chance('cards', level, which), ranks = chance('ranks', level, which);
  const kinds = wanted.map((kind) => (kind === crowd ? crowded(kind) : kind));
  let there = kinds;
  const desks = tables.map(turned).map((lying, t) => {
    // The more kinds, the harder to find room for all: the last ones stay away.
    for (let meet = t ? there.slice(0, 1) : kinds; ; meet = meet.slice(0, -1)) {
      for (let tries = 0; tries < 20; tries++) {
        const wears = place(meet, lying.bonds, !!fresh, luck);
        if (!wears) continue;
        if (t === 0) {
          there = meet;
          leavePlain(lying, wears);
        }
        return desk(lying, wears, runs(lying, wears, some, ranks), luck);
      }
    }
  });
  return { desks, kinds: there };
}

/// The level as its file tells it; `always` stands in each.
function levelFile(planned, always) {
  const [first, ...others] = deal(planned).desks;
  return { bottomNum: planned.stock, ...always, desk: first, ...(others.length && { spare: { desks: others.map((d) => ({ desk: d })) } }) };
}

const free = (shape, over) => turned({ shape, over, mirrored: false }).free;

module.exports = { deal, free, levelFile };
