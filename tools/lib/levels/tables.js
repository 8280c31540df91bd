// The two tables from which levels are made: how hard they are, and what the special cards are like.
const { rows } = require('../words');
const { readFields } = require('./shapes');

const ranges = (text) => text.split(/\s+/).map((word) => word.split('-').map(Number));

/// From curve.txt: { at(level): { cards, won, second, kinds ... }, each [from, to]; hardness(level); land(level), its place(level)
/// there, whether that is atItsEdge(level), or the hardest(level); how many rounds take turns, of how many levels; always }.
function readCurve({ file, text }, mistake) {
  const points = [];
  const always = {};
  let names;
  const rounds = [];
  for (const { row, line } of rows(text)) {
    const [first, ...rest] = row.split(/\s+/);
    if (first === 'level') names = rest;
    else if (first === 'round') rounds.push(readRound(rest, names || [], (what) => mistake(file, line, what)));
    else if (first === 'always') always[rest[0]] = rest.slice(1).map(Number);
    else if (!names || !/^[\d\s-]+$/.test(row) || rest.length !== names.length) throw mistake(file, line, 'expected a level, and a number for each column');
    else points.push({ level: +first, values: ranges(rest.join(' ')).map(([a, b = a]) => [a, b]) });
  }
  if (!rounds.length || !points.length || points[0].level !== 1) throw mistake(file, 1, "it needs a line for level 1, and a 'round'");
  const at = (level) => {
    const i = points.findLastIndex((p) => p.level <= level), here = points[i], next = points[i + 1] || here;
    const way = next === here ? 0 : (level - here.level) / (next.level - here.level);
    const times = hardest(level) ? {} : round(level).times;
    return Object.fromEntries(names.map((name, k) => [name, here.values[k].map((v, end) => (v + (next.values[k][end] - v) * way) * (times[name] ?? 1))]));
  };
  const levels = rounds[0].hard.length, land = (level) => Math.floor(level / levels), place = (level) => level % levels;
  if (rounds.some(({ hard }) => hard.length !== levels)) throw mistake(file, 1, 'all rounds need as many levels');
  const round = (level) => rounds[land(level) % rounds.length], hardness = (level) => round(level).hard[place(level)] / 9;
  const hardest = (level) => round(level).hard[place(level)] === Math.max(...round(level).hard);
  return { at, always, hardness, land, place, levels, rounds: rounds.length, hardest, atItsEdge: (level) => place(level) === 0 || place(level) === levels - 1 };
}

/// "0 4 9 runs*2": how hard the levels of a land are, and by how much a column differs there.
function readRound(words, names, where) {
  const hard = words.filter((word) => /^\d+$/.test(word)).map(Number), times = {};
  for (const word of words.slice(hard.length)) {
    const [, name, factor] = /^(\w+)\*([\d.]+)$/.exec(word) || [];
    if (!names.includes(name)) throw where(`'${word}': expected a column and by how much it differs, as in 'runs*2'`);
    times[name] = +factor;
  }
  return { hard, times };
}

/// The special kinds of kinds.txt: { name, first, often, parts: [{ name, count, crowd, card, where, beside }], never }.
function readKinds({ file, text }, mistake) {
  const kinds = [], lists = { costs: [], gives: [] };
  for (const { row, line } of rows(text)) {
    const [list, ...names] = row.split(/\s+/);
    if (lists[list]) {
      lists[list] = names;
      continue;
    }
    const brought = row.startsWith('+');
    const [, name, schedule, count, crowd, card, place, never = ''] =
      /^\+?(\S+)\s+((?:\d+\s+\d+\s+)?)(\d+(?:-\d+)?|same)\s+(\d+(?:-\d+)?|same)\s+(\S*=\S*)\s+(free|under|any|beside \d+)(?:\s+(.*))?$/.exec(row) || [];
    if (row.startsWith('kind ')) continue;
    if (!name || brought === !!schedule) throw mistake(file, line, 'expected: kind first often count crowd card where never');
    const fields = readFields(card, (what) => mistake(file, line, what));
    const [where, beside = 0] = place.split(' '), many = (range) => (range === 'same' ? undefined : ranges(range).map(([from, to = from]) => [from, to])[0]);
    const part = { name, count: many(count), crowd: many(crowd), fields, where, beside: +beside };
    if (brought) kinds.at(-1).parts.push(part);
    else kinds.push({ name, first: +schedule.split(/\s+/)[0], often: +schedule.split(/\s+/)[1], parts: [part], never: never.split(/\s+/).filter(Boolean), line });
  }
  for (const kind of kinds) {
    const odd = kind.never.find((name) => name !== 'runs' && !kinds.some((k) => k.name === name));
    if (odd) throw mistake(file, kind.line, `there is no kind '${odd}'`);
  }
  const costs = ({ name }) => lists.costs.includes(name), gives = ({ name }) => lists.gives.includes(name);
  const never = (a, b) => a.never.includes(b.name) || b.never.includes(a.name) || (costs(a) && costs(b));
  return Object.assign(kinds, { never, costs, gives });
}

module.exports = { readCurve, readKinds };
