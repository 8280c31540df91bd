// How the values in a layout are written. Each reader gets the text and `at`: what it may refer to (at.scope), the
// colours there are, and where it stands.
const { sum, fill, unknown } = require('../words');

const split = (text) => text.split(/,(?![^(]*\))/); // not inside max(1,2)
const isSize = (word) => /^[\d.]+x[\d.]+$/.test(word);

const number = (text, at) => sum(fill(text, at.scope, at.where), at.scope, at.where);
const string = (text, at) => fill(text, at.scope, at.where).replace(/^"(.*)"$/s, '$1');
const flag = () => true;

function pair(text, at) {
  const parts = isSize(text) ? text.split('x') : split(text);
  if (parts.length !== 2) throw at.where(`${text}: two numbers are needed, like 30,-20`);
  return parts.map((p) => number(p, at));
}
const oneOrTwo = (text, at) => (split(text).length === 2 ? pair(text, at) : [number(text, at), number(text, at)]);

/// "#385577", a colour of the layouts, or a tone of the art's: green, green.edge. Gives three numbers.
function colour(text, at) {
  const [name, tone = 'top'] = string(text, at).split('.');
  const found = name[0] === '#' ? name : at.known.colours.get(name) || (at.palette[name] || {})[tone];
  if (!/^#[0-9a-f]{6}/i.test(found || '')) throw at.where(unknown('colour', name, [...at.known.colours.keys(), ...Object.keys(at.palette)]));
  return [1, 3, 5].map((i) => parseInt(found.slice(i, i + 2), 16));
}

/// "green.edge" or "green.edge,5": colour and width. The usual width grows with the letters.
function outline(text, at) {
  const [edge, width] = split(text);
  return [...colour(edge, at), ...(width ? [number(width, at)] : [])];
}

const choice = (...all) => (text, at) => {
  const word = string(text, at);
  if (!all.includes(word)) throw at.where(`'${word}' is none of ${all.join(', ')}`);
  return word;
};

module.exports = { number, string, flag, pair, oneOrTwo, colour, outline, choice, isSize };
