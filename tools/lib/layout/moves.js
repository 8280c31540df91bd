// The timeline of a layout: from lines like "0-35 pop in" and "20 scale=1.2 backOut" to the keys of each node.
const { fill, unknown } = require('../words');
const { number, string, flag, pair, oneOrTwo, colour } = require('./values');

const easings = ['even', 'jump', ...['sine', 'cubic', 'quart', 'back'].flatMap((e) => [`${e}In`, `${e}Out`, `${e}InOut`])];
const soft = 'sineInOut'; // where a line names none

/// What moves, how it is written, and how it looks on a node that rests at `rest`: lines say how far a node is from there.
const shift = (v, rest) => v.map((n, i) => n + rest[i]);
const properties = {
  at: { read: pair, from: shift },
  scale: { read: oneOrTwo, from: (v, rest) => v.map((n, i) => n * (rest[i] || 1)) },
  turn: { read: (t, at) => [number(t, at)], from: shift },
  skew: { read: pair, from: shift },
  opacity: { read: (t, at) => [number(t, at)], from: ([n], [rest]) => [Math.round((n * (rest || 255)) / 255)] },
  colour: { read: colour },
  visible: { read: flag, steps: true },
  picture: { read: (t, at) => [string(t, at)], steps: true },
};

/// "scale=0.3 opacity=0 sineOut" as { values: { scale: [0.3, 0.3], ... }, ease }.
function readKey(words, at) {
  const key = { values: {}, ease: soft };
  for (const word of words) {
    const [, name, text] = word.match(/^([a-z]+)=(.+)$/is) || [];
    if (name && properties[name]) key.values[name] = properties[name].read(text, at);
    else if (word === 'hidden' || word === 'shown') key.values.visible = [+(word === 'shown')];
    else if (easings.includes(word)) key.ease = word;
    else throw at.where(unknown('value or easing', name || word, [...Object.keys(properties), 'hidden', 'shown', ...easings]));
  }
  return key;
}

/// A movement over a range of frames: keys at their percents, `times` in a row.
function readRange(from, to, words, at, valueOf) {
  const name = words.filter((w) => !w.includes('=')).join(' ');
  const movement = at.known.movements.get(name);
  if (!movement) throw at.where(unknown('movement', name, at.known.movements.keys()));
  const given = Object.fromEntries(words.filter((w) => w.includes('=')).map((w) => [w.slice(0, w.indexOf('=')), valueOf(w.slice(w.indexOf('=') + 1), at)]));
  const scope = {}, { times = 1, ...params } = given;
  const odd = Object.keys(params).find((g) => !movement.params.some((p) => p.name === g));
  if (odd) throw at.where(`'${name}' has no ${odd}; it has ${[...movement.params.map((p) => p.name), 'times'].join(', ')}`);
  for (const { name: param, value } of movement.params) {
    if (param in given) scope[param] = given[param];
    else if (value === undefined) throw at.where(`'${name}' needs its ${param}`);
    else scope[param] = valueOf(value, { ...at, scope });
  }
  const keys = movement.below.map((line) => {
    const [, percent] = line.words[0].match(/^([\d.]+)%$/) || [];
    if (!percent) throw line.where("a movement's lines begin with a percent of its frames: '50% scale=1.2'");
    return { part: +percent / 100, ...readKey(line.words.slice(1), { ...at, scope, where: line.where }) };
  });
  const moves = {}, round = (to - from) / times;
  for (let n = 0; n < times; n++) {
    for (const { part, values, ease } of keys) {
      for (const [property, value] of Object.entries(values)) {
        const list = (moves[property] = moves[property] || []);
        const frame = +(from + (n + part) * round).toFixed(2);
        if (list.length && list.at(-1).frame === frame) continue; // the end of one round is the beginning of the next
        list.push({ frame, value, ease });
      }
    }
  }
  return Object.entries(moves).map(([property, list]) => ({ property, from, to, keys: list, where: at.where }));
}

/// A line of a node's timeline as a list of moves: { property, keys: [{ frame, value, ease }], from, to }.
function readMoves(line, at, valueOf) {
  const [, from, to] = fill(line.words[0], at.scope, at.where).match(/^([\d.]+)(?:-([\d.]+))?$/) || [];
  if (!from) throw at.where(`'${line.words[0]}' is neither a frame nor a range: 20, or 0-35`);
  if (line.below.length) throw line.below[0].where('nothing stands below a movement');
  if (to === undefined) {
    const { values, ease } = readKey(line.words.slice(1), at);
    return Object.entries(values).map(([property, value]) => ({ property, keys: [{ frame: +from, value, ease }], where: at.where }));
  }
  if (+to <= +from) throw at.where(`${from}-${to} ends before it begins`);
  return readRange(+from, +to, line.words.slice(1), at, valueOf);
}

const same = (a, b) => a.every((v, i) => v === b[i]);

/// All moves of one property of a node as one row of keys. Ranges stand for themselves: between them a node rests.
function join(property, moves, rest) {
  const { from: placed = (v) => v, steps } = properties[property];
  const byHand = moves.filter((m) => m.from === undefined), ranges = moves.filter((m) => m.from !== undefined);
  if (byHand.length && ranges.length) throw byHand[0].where(`another line moves its ${property} over a range: put one of the two on a node of its own`);
  const keys = [];
  const put = (frame, value, ease, where) => {
    const last = keys.at(-1);
    if (last && last.frame === frame && !same(last.value, value)) throw where(`frame ${frame} already shows another ${property}: begin a frame later`);
    if (!last || last.frame !== frame) keys.push({ frame, value, ease: steps ? 'jump' : ease });
  };
  for (const { keys: [key], where } of byHand.sort((a, b) => a.keys[0].frame - b.keys[0].frame)) {
    if (!keys.length && key.frame > 0) put(0, rest, 'jump');
    put(key.frame, placed(key.value, rest), key.ease, where);
  }
  for (const range of ranges.sort((a, b) => a.from - b.from)) {
    const last = keys.at(-1);
    if (last && last.frame > range.from) throw range.where(`another movement of its ${property} goes on until frame ${last.frame}`);
    if (last && last.frame < range.from && !same(last.value, rest)) put(Math.min(last.frame + 1, range.from), rest, 'jump', range.where);
    if (!last && range.from > 0) put(0, rest, 'jump', range.where);
    range.keys.forEach((key, i) => put(key.frame, placed(key.value, rest), i ? key.ease : 'jump', range.where));
  }
  return keys.map(({ frame, value, ease }, i) => [frame, ...value, ...(i && ease !== 'even' ? [ease] : [])]);
}

/// The tracks of all nodes below a root: [{ node: 'content/board', scale: [[0, 0.3, 0.3], [20, 1, 1, 'sineOut']] }].
function tracksOf(root) {
  const tracks = [];
  let unnamed = 0;
  const walk = (parent, path) => {
    for (const node of parent.children) {
      const below = [...path, node];
      if (node.moves.length) {
        below.forEach((n) => (n.name = n.name || `~${++unnamed}`));
        const track = { node: below.flatMap((n) => (n.kind === 'list' && n !== node ? [n.name, 'inner'] : [n.name])).join('/') };
        for (const property of Object.keys(properties)) {
          const moves = node.moves.filter((m) => m.property === property);
          if (moves.length) track[property] = join(property, moves, node.rest[property]);
        }
        tracks.push(track);
        below.forEach((n, i) => unique(n, (i ? below[i - 1] : root).children));
      }
      walk(node, below);
    }
  };
  walk(root, []);
  return tracks;
}

/// Timelines find their nodes by name, and the first of a name is taken.
function unique(node, siblings) {
  const first = siblings.filter((s) => s.name === node.name).sort((a, b) => (a.z || 0) - (b.z || 0))[0];
  if (first !== node) throw node.where(`another '${node.name}' stands before it and would move in its place: they need names of their own`);
}

module.exports = { readMoves, tracksOf, easings };
