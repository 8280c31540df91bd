// Tables as pictures, so that a designer sees at a glance what the players will.
const fs = require('fs');
const { execFileSync } = require('child_process');
const { hidden } = require('./lying');

const screen = { width: 1280, height: 720 }, scale = 1.13; // as the game shows the table
const stock = { x: -64, y: -247 }, waste = { x: 74, y: -247 };

function card({ x, y, r = 0, face = '', wears = '' }) {
  const turned = `translate(${x},${-y}) rotate(${r})`;
  if (!face) return `<g transform="${turned}"><rect x="-45" y="-69" width="90" height="138" rx="9" fill="#fff" stroke="#0004"/><rect x="-40" y="-64" width="80" height="128" rx="6" fill="#2f7bd0"/><circle r="17" fill="#5b9be0"/></g>`;
  return `<g transform="${turned}"><rect x="-45" y="-69" width="90" height="138" rx="9" fill="#fff" stroke="#0005"/>` +
    `<text x="-37" y="-35" font-size="34" font-weight="bold" fill="#26324d">${face}</text><text y="22" font-size="30" text-anchor="middle" fill="#c33">${wears}</text></g>`;
}

const free = (c, cards) => !cards.some((o) => o.layer > c.layer && hidden(c, o) > 0.02);

/// One table as it is dealt, on a screen of its own.
function table({ title, cards }) {
  const lying = [...cards].sort((a, b) => a.layer - b.layer);
  return `<rect width="${screen.width}" height="${screen.height}" fill="#8fd3c2"/><rect y="400" width="${screen.width}" height="320" fill="#5fae7c"/>` +
    `<g transform="translate(640,360) scale(${scale})">${[0, 1, 2, 3].map((i) => card({ x: stock.x - 40 + 10 * i, y: stock.y })).join('')}${card({ ...waste, face: '7' })}` +
    `${lying.map((c) => card({ ...c, face: free(c, cards) ? c.face || '5' : '' })).join('')}</g>` +
    `<text x="20" y="700" font-size="44" fill="#fff">${title}</text>`;
}

/// Many of them side by side, in a PNG file.
function sheet(tables, file, columns = 4) {
  const width = 1800 / columns, height = (width * 720) / 1280, rows = Math.ceil(tables.length / columns);
  const all = tables.map((t, i) => `<svg x="${(i % columns) * width}" y="${Math.floor(i / columns) * height}" width="${width - 6}" height="${height - 6}" viewBox="0 0 1280 720">${table(t)}</svg>`);
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" font-family="sans-serif" width="${width * columns}" height="${height * rows}">${all.join('')}</svg>`;
  fs.writeFileSync(file, execFileSync('rsvg-convert', { input: svg, maxBuffer: 1 << 28 }));
}

module.exports = { sheet };
