// Finds out how many stock cards make each level as hard as the curve wants it.
const { deal } = require('./deal');
const { lastLevel, readSources, plan, writeTuned } = require('./plan');
const { pack, play } = require('./play');

const fewest = 8, most = 34; // stock cards of a level
const plenty = 60; // with so many nearly every attempt is won
const mostDeals = 14;

const within = (stock) => Math.min(plenty, Math.max(fewest, stock));
// At the beginning nearly every attempt should be won: that takes a closer look.
const tries = (level) => (level <= 30 ? 1000 : 100);

/// Mixes every level until it would need a sensible stock. Returns the levels, and how each went with plenty of cards.
async function mix() {
  const sources = readSources(), easy = [];
  sources.tuned = Array.from({ length: lastLevel }, () => ({ stock: plenty, deal: 0 }));
  const sensible = (planned) => {
    const stock = enough(easy[planned.level - 1], planned.aim);
    return stock <= most && (stock > fewest + 1 || planned.level <= 30) && (!planned.fresh || deal(planned).kinds.length > 0);
  };
  let levels = plan(sources), open = levels;
  for (let deals = 1; open.length; deals++) {
    writeTuned(sources.tuned);
    await pack();
    const played = await play(open.map(({ level }) => ({ level, stock: plenty, tries: tries(level) })), 1);
    open.forEach(({ level }, i) => (easy[level - 1] = { left: played[i].left, tries: tries(level) }));
    const again = new Set(deals < mostDeals ? open.filter((l) => !sensible(l)).map((l) => l.level) : []);
    again.forEach((level) => sources.tuned[level - 1].deal++);
    levels = plan(sources);
    open = levels.filter((l) => again.has(l.level));
  }
  return { levels, easy };
}

/// Whoever won with so many left would have won with fewer: the stock with which `won` of a hundred win.
const enough = ({ left, tries: all }, won) => plenty - (left[left.length - Math.round((won * all) / 100)] ?? 0);

async function tune() {
  const { levels, easy } = await mix();
  const tuned = levels.map(({ aim, deal: which }, i) => ({ stock: within(enough(easy[i], aim)), deal: which }));
  const played = (some, times, seed) =>
    play(some.map(({ level }) => ({ level, stock: tuned[level - 1].stock, tries: times * tries(level) })), seed);

  // What comes back to the stock on the way makes that a little wrong: each round tells by how much.
  const said = levels.map(() => []);
  for (const seed of [1000, 2000, 3000]) {
    const real = await played(levels, 2, seed);
    levels.forEach(({ aim }, i) => {
      said[i].push(tuned[i].stock + enough(easy[i], aim) - enough(easy[i], real[i].won));
      tuned[i].stock = within(Math.round(said[i].reduce((a, b) => a + b) / said[i].length));
    });
  }
  // The last stray ones go card by card.
  for (let seed = 4000, stray = levels; stray.length && seed < 10000; seed += 1000) {
    const real = await played(stray, 4, seed);
    stray = stray.filter(({ level, aim }, i) => {
      const off = real[i].won - aim, before = tuned[level - 1].stock;
      tuned[level - 1].stock = within(before - Math.trunc(off / 4)); // a card more or less is worth about four
      return tuned[level - 1].stock !== before;
    });
  }
  writeTuned(tuned);
  await pack();
}

module.exports = { tune };
