// The two tables from which levels are made: how hard they are, and what the special cards are like.
const { rows } = require('../words');
const { readFields } = require('./shapes');

const ranges = (text) => text.split(/\s+/).map((word) => word.split('-').map(Number));

/// { at(level): { cards, won, second, kinds ... }, hardness(level), land(level), atItsEdge(level), always } from curve.txt; each value is [from, to].
function readCurve({ file, text }, mistake) {
  const points = [];
  const always = {};
  let names;
  const rounds = [];
  for (const { row, line } of rows(text)) {
    const [first, ...rest] = row.split(/\s+/);
    if (first === 'level') names = rest;
    else if (first === 'round') rounds.push(rest.map(Number));
    else if (first === 'always') always[rest[0]] = rest.slice(1).map(Number);
    else if (!names || !/^[\d\s-]+$/.test(row) || rest.length !== names.length) throw mistake(file, line, 'expected a level, and a number for each column');
    else points.push({ level: +first, values: ranges(rest.join(' ')).map(([a, b = a]) => [a, b]) });
  }
  if (!rounds.length || !points.length || points[0].level !== 1) throw mistake(file, 1, "it needs a line for level 1, and a 'round'");
  const at = (level) => {
    const i = points.findLastIndex((p) => p.level <= level), here = points[i], next = points[i + 1] || here;
    const way = next === here ? 0 : (level - here.level) / (next.level - here.level);
    return Object.fromEntries(names.map((name, k) => [name, here.values[k].map((v, end) => v + (next.values[k][end] - v) * way)]));
  };
  const levels = rounds[0].length, land = (level) => Math.floor(level / levels), place = (level) => level % levels;
  const hardness = (level) => rounds[land(level) % rounds.length][place(level)] / 9;
  return { at, always, hardness, land, atItsEdge: (level) => place(level) === 0 || place(level) === levels - 1 };
}

/// The special kinds of kinds.txt: { name, first, often, parts: [{ name, count, card, where, beside }], never }.
function readKinds({ file, text }, mistake) {
  const kinds = [], lists = { costs: [], gives: [] };
  for (const { row, line } of rows(text)) {
    const [list, ...names] = row.split(/\s+/);
    if (lists[list]) {
      lists[list] = names;
      continue;
    }
    const brought = row.startsWith('+');
    const [, name, schedule, count, card, place, never = ''] =
      /^\+?(\S+)\s+((?:\d+\s+\d+\s+)?)(\d+(?:-\d+)?|same)\s+(\S*=\S*)\s+(free|under|any|beside \d+)(?:\s+(.*))?$/.exec(row) || [];
    if (row.startsWith('kind ')) continue;
    if (!name || brought === !!schedule) throw mistake(file, line, 'expected: kind first often count card where never');
    const fields = readFields(card, (what) => mistake(file, line, what));
    const [where, beside = 0] = place.split(' '), [from, to = from] = count.split('-').map(Number);
    const part = { name, count: count === 'same' ? undefined : [from, to], fields, where, beside: +beside };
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
