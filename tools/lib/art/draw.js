// Turns pictures of the tables into SVG.
const path = require('path');
const flags = require('@iconify-json/circle-flags/icons.json');
const noto = require('@iconify-json/noto/icons.json');
const { outline } = require('./letters');
const { dress, looks } = require('./look');
const { calculate, functions } = require('../words');

const round = (n) => (typeof n === 'number' ? +n.toFixed(3) : n);

/// What a drawing can calculate with, beside its own parameters: the functions of Math, and these.
const helpers = {
  ...functions,
  /// "x y" of a point at a distance from the middle; degrees run clockwise from the top.
  point: (degrees, distance) => [Math.sin, (a) => -Math.cos(a)].map((f) => round(distance * f((degrees * Math.PI) / 180))).join(' '),
  /// Twelve pieces in a row: each(12, (i) => ...).
  each: (count, piece) => Array.from({ length: count }, (_, i) => piece(i)).join(''),
  /// A number from 0 to 1 that looks like chance, the same every time.
  chance: (i) => Math.abs((Math.sin(i * 12.9898 + 4.1) * 43758.5453) % 1),
  /// A curve through points, "x,y x,y ...": as the outline of a shape (closed: 1), or as points at equal steps.
  smooth: (line, closed) => `M${curve(line, closed).map((p) => p.map(round).join(' ')).join('L')}${closed ? 'Z' : ''}`,
  along(line, step) {
    let left = 0;
    return curve(line).filter(([x, y], i, all) => {
      if (i) left -= Math.hypot(x - all[i - 1][0], y - all[i - 1][1]);
      return left <= 0 && (left += step);
    });
  },
  /// The outline of a star.
  star: (tips, outer, inner) => `M${Array.from({ length: tips * 2 }, (_, i) => helpers.point((i * 180) / tips, i % 2 ? inner : outer)).join('L')}Z`,
};

/// The points of a curve that passes the given ones.
function curve(line, closed) {
  const points = line.trim().split(/\s+/).map((p) => p.split(',').map(Number)), n = points.length;
  const point = (i) => points[closed ? (i + n) % n : Math.max(0, Math.min(n - 1, i))], all = [];
  for (let i = 0; i < n - !closed; i++) {
    const [a, b, c, d] = [-1, 0, 1, 2].map((k) => point(i + k)), steps = Math.ceil(Math.hypot(c[0] - b[0], c[1] - b[1]) / 12);
    for (let k = 0; k < steps; k++) {
      const t = k / steps;
      all.push([0, 1].map((x) => 0.5 * (2 * b[x] + (c[x] - a[x]) * t + (2 * a[x] - 5 * b[x] + 4 * c[x] - d[x]) * t * t + (3 * b[x] - a[x] - 3 * c[x] + d[x]) * t * t * t)));
    }
  }
  return closed ? all : [...all, points[n - 1]];
}

/// Ids of one drawing must not meet those of another on the same sheet.
let uses = 0;
function ownIds(svg) {
  const own = [...svg.matchAll(/\sid="([^"]+)"/g)].map((m) => m[1]).filter((id) => !/^u\d+-/.test(id));
  if (!own.length) return svg;
  const mark = `u${uses++}-`, known = new Set(own);
  return svg.replace(/(\sid="|url\(#|href="#)([^")]+)/g, (all, before, id) => (known.has(id) ? `${before}${mark}${id}` : all));
}

class Artist {
  constructor({ colours, parts, preferred }) {
    this.parts = parts;
    this.preferred = preferred;
    this.colours = Object.fromEntries(Object.entries(colours).map(([name, c]) => [name, { ...c, toString: () => `url(#${name})` }]));
    this.names = { ...helpers, ...this.colours };
  }

  /// A page of SVG, width x height pixels, with what draw() returns and the colours that it uses.
  page(width, height, scale, draw) {
    uses = 0; // the same drawings then always come out the same, letter by letter
    const body = draw();
    const colours = Object.values(this.colours).filter((c) => body.includes(`url(#${c.name})`)).map((c) =>
      `<linearGradient id="${c.name}" x1="0" y1="0" x2="0" y2="1"><stop stop-color="${c.top}"/><stop offset="1" stop-color="${c.bottom}"/></linearGradient>`);
    const head = `xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" width="${width}" height="${height}"`;
    return `<svg ${head} viewBox="0 0 ${width / scale} ${height / scale}"><defs>${colours.join('')}</defs>${body}</svg>`;
  }

  /// Several tables may have a part of the same name. A drawing takes that of its own table, of one that this table names
  /// with `with`, the one that was handed in by the picture's table, or the shared one.
  part(name, file, where) {
    const known = this.parts[name] || [];
    const from = (files) => files.map((f) => known.find((p) => p.file === f)).find(Boolean);
    const seen = (f) => [f, ...(this.preferred[f] || [])];
    const shared = known.filter((p) => path.basename(path.dirname(p.file)) === 'parts');
    const found = from([...seen(file), ...seen(this.table)]) || (shared.length === 1 && shared[0]) || (known.length === 1 && known[0]);
    if (known.length && !found) throw where(`${known.map((p) => p.file).join(' and ')} have a part '${name}': name one above the drawing, 'with ${path.basename(known[0].file, '.txt')}'`);
    return found;
  }

  /// A picture as an <svg> with its left top corner at (x, y).
  picture(p, x = 0, y = 0) {
    this.table = p.file;
    const inside = ownIds(this.drawing(p.drawing, { w: p.w, h: p.h }));
    return `<svg x="${x}" y="${y}" width="${p.w}" height="${p.h}" viewBox="${-p.w / 2} ${-p.h / 2} ${p.w} ${p.h}">${inside}</svg>`;
  }

  drawing(lines, scope) {
    const open = [];
    const drawn = lines.map((l) => {
      if (!l.svg) return this.layer(l, scope);
      const svg = this.fill(l.svg, scope, l.where);
      for (const [, end, name, rest] of svg.matchAll(/<(\/?)([\w-]+)((?:"[^"]*"|[^">])*)>/g)) {
        if (!end && !rest.endsWith('/')) open.push({ name, where: l.where });
        else if (end && (open.pop() || {}).name !== name) throw l.where(`</${name}> ends what is not open`);
      }
      return svg;
    });
    if (open.length) throw open[0].where(`<${open[0].name}> is not closed`);
    return drawn.join('');
  }

  /// Replaces {sums} in a text by what they come to.
  fill(text, scope, where) {
    let out = '', depth = 0, start = 0;
    for (let i = 0; i < text.length; i++) {
      if (text[i] === '{' && depth++ === 0) out += text.slice(start, (start = i + 1) - 1);
      if (text[i] === '}' && --depth === 0) {
        out += round(this.sum(text.slice(start, i), scope, where));
        start = i + 1;
      }
    }
    if (depth) throw where(`a brace is not closed: ${text}`);
    return out + text.slice(start);
  }

  sum(text, scope, where) {
    return calculate(text, this.names, scope, where, `{${text}}`);
  }

  /// What a parameter stands for: a number, a colour, a text.
  value(text, scope, where) {
    if (/^".*"$/.test(text)) return text.slice(1, -1);
    if (/^\{[^{}]*\}$/.test(text)) return this.sum(text.slice(1, -1), scope, where);
    const v = this.fill(text, scope, where);
    if (v !== '' && !Number.isNaN(+v)) return +v;
    if (/^#[0-9a-f]{3,8}$/i.test(v)) return { top: v, bottom: v, edge: v, toString: () => v };
    return this.colours[v] || v;
  }

  layer({ part: called, values, named, where, file }, scope) {
    const part = this.fill(called, scope, where);
    const all = builtIn[part] || this.part(part, file, where);
    if (!all) throw where(`there is no part '${part}'`);
    // A look without a value, `shadow`, is the usual one.
    const given = { ...named, ...Object.fromEntries(values.filter((v) => looks.includes(v)).map((v) => [v, ''])) };
    const plain = values.filter((v) => !looks.includes(v));
    const free = all.params.filter((p) => !(p.name in named));
    if (plain.length > free.length) throw where(`'${part}' takes ${all.params.map((p) => p.name).join(', ') || 'nothing'}; what is ${plain[free.length]}?`);
    plain.forEach((v, i) => (given[free[i].name] = v));

    const look = {}, inside = { w: scope.w, h: scope.h };
    for (const [name, text] of Object.entries(given)) {
      if (name === 'w' || name === 'h' || all.params.some((p) => p.name === name)) inside[name] = this.value(text, scope, where);
      else if (looks.includes(name)) look[name] = (text.match(/(\{[^}]*\}|[^,{])+/g) || []).map((v) => this.value(v, scope, where));
      else throw where(`'${part}' has no ${name}; it has ${[...all.params.map((p) => p.name), ...looks].join(', ')}`);
    }
    for (const p of all.params) {
      if (p.name in given) continue;
      if (p.value !== undefined) inside[p.name] = this.value(p.value, inside, where);
      else if (!(p.name in inside)) throw where(`'${part}' needs its ${p.name}`);
    }
    for (const name of ['colour', 'edge']) {
      if (typeof inside[name] === 'string' && !/^(none|url\(.*|#.*)$/.test(inside[name])) throw where(`there is no colour '${inside[name]}'`);
    }
    return ownIds(dress(all.draw ? all.draw(inside, where) : this.drawing(all.drawing, inside), look, scope, where));
  }
}

// ---- parts that no table can describe ------------------------------------

/// A picture of a set, by its name.
const from = (set, title) => ({
  params: [{ name: 'name' }, { name: 'size', value: '{min(w, h)}' }],
  draw({ name, size }, where) {
    const icon = set.icons[name] || set.icons[(set.aliases[name] || {}).parent];
    if (!icon) {
      const near = Object.keys(set.icons).filter((n) => n.includes(name) || name.split('-').some((bit) => n.split('-').includes(bit))).slice(0, 8);
      throw where(`${title} has no picture '${name}'${near.length ? `; there are ${near.join(', ')}` : ''}`);
    }
    // The view box stays: some pictures draw outside it and rely on being clipped.
    return `<svg x="${-size / 2}" y="${-size / 2}" width="${size}" height="${size}" viewBox="0 0 ${set.width} ${set.height}">${ownIds(icon.body)}</svg>`;
  },
});

const builtIn = {
  noto: from(noto, 'Noto'),
  flag: from(flags, 'Circle Flags'),
  word: {
    params: [{ name: 'text' }, { name: 'size', value: '30' }, { name: 'colour', value: '#fff' }, { name: 'edge', value: 'none' },
      { name: 'border', value: '{size * 0.16}' }, { name: 'gap', value: '0' }, { name: 'arch', value: '0' }, { name: 'fit', value: '10000' }],
    draw({ text, size, colour, edge, border, gap, arch, fit }, where) {
      let letters;
      try {
        letters = outline(String(text), size, gap, arch);
      } catch (e) {
        throw where(e.message);
      }
      const squeeze = Math.min(1, fit / letters.width);
      const stroke = edge === 'none' ? '' : ` stroke="${edge.edge || edge}" stroke-width="${border}" stroke-linejoin="round" paint-order="stroke"`;
      return `<path d="${letters.path}" fill="${colour}"${stroke}${squeeze < 1 ? ` transform="scale(${round(squeeze)})"` : ''}/>`;
    },
  },
};

module.exports = { Artist };
