// What the road of levels is like, for players who walk along it. They aren't those for whom it was tuned: other days, other
// pauses, a slip now and then.
const { readSources, plan } = require('./plan');
const { play } = require('./play');

const players = 40, closer = 400; // and where it matters
const parts = [1, 11, 26, 61, 101, 201, 301, 501, 1001, 2001, 3001, 4001]; // rows of the table
const stretch = 60; // levels
const mostAttempts = 8; // hardly anybody should need more
const before = 5; // levels on the way to one that is looked at closely
const suspects = 120; // the hardest ones so far

const sum = (all) => all.reduce((a, b) => a + b, 0);
const percent = (some, all) => (all ? (100 * some) / all : NaN);
const number = (v) => (Number.isNaN(v) ? '-' : `${+v.toFixed(v < 10 ? 1 : 0)}`);
const row = (name, ...values) => console.log(`${name}`.padEnd(10), values.map((v) => (typeof v === 'number' ? number(v) : v).padStart(8)).join(''));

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
    hopeless: percent(all('hopeless'), all('lost')), close: percent(all('close'), all('lost')),
    coins: all('coins') / sum(won),
  };
}

function table(levels, sensible, careless) {
  const some = (told, from, to) => told.filter(({ level }) => level >= from && level <= to);
  console.log(`Of a hundred first tries, so many are won: by all, after 1, 2 ... 5 and more wins in a row, and by who plays any card that
fits. Then attempts a level; of a thousand players, those who need more than ${mostAttempts}; of a hundred attempts, those with a combo
of eight or more, with ten draws in a row that bring nothing, and lost to a bomb; of a hundred losses, those with ten cards
left and more, and with up to three; the coins of a win; cards in the stock.`);
  row('levels', 'aim', 'won', '1', '2', '3', '4', '5+', 'any', 'each', 'more', 'combo', 'dry', 'bomb', 'far', 'close', 'coins', 'stock');
  for (const [from, to] of [...parts.map((part, i) => [part, (parts[i + 1] || Infinity) - 1]), [1, Infinity]]) {
    const here = some(levels, from, to);
    if (!here.length) continue;
    const t = together(some(sensible, from, to));
    row(from === 1 && to === Infinity ? 'all' : `${here[0].level}-${here.at(-1).level}`, sum(here.map((l) => l.aim)) / here.length, t.won, ...t.after.slice(1), together(some(careless, from, to)).won,
      t.each, t.many, t.combos, t.dry, t.bombs, t.hopeless, t.close, t.coins, sum(here.map((l) => l.stock)) / here.length);
  }
}

function worstStretches(sensible, careless) {
  const stretches = [];
  for (let i = 0; i < sensible.length; i += stretch) {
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
  worst('what good play wins more than any card that fits', 'skill');
}

/// Lands differ: what each kind of round is like, from its first level to its last.
function rounds({ curve }, sensible) {
  const settled = sensible.filter(({ level }) => level >= parts[4]), won = (some) => together(settled.filter(({ level }) => some(level))).won;
  if (settled.length < 2 * curve.rounds * curve.levels) return;
  console.log('\nFirst tries won in the lands that take turns: in all, and from their first level to their last');
  for (let kind = 0; kind < curve.rounds; kind++) {
    const here = (level) => curve.land(level) % curve.rounds === kind;
    row(`land ${kind + 1}`, won(here), ...Array.from({ length: curve.levels }, (_, i) => won((level) => here(level) && curve.place(level) === i)));
  }
}

/// Some levels, by many players who come from those before.
async function lookCloser(levels, sources, all, seed) {
  const asked = new Set(levels), way = new Set(levels.flatMap((level) => Array.from({ length: before + 1 }, (_, i) => level - i)));
  const told = await play(all.filter(({ level }) => way.has(level)).map((l) => ({ ...l, players: closer })), sources, seed, 'others');
  return told.filter(({ level }) => asked.has(level));
}

async function report(wanted) {
  const sources = readSources(), all = plan(sources), levels = all.filter(({ level }) => wanted(level)).map((l) => ({ ...l, players }));
  const sensible = await play(levels, sources, 50000, 'others'), careless = await play(levels, sources, 60000, 'careless');
  table(levels, sensible, careless);
  worstStretches(sensible, careless);
  rounds(sources, sensible);

  const fresh = new Set(sources.kinds.map(({ first }) => first).filter(wanted));
  const won = (one) => together([one]).won, told = ({ level, ...one }) => `${level}: ${number(won({ level, ...one }))}`;
  const hard = [...sensible].sort((a, b) => won(a) - won(b)).slice(0, suspects).map(({ level }) => level);
  const seen = await lookCloser([...new Set([...hard, ...fresh])], sources, all, 70000);
  const first = seen.filter(({ level }) => fresh.has(level));
  if (first.length) console.log(`\nFirst tries won where a card is new: ${number(together(first).won)}\n${first.map(told).join(' · ')}`);
  const worst = (what, value, of) => {
    const ten = [...of].sort((a, b) => value(b) - value(a)).slice(0, 10);
    console.log(`${what}\n${ten.map((one) => `${one.level}: ${number(Math.abs(value(one)))}`).join(' · ')}`);
  };
  console.log(`\nThe worst ten levels, of a hundred attempts:`);
  worst('fewest first tries won', (one) => -won(one), seen);
  worst('ten draws in a row that bring nothing', (one) => together([one]).dry, sensible);
  worst('lost with ten cards left and more', (one) => percent(one.hopeless, one.attempts), sensible);
}

module.exports = { report };
