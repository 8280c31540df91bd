// The kinds of nodes, what each of them takes, and how its values are written. A reader gets the text and its context:
// what it may refer to (scope, known, palette) and where it stands.
const { sum, fill, unknown } = require('../words');

const split = (text) => text.split(/,(?![^(]*\))/); // not inside max(1,2)
const isSize = (word) => /^[\d.]+x[\d.]+$/.test(word);
const isName = (word) => /^[a-z_]\w*$/i.test(word);

const number = (text, { scope, where }) => sum(fill(text, scope, where), scope, where);
const string = (text, { scope, where }) => fill(text, scope, where).replace(/^"(.*)"$/s, '$1');
const lines = (text, context) => string(text, context).replace(/#/g, '\n');
const flag = () => true;

function pair(text, context) {
  const parts = isSize(text) ? text.split('x') : split(text);
  if (parts.length !== 2) throw context.where(`${text}: two numbers are needed, like 30,-20`);
  return parts.map((p) => number(p, context));
}
const oneOrTwo = (text, context) => (split(text).length === 2 ? pair(text, context) : [number(text, context), number(text, context)]);

/// "#385577", a colour of the layouts, or a tone of the art's: green, green.edge. Gives three numbers.
function colour(text, context) {
  const { known: { colours }, palette } = context;
  const [name, tone = 'top'] = string(text, context).split('.');
  const found = name[0] === '#' ? name : colours.get(name) || (palette[name] || {})[tone];
  if (!/^#[0-9a-f]{6}/i.test(found || '')) throw context.where(unknown('colour', name, [...colours.keys(), ...Object.keys(palette)]));
  return [1, 3, 5].map((i) => parseInt(found.slice(i, i + 2), 16));
}

/// "green.edge" or "green.edge,5": colour and width. The usual width grows with the letters.
function outline(text, context) {
  const [edge, width] = split(text);
  return [...colour(edge, context), ...(width ? [number(width, context)] : [])];
}

const choice = (...all) => (text, context) => {
  const word = string(text, context);
  if (!all.includes(word)) throw context.where(`'${word}' is none of ${all.join(', ')}`);
  return word;
};

/// A parameter of a piece or a movement: words as they stand, or a sum.
function parameter(text, context) {
  const isText = /^["#]|\.[a-z]{2,6}$/i.test(text) || (isName(text) && !(text in context.scope));
  return (isText ? string : number)(text, context);
}

/// Parameters as they come to a piece: what is given, and the rest as declared.
function parameters(declared, given, name, context) {
  const scope = {};
  for (const { name: param, value } of declared) {
    if (param in given) scope[param] = given[param];
    else if (value === undefined) throw context.where(`'${name}' needs its ${param}`);
    else scope[param] = parameter(value, { ...context, scope: { ...context.scope, ...scope } });
  }
  return scope;
}

// ---- kinds: values in their order, and others by name

const everywhere = {
  at: pair, size: pair, scale: oneOrTwo, turn: number, skew: pair, anchor: pair, z: number, opacity: number, colour,
  data: string, hidden: flag,
};
const align = choice('left', 'right');
const kinds = Object.fromEntries(Object.entries({
  node: {},
  picture: { order: { picture: string }, glows: flag, colourless: flag },
  button: { order: { picture: string, pressed: string, disabled: string } },
  text: { order: { words: lines, font: number }, outline, fit: pair, align, face: string },
  letters: { order: { words: string, font: string }, fit: pair, align },
  bar: { order: { picture: string }, percent: number, backwards: flag },
  panel: { blocks: flag, cuts: flag },
  box: {},
  list: { inner: pair, ways: choice('down', 'across', 'both') },
  layout: { order: { file: string } },
  figure: { order: { file: string, clip: string } },
  particles: { order: { file: string } },
}).map(([kind, { order = {}, ...others }]) => [kind, { order: Object.keys(order), readers: { ...everywhere, ...order, ...others } }]));

/// A piece may stand for any kind: its line may say what that one takes.
const anyReader = Object.assign({}, ...Object.values(kinds).map((k) => k.readers));
const flags = Object.keys(anyReader).filter((name) => anyReader[name] === flag);

module.exports = { number, string, flag, pair, oneOrTwo, colour, parameter, parameters, isSize, isName, kinds, anyReader, flags };
