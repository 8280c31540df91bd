// Turns the lines of one layout into nodes, with their places counted from the bottom left of their parents.
const { fill, unknown } = require('../words');
const { number, string, flag, pair, oneOrTwo, colour, outline, choice, isSize } = require('./values');
const { readMoves, tracksOf } = require('./moves');

/// What each kind of node takes: values in their order, and others by name.
const everywhere = {
  at: pair, size: pair, scale: oneOrTwo, turn: number, skew: pair, anchor: pair, z: number, opacity: number, colour,
  data: string, hidden: flag,
};
const align = choice('left', 'right');
const kinds = {
  node: {},
  picture: { order: { picture: string }, glows: flag, colourless: flag },
  button: { order: { picture: string, pressed: string, disabled: string } },
  text: { order: { words: (text, at) => string(text, at).replace(/#/g, '\n'), font: number }, outline, fit: pair, align, face: string },
  letters: { order: { words: string, font: string }, fit: pair, align },
  bar: { order: { picture: string }, percent: number, backwards: flag },
  panel: { blocks: flag, cuts: flag },
  box: {},
  list: { inner: pair, ways: choice('down', 'across', 'both') },
  layout: { order: { file: string } },
  figure: { order: { file: string, clip: string } },
  particles: { order: { file: string } },
};
for (const [name, { order = {}, ...others }] of Object.entries(kinds)) {
  kinds[name] = { order: Object.keys(order), readers: { ...everywhere, ...order, ...others } };
}
const anyReader = Object.assign({}, ...Object.values(kinds).map((k) => k.readers));
const flags = Object.keys(anyReader).filter((name) => anyReader[name] === flag);

/// How the copies of a line stand: in a centred row, in a column, or in rows below one another.
const spread = { across: number, down: number, columns: number };

const sizeless = ['node', 'figure', 'particles'];           // a point, unless they are given a size
const measured = ['picture', 'bar', 'text', 'letters']; // as large as what they show

const isName = (word) => /^[a-z_]\w*$/i.test(word);
const isMove = (line) => /^[\d{]/.test(line.words[0]);
const holdsOthers = (lines) => lines.some((l) => l.words[0] === 'here' || holdsOthers(l.below));

class Builder {
  /// known: pieces, movements and colours; names: of nodes and files; pictures and layouts: their sizes by file name;
  /// palette: the colours of the art.
  constructor(things) {
    Object.assign(this, things, { mistakes: [], depth: 0 });
  }

  /// The packed form of a layout. Whatever is wrong is in `mistakes`.
  build({ words: [, , size], below, where }) {
    const root = { kind: 'node', size: size ? pair(size, { where, scope: {} }) : [0, 0], children: [], moves: [], where };
    const clips = below.filter((l) => l.words[0] === 'clip');
    this.lines(below.filter((l) => !clips.includes(l)), { parent: root, scope: {}, own: true });
    const packed = {};
    try {
      if (root.moves.length) throw root.moves[0].where('the game places a layout itself: move a node on it');
      packed.clips = Object.fromEntries(clips.map(readClip));
      packed.tracks = tracksOf(root);
    } catch (e) {
      this.mistakes.push(e);
    }
    return { ...pack(root), ...packed };
  }

  /// Mistakes in the author's own lines are noted one by one; those inside a piece are told at the line that uses it.
  lines(lines, place) {
    for (const line of lines) {
      try {
        if (isMove(line)) place.parent.moves.push(...readMoves(line, this.at(line, place), (text, at) => this.value(text, at)));
        else this.copies(line, place);
      } catch (e) {
        if (!place.own) throw e;
        this.mistakes.push(e);
      }
    }
  }

  /// What the values of a line can refer to.
  at({ where }, { parent, scope }) {
    const [width, height] = parent.room || parent.size || [];
    const edges = width !== undefined && { width, height, left: -width / 2, right: width / 2, top: height / 2, bottom: -height / 2 };
    return { scope: { ...edges, ...scope }, where, known: this.known, palette: this.palette };
  }

  /// "[1..5]" or "[red blue]" in a line makes a copy for each entry, with all that stands below it.
  copies(line, place) {
    const lists = [];
    const marked = line.words.map((word) => word.replace(/\[([^\]]+)\]/g, (_, inside) => {
      const [, from, to] = fill(inside, place.scope, line.where).match(/^(\d+)\.\.(\d+)$/) || [];
      lists.push(from ? Array.from({ length: to - from + 1 }, (_, i) => +from + i) : inside.trim().split(/[\s,]+/));
      return `\0${lists.length - 1}\0`;
    }));
    if (!lists.length) return this.line(line.words, line, place);
    const count = Math.max(...lists.map((l) => l.length));
    const odd = lists.find((l) => count % l.length);
    if (odd) throw line.where(`a list of ${odd.length} does not go into one of ${count}`);
    for (let n = 0; n < count; n++) {
      const own = marked.map((word) => word.replace(/\0(\d+)\0/g, (_, l) => lists[l][n % lists[l].length]));
      this.line(own, line, { ...place, scope: { ...place.scope, n, i: lists[0][n], count } });
    }
  }

  line([first, ...rest], line, place) {
    const at = this.at(line, place);
    if (first === 'here') return place.slot && this.lines(place.slot.lines, { ...place.slot.place, parent: place.parent });
    const kind = first, piece = this.known.pieces.get(kind);
    if (!piece && !kinds[kind]) throw line.where(unknown('piece', kind, [...this.known.pieces.keys(), ...Object.keys(kinds)]));

    const { own, values } = this.read(kind, piece, rest, at);
    if (own.if === 0 || own.if === '' || own.if === false) return;
    const { across = 0, down = 0, columns = at.scope.count || 1, if: _, ...given } = own;
    const n = at.scope.n || 0, inRow = Math.min(columns, at.scope.count || 1);
    const [x, y] = down && !across ? [0, -n * down] : [((n % columns) - (inRow - 1) / 2) * across, -Math.floor(n / columns) * down];
    // A piece hands on what its line says about the node itself.
    const handed = place.handed || { given: {}, onTop: [], shift: [0, 0] };
    const node = { given: { ...given, ...handed.given }, onTop: handed.onTop, shift: [handed.shift[0] + x, handed.shift[1] + y] };
    if (piece) this.piece(piece, values, node, line, place, at);
    else this.node(kind, node, line, place, at);
  }

  /// The words behind a kind: the node's name, values in their order or by name, and flags.
  read(kind, piece, words, at) {
    const params = piece ? piece.params.map((p) => p.name) : kinds[kind].order;
    const readers = piece ? anyReader : kinds[kind].readers;
    const own = {}, values = {};
    const put = (name, text) => {
      if (name in values || name in own) throw at.where(`'${name}' is given twice`);
      if (piece && params.includes(name)) values[name] = this.value(text, at);
      else if (name === 'if') own.if = this.value(text, at);
      else if (name === 'name') own.name = this.name(string(text, at), at);
      else if (spread[name] || readers[name]) own[name] = (spread[name] || readers[name])(text, at);
      else throw at.where(unknown(`value of '${kind}'`, name, [...params, ...Object.keys(readers)]));
    };
    const free = [];
    words.forEach((word, i) => {
      const [, name, text] = word.match(/^([a-z]\w*)=(.+)$/is) || [];
      if (name) put(name, text);
      else if (flags.includes(word)) put(word, word);
      else if (isSize(word) && params.includes('w') && params.includes('h')) word.split('x').forEach((v, k) => put('wh'[k], v));
      else if (isSize(word)) put('size', word);
      else if (i === 0 && isName(fill(word, at.scope, at.where))) put('name', word);
      else free.push(word);
    });
    const open = params.filter((p) => !(p in values) && !(p in own));
    if (free.length > open.length) throw at.where(`'${kind}' takes ${params.join(', ') || 'no values'}; what is ${free[open.length]}?`);
    free.forEach((word, i) => put(open[i], word));
    return { own, values };
  }

  /// A parameter: words as they stand, or a sum.
  value(text, at) {
    if (/^["#]|\.[a-z]{2,6}$/i.test(text) || (isName(text) && !(text in at.scope))) return string(text, at);
    return number(text, at);
  }

  /// Code looks nodes up by name, so it must be one that code can know.
  name(name, { where }) {
    const { free } = this.known, { names } = this, stem = name.replace(/\d+$/, '');
    if (free.has(name) || free.has(stem)) return name;
    if (names.has(name)) return names.get(name);
    if (names.has(stem)) return names.get(stem) + name.slice(stem.length);
    this.mistakes.push(where(`${unknown('name', name, [...names.keys(), ...free])}. Names stand in resources/names; 'free ${stem}' above allows one that code asks for in quotes`));
    return name;
  }

  piece(piece, values, node, line, place, at) {
    const scope = {};
    for (const { name, value } of piece.params) {
      if (name in values) scope[name] = values[name];
      else if (value === undefined) throw line.where(`'${piece.name}' needs its ${name}`);
      else scope[name] = this.value(value, { ...at, scope: { ...at.scope, ...scope } });
    }
    const { handed, parent, ...around } = place;
    const moves = line.below.filter(isMove), others = line.below.filter((l) => !isMove(l));
    const holds = holdsOthers(piece.below), onTop = [...node.onTop, { lines: holds ? moves : line.below, place: around }];
    const one = piece.below.length === 1;
    const extra = [...Object.keys(node.given), ...onTop.flatMap((t) => t.lines).map((l) => `'${l.words.join(' ')}'`)][0];
    if (!one && extra) throw line.where(`'${piece.name}' is more than one node: what is ${extra} for?`);
    try {
      if (++this.depth > 40) throw new Error('it is made of itself');
      this.lines(piece.below, { parent, scope, slot: holds && { lines: others, place: around }, handed: one && { ...node, onTop } });
    } catch (e) {
      throw line.where(`in '${piece.name}': ${e.message}`);
    } finally {
      this.depth--;
    }
  }

  node(kind, { given, onTop, shift }, line, place, at) {
    const { parent, handed, ...around } = place;
    const odd = Object.keys(given).find((g) => g !== 'name' && !kinds[kind].readers[g]);
    if (odd) throw line.where(`a ${kind} has no ${odd}`);
    const room = parent.room || parent.size;
    if (!room) throw parent.where(`'${line.words.join(' ')}' stands on it: it needs a size`);
    if (given.file) given.file = this.file(kind, given.file, at);
    if (given.align && !given.anchor) given.anchor = [given.align === 'left' ? 0 : 1, 0.5];
    for (const picture of [given.picture, given.pressed, given.disabled]) {
      if (picture && !this.pictures.has(picture)) this.mistakes.push(line.where(unknown('picture', picture, this.pictures.keys())));
    }

    const size = given.size || this.pictures.get(given.picture) || (kind === 'layout' && this.layouts.get(given.file)) || (sizeless.includes(kind) && [0, 0]);
    if (!size && !measured.includes(kind)) throw line.where(`a ${kind} needs a size, like 300x200`);
    if (kind === 'list') given.inner = given.inner || size;
    const [x, y] = given.at || [0, 0], middle = [room[0] / 2 + x + shift[0], room[1] / 2 + y + shift[1]];
    const rest = {
      at: middle, scale: given.scale || [1, 1], turn: [given.turn || 0], skew: given.skew || [0, 0], opacity: [given.opacity ?? 255],
      colour: (kind !== 'text' && given.colour) || [255, 255, 255], visible: [given.hidden ? 0 : 1], picture: [given.picture],
    };
    const node = { kind, given, rest, size, room: given.inner, name: given.name, z: given.z, where: line.where, children: [], moves: [] };
    parent.children.push(node);
    this.lines(line.below, { ...around, parent: node });
    for (const { lines, place: theirs } of onTop) this.lines(lines, { ...theirs, parent: node });
  }

  /// A file that is a layout itself must be there; a constant of resources/names may stand for it.
  file(kind, file, { where }) {
    const found = this.names.get(file) || file;
    if (kind !== 'particles' && !this.layouts.has(found)) throw where(unknown('layout', found, this.layouts.keys()));
    return found;
  }
}

function readClip({ words: [, name, frames], where }) {
  const [, from, to] = (frames || '').match(/^(\d+)-(\d+)$/) || [];
  if (!to) throw where("a clip has a name and its frames: 'clip idle 0-120'");
  return [name, [+from, +to]];
}

/// What the game reads: what is as usual is left out.
function pack({ kind, name, given, rest, size, children }) {
  const { fit, data = fit && fit.join('*'), ...others } = given || { size };
  const round = (v) => (typeof v === 'number' ? +v.toFixed(2) : Array.isArray(v) ? v.map(round) : v);
  const packed = { kind, ...others, name, at: rest && rest.at, data };
  for (const [key, value] of Object.entries(packed)) {
    if (value === undefined) delete packed[key];
    else packed[key] = round(value);
  }
  return children.length ? { ...packed, children: children.map(pack) } : packed;
}

module.exports = { Builder };
