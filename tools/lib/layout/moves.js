// The timeline of a layout: from lines like "0-35 pop in" and "20 scale=1.2 backOut" to the keys of each node.
const { fill, unknown } = require('../words');
const { number, string, pair, oneOrTwo, colour, parameter, parameters } = require('./values');

const easings = ['even', 'jump', ...['sine', 'cubic', 'quart', 'back'].flatMap((e) => [`${e}In`, `${e}Out`, `${e}InOut`])];
const soft = 'sineInOut'; // where a line names none

/// What moves: how it is written, how a node has it at rest, and how a written value looks there; lines say how far a
/// node is from its rest.
const one = (text, context) => [number(text, context)];
const shifted = (value, rest) => value.map((n, i) => n + rest[i]);
const properties = {
  at: { read: pair, rest: ({ at }) => at, seen: shifted },
  scale: { read: oneOrTwo, rest: ({ looks }) => looks.scale || [1, 1], seen: (value, rest) => value.map((n, i) => n * (rest[i] || 1)) },
  turn: { read: one, rest: ({ looks }) => [looks.turn || 0], seen: shifted },
  skew: { read: pair, rest: ({ looks }) => looks.skew || [0, 0], seen: shifted },
  opacity: { read: one, rest: ({ looks }) => [looks.opacity ?? 255], seen: ([n], [rest]) => [Math.round((n * (rest || 255)) / 255)] },
  colour: { read: colour, rest: ({ kind, looks }) => (kind !== 'text' && looks.colour) || [255, 255, 255] },
  visible: { rest: ({ looks }) => [looks.hidden ? 0 : 1], jumps: true },
  picture: { read: (text, context) => [string(text, context)], rest: ({ looks }) => [looks.picture], jumps: true },
};

/// "scale=0.3 opacity=0 sineOut" as { values: { scale: [0.3, 0.3], ... }, ease }.
function readKey(words, context) {
  const key = { values: {}, ease: soft };
  for (const word of words) {
    const [, name, text] = word.match(/^([a-z]+)=(.+)$/is) || [];
    if (name && properties[name]?.read) key.values[name] = properties[name].read(text, context);
    else if (word === 'hidden' || word === 'shown') key.values.visible = [+(word === 'shown')];
    else if (easings.includes(word)) key.ease = word;
    else throw context.where(unknown('value or easing', name || word, [...Object.keys(properties), 'hidden', 'shown', ...easings]));
  }
  return key;
}

/// The keys of a movement, at parts of its range, and how often they come.
function readMovement(words, context) {
  const isValue = (word) => word.includes('=');
  const name = words.filter((w) => !isValue(w)).join(' '), movement = context.known.movements.get(name);
  if (!movement) throw context.where(unknown('movement', name, context.known.movements.keys()));
  const { times = 1, ...given } = Object.fromEntries(words.filter(isValue).map((word) => {
    const [, param, text] = word.match(/^(\w+)=(.+)$/s) || [];
    const known = [...movement.params.map((p) => p.name), 'times'];
    if (!known.includes(param)) throw context.where(unknown(`value of '${name}'`, param || word, known));
    return [param, parameter(text, context)];
  }));
  const scope = parameters(movement.params, given, name, context);
  const keys = movement.below.map(({ words: [first, ...rest], where }) => {
    const [, percent] = first.match(/^([\d.]+)%$/) || [];
    if (!percent) throw where("a movement's lines begin with a percent of its frames: '50% scale=1.2'");
    return { part: percent / 100, ...readKey(rest, { ...context, scope, where }) };
  });
  return { keys, times };
}

/// Whether words only say how a node looks, with no movement's name: "shown", "scale=2 opacity=100".
const onlyLooks = (words) => words.every((w) => w.includes('=') || w === 'hidden' || w === 'shown' || easings.includes(w));

/// A line of a node's timeline as moves: { property, from, to, keys: [{ frame, value, ease }] }. A single frame has no `to`.
function readMoves([first, ...words], below, context) {
  const { where } = context, [, start, end] = fill(first, context.scope, where).match(/^([\d.]+)(?:-([\d.]+))?$/) || [];
  if (!start) throw where(`'${first}' is neither a frame nor a range: 20, or 0-35`);
  if (below.length) throw below[0].where('nothing stands below a movement');
  const from = +start, to = end && +end;
  if (to <= from) throw where(`${first} ends before it begins`);
  const { keys, times } = onlyLooks(words) ? { keys: [{ part: 0, ...readKey(words, context) }], times: 1 } : readMovement(words, context);

  if (!to && !onlyLooks(words)) throw where(`'${words.join(' ')}' needs a range of frames, like ${from}-${from + 30}`);
  const moves = {}, round = ((to || from) - from) / times;
  for (let n = 0; n < times; n++) {
    for (const { part, values, ease } of keys) {
      const frame = +(from + (n + part) * round).toFixed(2);
      for (const [property, value] of Object.entries(values)) {
        const move = (moves[property] = moves[property] || { property, from, to, keys: [], where });
        const last = move.keys.at(-1); // the end of one round is the beginning of the next
        if (!last || last.frame < frame) move.keys.push({ frame, value, ease });
      }
    }
  }
  return Object.values(moves);
}

const same = (a, b) => a.every((v, i) => v === b[i]);

/// All moves of one property of a node as one row of keys. Ranges stand for themselves: between them the node rests. But
/// what comes later in a clip isn't there yet when that begins, and what has vanished in it doesn't come back.
function join(property, moves, node, clips) {
  const { rest: restOf, seen = (value) => value, jumps } = properties[property], rest = restOf(node);
  const alone = moves.find((m) => !m.to), range = moves.find((m) => m.to);
  if (alone && range) throw alone.where(`another line moves its ${property} over a range: put one of the two on a node of its own`);

  const row = [{ frame: 0, value: rest }];
  const put = (frame, value, ease, where) => {
    const last = row.at(-1);
    if (last.frame < frame) row.push({ frame, value, ease: jumps ? 'jump' : ease });
    else if (row.length === 1) last.value = value;
    else if (!same(last.value, value)) throw where(`frame ${frame} already shows another ${property}: begin a frame later`);
  };
  let end = 0, away = 0;
  for (const { from, to, keys, where } of moves.sort((a, b) => a.from - b.from)) {
    if (from < end) throw where(`another movement of its ${property} goes on until frame ${end}`);
    const around = (frame) => clips.filter(([start, stop]) => start <= frame && frame <= stop);
    const [first, last] = [keys[0], keys.at(-1)].map(({ value }) => seen(value, rest));
    if (to) {
      const comes = !same(first, rest) && same(last, rest), begins = Math.min(from, ...around(from).map(([start]) => start));
      const waits = comes && (begins > end || !end), start = waits ? begins : from;
      if (start > away + 1) put(away + 1, rest, 'jump', where);
      if (waits) put(start, first, 'jump', where);
      if (keys[0].frame > from) put(from, rest, 'jump', where);
    }
    keys.forEach(({ frame, value, ease }, i) => put(frame, seen(value, rest), to && !i && frame === from ? 'jump' : ease, where));
    if (to) put(to, row.at(-1).value, 'jump', where);
    end = to || end;
    const vanishes = to && same(first, rest) && !same(last, rest) && last.every((n) => !n);
    away = Math.max(end, ...(vanishes ? around(to).map(([, stop]) => stop) : []));
  }
  if (range && !same(row.at(-1).value, rest)) put(away + 1, rest, 'jump');
  // A key between two that look the same adds nothing.
  const leads = (key, next) => next && next.ease !== 'jump' && !same(key.value, next.value);
  return row.filter((key, i) => !i || !same(key.value, row[i - 1].value) || leads(key, row[i + 1]))
    .map(({ frame, value, ease }, i) => [frame, ...value, ...(i && ease !== 'even' ? [ease] : [])]);
}

/// The tracks of all nodes below a root, and their last frame:
/// [{ node: 'content/board', scale: [[0, 0.3, 0.3], [20, 1, 1, 'sineOut']] }].
function readTimeline(root, clips = {}) {
  const tracks = [];
  let length = 0;
  let unnamed = 0;
  const walk = (parent, path) => {
    for (const node of parent.children) {
      const below = [...path, node];
      if (node.moves.length) {
        below.forEach((n) => (n.name = n.name || `~${++unnamed}`));
        below.forEach((n, i) => unique(n, (i ? below[i - 1] : root).children));
        const track = { node: below.flatMap((n) => (n.kind === 'list' && n !== node ? [n.name, 'inner'] : [n.name])).join('/') };
        for (const property of Object.keys(properties)) {
          const moves = node.moves.filter((m) => m.property === property);
          if (moves.length) track[property] = join(property, moves, node, Object.values(clips));
        }
        tracks.push(track);
        length = Math.max(length, ...node.moves.map((m) => m.to || m.from));
      }
      walk(node, below);
    }
  };
  walk(root, []);
  return { tracks, length };
}

/// Timelines find their nodes by name, and the first of a name is taken.
function unique(node, siblings) {
  const [first] = siblings.filter((s) => s.name === node.name).sort((a, b) => a.z - b.z);
  if (first !== node) throw node.where(`another '${node.name}' stands before it and would move in its place: they need names of their own`);
}

/// Movements of a layout with clips that these don't show from beginning to end; those that follow each other may share
/// one. What only looks so in some frames is seen in any.
function unseen(root, clips) {
  const shown = [], found = [];
  for (const [from, to] of Object.values(clips).sort((a, b) => a[0] - b[0])) {
    const last = shown.at(-1);
    if (last && from <= last[1] + 1) last[1] = Math.max(last[1], to);
    else shown.push([from, to]);
  }
  const walk = (node) => {
    for (const { from, to = from, keys, where } of node.moves)
      if (!shown.some(([first, last]) => (keys.length > 1 ? first <= from && to <= last : first <= to && from <= last))) found.push({ frames: to > from ? `${from}-${to}` : from, where });
    node.children.forEach(walk);
  };
  if (shown.length) walk(root);
  return found;
}

module.exports = { readMoves, readTimeline, unseen };
