// Finds out how many stock cards make each level as hard as the curve wants it, for players who come from the levels before.
const { deal } = require('./deal');
const { lastLevel, readSources, plan, writeTuned } = require('./plan');
const { play } = require('./play');

const fewest = 8, most = 34; // stock cards of a level
const plenty = 45; // with so many nearly every attempt is won
const mostDeals = 26, mostRounds = 8;
const past = 8; // levels that tell in the next one: wins in a row, and when the day began
const near = 3, sure = 300; // good enough: so many of a hundred more or less are won than should be, and so many have tried
const lively = 35; // of a hundred attempts, at least, have a combo of eight
const hopeless = 6, dull = 20; // at most, are lost with ten cards left, or have ten draws in a row

const within = (stock) => Math.min(plenty, Math.max(fewest, stock));
// Where nearly every attempt should be won, at the beginning and with a new card, that takes a closer look.
const players = ({ aim }) => (aim > 86 ? 600 : 120);

/// Whoever won with so many left would have won with fewer: the stock with which `won` of a hundred win.
const enough = (level, won) => plenty - (level.easy[level.easy.length - Math.round((won * players(level)) / 100)] ?? 0);

/// What players tell of levels with their stock. They come from the levels before, as if those were right.
async function ask(levels, sources, seed) {
  const asked = new Map(levels.map((l) => [l.level, { ...l, players: players(l) }])), { road } = sources;
  const soon = ({ level }) => Array.from({ length: past + 1 }, (_, i) => level + i).some((next) => asked.has(next));
  const told = await play(road.filter(soon).map((l) => ({ ...(asked.get(l.level) || { ...l, players: 0 }), aims: true })), sources, seed);
  return told.filter(({ level }) => asked.has(level));
}

/// Levels with the stock that should do. `tried` keeps what is known of each stock.
async function begin(levels, sources) {
  const told = await ask(levels.map((l) => ({ ...l, stock: plenty })), sources, 1);
  return levels.map((l, i) => {
    const begun = { ...l, easy: told[i].left, tried: new Map() };
    return Object.assign(begun, { stock: within(enough(begun, l.aim)) });
  });
}

/// Has them played, notes which stock comes nearest, and chooses the next one to try.
async function approach(levels, sources, seed) {
  const told = await ask(levels, sources, seed);
  levels.forEach((l, i) => {
    const all = l.tried.get(l.stock) || { stock: l.stock, players: 0, won: 0, combos: 0, dry: 0, hopeless: 0 };
    l.tried.set(l.stock, all);
    all.players += players(l);
    all.won += told[i].left.length;
    for (const key of ['combos', 'dry', 'hopeless']) all[key] += told[i][key];
    const won = (100 * all.won) / all.players;
    all.off = Math.abs(won - l.aim);
    l.best = [...l.tried.values()].sort((one, other) => one.off - other.off)[0];
    if (all.off > near) l.stock = within(l.stock + (enough(l, l.aim) - enough(l, won) || Math.sign(l.aim - won)));
  });
}

/// By how much a mixture misses what players like: a sensible stock, long combos, few draws in a row, losses that were close,
/// and what is new, or comes in large numbers.
function bother(l) {
  const { stock, off, ...told } = l.best, share = (some) => (100 * told[some]) / told.players, awaited = l.fresh || l.crowd;
  const misses = [off - 2 * near, stock - most];
  if (l.level > 30) misses.push(fewest + 2 - stock, share('dry') - dull, share('hopeless') - hopeless);
  if (l.runs) misses.push((lively - share('combos')) / 2);
  if (awaited && l.kinds.length && !deal(l).kinds.some(({ name }) => name === awaited.name)) misses.push(100);
  return misses.reduce((all, missed) => all + Math.max(0, missed), 0);
}

async function tune(wanted) {
  const sources = readSources(), { tuned } = sources, best = new Map();
  const those = (all) => plan(sources).filter(({ level }) => all(level));
  sources.road = plan(sources).map(({ level, aim }) => ({ level, aim }));

  // Mixes each level until nothing bothers any more, or takes the mixture that bothers least.
  for (let level = 1; level <= lastLevel; level++) if (wanted(level)) tuned[level - 1] = { stock: plenty, deal: 0 };
  for (let deals = 1, open = those(wanted); open.length; deals++) {
    const mixed = await begin(open, sources);
    for (const seed of [100, 200]) await approach(mixed, sources, seed + deals);
    mixed.forEach((l) => {
      l.bothers = bother(l);
      if (!(l.bothers >= best.get(l.level)?.bothers)) best.set(l.level, l);
    });
    const again = new Set(deals < mostDeals ? open.map(({ level }) => level).filter((level) => best.get(level).bothers > 0) : []);
    again.forEach((level) => tuned[level - 1].deal++);
    open = those((level) => again.has(level));
    console.log(`mixture ${deals}: ${again.size} levels need another one`);
  }

  const levels = [...best.values()].sort((a, b) => a.level - b.level);
  for (let round = 1, open = levels; open.length && round <= mostRounds; round++) {
    await approach(open, sources, 1000 * round);
    open = levels.filter((l) => l.best.off > near || l.best.players < sure);
    console.log(`round ${round}: ${open.length} levels aren't sure yet`);
  }
  for (const { level, deal: which, best: { stock } } of levels) tuned[level - 1] = { stock, deal: which };
  writeTuned(tuned);
}

module.exports = { tune };
