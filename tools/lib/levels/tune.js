// Finds out how many stock cards make each level as hard as the curve wants it, for players who come from the levels before.
const { deal } = require('./deal');
const { lastLevel, readSources, plan, writeTuned } = require('./plan');
const { play } = require('./play');

const fewest = 8, most = 34; // stock cards of a level
const plenty = 60; // with so many nearly every attempt is won
const mostDeals = 14;
const dull = 10, lively = 35; // of a hundred attempts: most with ten draws in a row, fewest with a combo of eight

const within = (stock) => Math.min(plenty, Math.max(fewest, stock));
// At the beginning nearly every attempt should be won: that takes a closer look.
const players = (level) => (level <= 30 ? 600 : 60);

/// Whoever won with so many left would have won with fewer: the stock with which `won` of a hundred win.
const enough = ({ left, level }, won) => plenty - (left[left.length - Math.round((won * players(level)) / 100)] ?? 0);

/// By how much a mixture misses what players like: a sensible stock, few draws in a row, long combos, and what is new.
function bother(planned, told) {
  const stock = enough(told, planned.aim), share = (some) => (100 * some) / told.attempts;
  const misses = [stock - most, planned.level <= 30 ? 0 : fewest + 2 - stock];
  if (planned.level > 30) misses.push(share(told.dry) - dull);
  if (planned.runs) misses.push((lively - share(told.combos)) / 2);
  if (planned.fresh && !deal(planned).kinds.length) misses.push(100);
  return misses.reduce((all, missed) => all + Math.max(0, missed), 0);
}

/// What some levels are like with plenty of cards.
const easily = (levels, sources) =>
  play(levels.map((l) => ({ ...l, stock: plenty, players: players(l.level), aims: true })), sources, 1);

async function tune(wanted) {
  const sources = readSources(), easy = [], { tuned } = sources;
  const those = (all) => plan(sources).filter(({ level }) => all(level));

  // Mixes each level until nothing bothers any more, or takes the mixture that bothers least.
  for (let level = 1; level <= lastLevel; level++) if (wanted(level)) tuned[level - 1] = { stock: plenty, deal: 0 };
  const best = [];
  let open = those(wanted);
  for (let deals = 1; open.length; deals++) {
    const told = await easily(open, sources);
    open.forEach((planned, i) => {
      const bothers = bother(planned, told[i]);
      if (!(bothers >= best[planned.level]?.bothers)) best[planned.level] = { bothers, deal: planned.deal, told: told[i] };
    });
    const again = new Set(deals < mostDeals ? open.map(({ level }) => level).filter((level) => best[level].bothers > 0) : []);
    again.forEach((level) => tuned[level - 1].deal++);
    open = those((level) => again.has(level));
  }
  best.forEach(({ deal: which, told }, level) => {
    tuned[level - 1].deal = which;
    easy[level] = told;
  });

  // What comes back to the stock on the way makes that a little wrong: each round tells by how much.
  const levels = those(wanted), said = levels.map(() => []);
  levels.forEach((l) => (l.stock = within(enough(easy[l.level], l.aim))));
  for (const seed of [1000, 2000, 3000]) {
    const real = await play(levels.map((l) => ({ ...l, players: 2 * players(l.level), aims: true })), sources, seed);
    levels.forEach((l, i) => {
      const before = easy[l.level], won = (100 * real[i].left.length) / (2 * players(l.level));
      said[i].push(l.stock + enough(before, l.aim) - enough(before, won));
      l.stock = within(Math.round(said[i].reduce((a, b) => a + b) / said[i].length));
    });
  }
  levels.forEach((l) => (tuned[l.level - 1].stock = l.stock));
  writeTuned(tuned);
}

module.exports = { tune };
