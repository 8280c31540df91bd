// Turns the lines of one layout into nodes, with their places counted from the bottom left of their parents.
//
// Every line is read in its surroundings: the parent that it stands on, the scope of names for its sums, whether the
// `author` of the layout wrote it or a piece did, the `slot` of lines that wait for "here", and what the line of a piece
// `hands` on to the one node that the piece consists of.
const { words, fill, unknown } = require('../words');
const { number, string, pair, parameter, parameters, isSize, isName, kinds, anyReader, flags } = require('./values');
const { readMoves, readTimeline, unseen } = require('./moves');

const points = ['node', 'figure', 'particles'];         // without a size, unless they are given one
const measured = ['picture', 'bar', 'text', 'letters']; // as large as what they show

const isMove = (line) => /^\[?[\d{]/.test(line.words[0]);

/// How the copies of a line stand.
const spreads = {
  across: number,
  down: (text, context) => (text.includes(',') ? pair(text, context) : [0, number(text, context)]),
  columns: (text, context) => text.split(',').map((part) => number(part, context)),
  shrinks: number,
};

/// Where copy n of a line stands, and how large: in rows of `columns`, each `shrinks` times as large as the one before.
function spot(n, count, { across = 0, down = [0, 0], columns = [across ? count : 1], shrinks = 1 }) {
  const long = (row) => Math.min(columns[Math.min(row, columns.length - 1)], count);
  let row = 0, size = 1, x = 0, y = 0;
  for (; n >= long(row); size *= shrinks) {
    n -= long(row++);
    x += down[0] * size;
    y -= down[1] * size;
  }
  return { x: x + (n - (long(row) - 1) / 2) * across * size, y, size };
}

const hasSlot = (lines) => lines.some((l) => l.words[0] === 'here' || hasSlot(l.below));

class Builder {
  /// known: pieces, movements and colours; names: of nodes and files; pictures and layouts: their sizes by file name;
  /// palette: the colours of the art.
  constructor(things) {
    Object.assign(this, things, { mistakes: [], depth: 0 });
  }

  /// The packed form of a layout. Whatever is wrong is in `mistakes`.
  build({ words: [, , size], below, where }) {
    const root = { kind: 'node', size: size ? pair(size, { where, scope: {} }) : [0, 0], children: [], moves: [], where };
    this.clips = {};
    this.lines(below, { parent: root, scope: {}, author: true });
    let timeline;
    try {
      if (root.moves.length) throw root.moves[0].where('the game places a layout itself: move a node on it');
      const { alive = [], closes = [] } = this.clips;
      if (alive[0] < closes[1] && closes[0] < alive[1]) throw where("it would close again and again: the clip 'alive' runs through 'closes'");
      timeline = { clips: this.clips, ...readTimeline(root, this.clips) };
      this.unseen = unseen(root, this.clips);
    } catch (e) {
      this.mistakes.push(e);
    }
    return { ...pack(root), ...timeline };
  }

  /// The author hears of every mistake; one inside a piece is told at the line that uses the piece.
  wrong(mistake, { author }) {
    if (!author) throw mistake;
    this.mistakes.push(mistake);
  }

  /// Pieces may have clips too: one of the same name then lasts as long as all of them need.
  clip([name, frames], { scope, where }) {
    const [, from, to] = fill(frames || '', scope, where).match(/^(\d+)-(\d+)$/) || [];
    if (!to) throw where("a clip has a name and its frames: 'clip idle 0-120'");
    const [first, last] = this.clips[name] || [+from, +to];
    this.clips[name] = [Math.min(first, +from), Math.max(last, +to)];
  }

  lines(lines, around) {
    for (const line of lines) {
      try {
        this.copies(line, around);
      } catch (e) {
        this.wrong(e, around);
      }
    }
  }

  /// What the values of a line can refer to.
  context({ where }, { parent, scope, author }) {
    const [width, height] = parent.room || parent.size || [];
    const sizes = { widthOf: (picture) => this.pictures.get(picture)?.[0], heightOf: (picture) => this.pictures.get(picture)?.[1] };
    const edges = width !== undefined && { width, height, left: -width / 2, right: width / 2, top: height / 2, bottom: -height / 2 };
    return { scope: { ...sizes, ...edges, ...scope }, where, author, known: this.known, palette: this.palette };
  }

  /// "[1..5]" or "[red blue]" in a line makes a copy for each entry, with all that stands below it.
  copies(line, around) {
    const lists = [];
    const marked = line.words.map((word) => word.replace(/\[([^\]]+)\]/g, (_, inside) => {
      const [, from, to] = fill(inside, around.scope, line.where).match(/^(\d+)\.\.(\d+)$/) || [];
      const entries = from ? Array.from({ length: to - from + 1 }, (_, i) => +from + i) : words(inside, line.where);
      lists.push(entries.map((e) => (e === '' || Number.isNaN(+e) ? e : +e)));
      return `\0${lists.length - 1}\0`;
    }));
    if (!lists.length) return this.line(line.words, line, around);
    const count = Math.max(...lists.map((l) => l.length));
    const odd = lists.find((l) => count % l.length);
    if (odd) throw line.where(`a list of ${odd.length} does not go into one of ${count}`);
    for (let n = 0; n < count; n++) {
      const copy = marked.map((word) => word.replace(/\0(\d+)\0/g, (_, l) => lists[l][n % lists[l].length]));
      this.line(copy, line, { ...around, scope: { ...around.scope, n, i: lists[0][n] }, count });
    }
  }

  line([kind, ...rest], line, { count = 1, ...around }) {
    if (isMove(line)) return void around.parent.moves.push(...readMoves([kind, ...rest], line.below, this.context(line, around)));
    if (kind === 'clip') return this.clip(rest, this.context(line, around));
    if (kind === 'here') return around.slot && this.lines(around.slot.lines, { ...around.slot.around, parent: around.parent });
    const piece = this.known.pieces.get(kind), context = this.context(line, around);
    if (!piece && !kinds[kind]) throw line.where(unknown('piece', kind, [...this.known.pieces.keys(), ...Object.keys(kinds)]));
    const condition = rest.find((word) => word.startsWith('if='));
    if (condition && !parameter(condition.slice(3), context)) return;
    const { params, looks, spread } = this.read(kind, piece, rest.filter((word) => word !== condition), context);

    const { x, y, size } = spot(count > 1 ? around.scope.n : 0, count, spread);
    if (size !== 1) looks.scale = (looks.scale || [1, 1]).map((s) => s * size);
    const { hands = { looks: {}, onTop: [], shift: [0, 0] } } = around;
    const node = { looks: { ...looks, ...hands.looks }, onTop: hands.onTop, shift: [hands.shift[0] + x, hands.shift[1] + y] };
    if (piece) this.piece(piece, parameters(piece.params, params, kind, context), node, line, around);
    else this.node(kind, node, line, around, context);
  }

  /// The words behind a kind: the parameters of a piece, what the node looks like, and how copies stand.
  read(kind, piece, rest, context) {
    const order = piece ? piece.params.map((p) => p.name) : kinds[kind].order;
    const readers = piece ? anyReader : kinds[kind].readers;
    const found = { params: {}, looks: {}, spread: {} }, seen = new Set();
    const put = (name, text) => {
      if (seen.has(name)) throw context.where(`'${name}' is given twice`);
      seen.add(name);
      if (piece && order.includes(name)) found.params[name] = parameter(text, context);
      else if (name === 'name') found.looks.name = this.name(string(text, context), context);
      else if (spreads[name]) found.spread[name] = spreads[name](text, context);
      else if (readers[name]) found.looks[name] = readers[name](text, context);
      else throw context.where(unknown(`value of '${kind}'`, name, [...order, ...Object.keys(readers)]));
    };
    const unnamed = [];
    rest.forEach((word, i) => {
      const [, name, text] = word.match(/^([a-z]\w*)=(.+)$/is) || [];
      if (name) put(name, text);
      else if (flags.includes(word)) put(word, word);
      else if (isSize(word) && order.includes('w') && order.includes('h')) word.split('x').forEach((v, k) => put('wh'[k], v));
      else if (isSize(word)) put('size', word);
      else if (i === 0 && isName(fill(word, context.scope, context.where))) put('name', word);
      else unnamed.push(word);
    });
    const open = order.filter((name) => !seen.has(name));
    if (unnamed.length > open.length) throw context.where(`'${kind}' takes ${order.join(', ') || 'no values'}; what is ${unnamed[open.length]}?`);
    unnamed.forEach((word, i) => put(open[i], word));
    return found;
  }

  /// Code looks nodes up by name, so it must be one that code can know.
  name(name, context) {
    const { free } = this.known, { names } = this, stem = name.replace(/\d+$/, '');
    if (free.has(name) || free.has(stem)) return name;
    if (names.has(name)) return names.get(name);
    if (names.has(stem)) return names.get(stem) + name.slice(stem.length);
    const advice = `Names stand in resources/names; 'free ${stem}' above allows one that code asks for in quotes`;
    this.wrong(context.where(`${unknown('name', name, [...names.keys(), ...free])}. ${advice}`), context);
    return name;
  }

  piece(piece, scope, node, line, { hands: _, parent, ...around }) {
    const takesLines = hasSlot(piece.below), isOne = piece.below.length === 1;
    const slot = takesLines && { lines: line.below.filter((l) => !isMove(l)), around };
    const onTop = [...node.onTop, { lines: takesLines ? line.below.filter(isMove) : line.below, around }];
    const [extra] = [...Object.keys(node.looks), ...onTop.flatMap((t) => t.lines).map((l) => `'${l.words.join(' ')}'`)];
    if (extra && !isOne) throw line.where(`'${piece.name}' is more than one node: what is ${extra} for?`);
    try {
      if (++this.depth > 40) throw new Error('it is made of itself');
      this.lines(piece.below, { parent, scope, slot, ...(isOne && { hands: { ...node, onTop } }) });
    } catch (e) {
      throw line.where(`in '${piece.name}': ${e.message}`);
    } finally {
      this.depth--;
    }
  }

  node(kind, { looks, onTop, shift }, line, { hands: _, parent, ...around }, context) {
    const odd = Object.keys(looks).find((name) => name !== 'name' && !kinds[kind].readers[name]);
    if (odd) throw line.where(`a ${kind} has no ${odd}`);
    const room = parent.room || parent.size;
    if (!room) throw parent.where(`'${line.words.join(' ')}' stands on it: it needs a size`);
    if (looks.file) looks.file = this.file(kind, looks.file, context);
    if (looks.align && !looks.anchor) looks.anchor = [looks.align === 'left' ? 0 : 1, 0.5];
    for (const picture of [looks.picture, looks.pressed, looks.disabled]) {
      if (picture && !this.pictures.has(picture)) this.wrong(line.where(unknown('picture', picture, this.pictures.keys())), around);
    }
    const drawn = kind === 'layout' ? this.layouts.get(looks.file) : this.pictures.get(looks.picture);
    const size = looks.size || drawn || (points.includes(kind) && [0, 0]);
    if (!size && !measured.includes(kind)) throw line.where(`a ${kind} needs a size, like 300x200`);
    if (kind === 'list') looks.inner = looks.inner || size;

    const [x, y] = looks.at || [0, 0];
    const at = [room[0] / 2 + x + shift[0], room[1] / 2 + y + shift[1]];
    const node = { kind, looks, at, size, room: looks.inner, name: looks.name, z: looks.z || 0, where: line.where, children: [], moves: [] };
    parent.children.push(node);
    this.lines(line.below, { ...around, parent: node });
    for (const { lines, around: theirs } of onTop) this.lines(lines, { ...theirs, parent: node });
  }

  /// A file that is a layout itself must be there; a constant of resources/names may stand for it.
  file(kind, file, { where }) {
    const found = this.names.get(file) || file;
    if (kind !== 'particles' && !this.layouts.has(found)) throw where(unknown('layout', found, this.layouts.keys()));
    return found;
  }
}

/// What the game reads: what is as usual is left out.
function pack({ kind, looks, name, at, size, children }) {
  const { fit, data: own, ...others } = looks || { size };
  const data = fit ? [...fit, own].filter((part) => part !== undefined).join('*') : own;
  const round = (v) => (typeof v === 'number' ? +v.toFixed(2) : Array.isArray(v) ? v.map(round) : v);
  const packed = { kind, ...others, name, at, data };
  for (const [key, value] of Object.entries(packed)) {
    if (value === undefined) delete packed[key];
    else packed[key] = round(value);
  }
  return children.length ? { ...packed, children: children.map(pack) } : packed;
}

module.exports = { Builder };
