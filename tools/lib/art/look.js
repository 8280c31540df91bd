// What every layer of a picture can have beside its own parameters: a place, colour, outline, glow and shadow.
const hex = (c) => [1, 3, 5].map((i) => parseInt(c.length < 7 ? c[(i + 1) / 2].repeat(2) : c.slice(i, i + 2), 16) / 255);
const short = (n) => +n.toFixed(3);

/// Each takes what the one before has drawn, `under`, and hands on a result of its own name.
const effects = {
  colourless: { defaults: [], draw: (under) => `<feColorMatrix in="${under}" type="saturate" values="0" result="colourless"/>` },

  /// Dark places take the colour's edge, light ones its top.
  tint: {
    defaults: [null],
    draw(under, colour) {
      const plain = colour.edge === colour.top;
      const dark = hex(colour.edge).map((v) => v * (plain ? 0.3 : 0.8)), light = hex(colour.top).map((v) => Math.min(1, v * 1.15));
      const row = (d, i) => `${[0.35, 0.5, 0.15].map((share) => short((light[i] - d) * share)).join(' ')} 0 ${short(d)}`;
      return `<feColorMatrix in="${under}" type="matrix" values="${dark.map(row).join(' ')} 0 0 0 1 0" result="tint"/>`;
    },
  },

  outline: {
    defaults: [{ bottom: '#fff' }, 3],
    draw: (under, colour, width) =>
      `<feMorphology in="${under}" operator="dilate" radius="${short(width * 0.6)}"/><feGaussianBlur stdDeviation="${short(width * 0.4)}"/>` +
      `<feComponentTransfer result="wide"><feFuncA type="linear" slope="${3 * width}" intercept="${short(-0.75 * width)}"/></feComponentTransfer>` +
      behind('outline', colour, 'wide', under),
  },

  glow: {
    defaults: [{ bottom: '#fff' }, 6],
    draw: (under, colour, size) =>
      `<feGaussianBlur in="${under}" stdDeviation="${size}"/><feComponentTransfer result="soft"><feFuncA type="linear" slope="1.6"/></feComponentTransfer>` +
      behind('glow', colour, 'soft', under),
  },

  shadow: {
    defaults: [3, 0.35],
    draw: (under, depth, strength) =>
      `<feGaussianBlur in="${under}" stdDeviation="${depth}"/><feOffset dy="${depth}"/>` +
      `<feComponentTransfer result="below"><feFuncA type="linear" slope="${strength}"/></feComponentTransfer>` +
      behind('shadow', { bottom: '#04182b' }, 'below', under),
  },
};
const behind = (name, colour, shape, under) =>
  `<feFlood flood-color="${colour.bottom}"/><feComposite in2="${shape}" operator="in" result="${name}-"/>` +
  `<feMerge result="${name}"><feMergeNode in="${name}-"/><feMergeNode in="${under}"/></feMerge>`;

const places = { at: 2, turn: 1, scale: 2, opacity: 1 };
const looks = [...Object.keys(places), ...Object.keys(effects)];

/// Moves, turns and dresses a finished drawing. look: lists of values by name; w, h: the picture's size.
/// The light falls from above however the drawing is turned.
function dress(svg, look, { w, h }, where) {
  for (const [name, values] of Object.entries(look)) {
    const most = places[name] || effects[name].defaults.length;
    if (values.length > most) throw where(`${name} takes ${most || 'no'} value${most === 1 ? '' : 's'}`);
    const isColour = (v) => v && v.bottom;
    const wrong = values.find((v, i) => (name in places || typeof effects[name].defaults[i] === 'number' ? typeof v !== 'number' : !isColour(v)));
    if (wrong !== undefined) throw where(`${name}: '${wrong}' is not a ${name in places || isColour(wrong) ? 'number' : 'colour'}`);
  }
  if (look.at && look.at.length < 2) throw where('at=x,y: from the middle of the picture, y down');

  const moves = [look.at && `translate(${look.at})`, look.turn && `rotate(${look.turn})`, look.scale && `scale(${look.scale})`].filter(Boolean);
  if (moves.length) svg = `<g transform="${moves.join(' ')}">${svg}</g>`;

  let under = 'SourceGraphic', steps = '';
  for (const [name, { defaults, draw }] of Object.entries(effects)) {
    if (!look[name]) continue;
    const values = defaults.map((v, i) => look[name][i] ?? v);
    if (values.includes(null)) throw where(`${name} needs a value`);
    steps += draw(under, ...values);
    under = name;
  }
  if (steps) {
    const area = `x="${-1.5 * w}" y="${-1.5 * h}" width="${3 * w}" height="${3 * h}"`;
    svg = `<filter id="look" filterUnits="userSpaceOnUse" ${area} color-interpolation-filters="sRGB">${steps}</filter><g filter="url(#look)">${svg}</g>`;
  }
  return look.opacity ? `<g opacity="${look.opacity}">${svg}</g>` : svg;
}

module.exports = { dress, looks };
