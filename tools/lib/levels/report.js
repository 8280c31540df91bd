// What the road of levels is like, for players who walk along it.
const { readSources, plan } = require('./plan');
const { play } = require('./play');

const stretch = 60; // levels
const parts = [1, 11, 26, 61, 101, 201, 301, 501, 1001, 2001, 3001, 4001]; // rows of the table
const players = 40;
const mostAttempts = 8; // hardly anybody should need more

const sum = (all) => all.reduce((a, b) => a + b, 0);
const percent = (some, all) => (all ? (100 * some) / all : NaN);

/// What players told of some levels, in one: shares of a hundred attempts, or of first tries.
function together(told) {
  const all = (key) => sum(told.map((one) => one[key]));
  const after = (key) => told[0][key].map((_, wins) => sum(told.map((one) => one[key][wins])));
  const first = after('first'), won = after('won'), needed = after('needed'), attempts = all('attempts');
  return {
    won: percent(sum(won), sum(first)),
    after: won.map((w, wins) => (first[wins] < 50 ? NaN : percent(w, first[wins]))), // fewer tell nothing
    each: attempts / sum(first),
    many: (1000 * sum(needed.slice(mostAttempts + 1))) / sum(needed),
    combos: percent(all('combos'), attempts), dry: percent(all('dry'), attempts), bombs: percent(all('bombs'), attempts),
    coins: all('coins') / sum(won),
  };
}

async function report(wanted) {
  const sources = readSources(), levels = plan(sources).filter(({ level }) => wanted(level)).map((l) => ({ ...l, players }));
  const sensible = await play(levels, sources, 50000), careless = await play(levels, sources, 60000, 'careless');
  const row = (name, ...values) => console.log(name.padEnd(10), values.map((v) => `${typeof v === 'number' ? (Number.isNaN(v) ? '-' : +v.toFixed(v < 10 ? 1 : 0)) : v}`.padStart(8)).join(''));
  const some = (told, from, to) => told.filter(({ level }) => level >= from && level <= to);

  console.log('Of a hundred first tries, so many are won: by all, after 1, 2 ... 5 and more wins in a row, and by who plays any card that fits.');
  console.log('Then attempts a level; of a thousand players, those who need more than 8; of a hundred attempts, those with a combo of');
  console.log('eight or more, with ten draws in a row that bring nothing, and lost to a bomb; the coins of a win; cards in the stock.');
  row('levels', 'aim', 'won', 1, 2, 3, 4, '5+', 'any', 'each', 'more', 'combo', 'dry', 'bomb', 'coins', 'stock');
  parts.forEach((from, i) => {
    const to = (parts[i + 1] || Infinity) - 1, here = some(levels, from, to);
    if (!here.length) return;
    const t = together(some(sensible, from, to));
    row(`${here[0].level}-${here.at(-1).level}`, sum(here.map((l) => l.aim)) / here.length, t.won, ...t.after.slice(1), together(some(careless, from, to)).won,
      t.each, t.many, t.combos, t.dry, t.bombs, t.coins, sum(here.map((l) => l.stock)) / here.length);
  });

  const stretches = [];
  for (let i = 0; i < levels.length; i += stretch) {
    const told = sensible.slice(i, i + stretch), t = together(told);
    stretches.push({ at: `${told[0].level}-${told.at(-1).level}`, ...t, least: Math.min(...t.after.filter((w) => !Number.isNaN(w))), skill: t.won - together(careless.slice(i, i + stretch)).won });
  }
  const worst = (what, key, most) => {
    const sorted = [...stretches].sort((a, b) => (most ? b[key] - a[key] : a[key] - b[key])).slice(0, 3);
    console.log(`${what}: ${sorted.map((s) => `${s[key].toFixed(1)} (${s.at})`).join(', ')}`);
  };
  console.log(`\nThe worst stretches of ${stretch} levels:`);
  worst('first tries won after some number of wins in a row', 'least');
  worst('of a thousand players, those who need more than 8 attempts', 'many', true);
  worst('combos of eight or more', 'combos');
  worst('ten draws in a row', 'dry', true);
  worst('what good play wins more than any card that fits', 'skill');
}

module.exports = { report };
