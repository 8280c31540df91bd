// Places pictures on sheets and draws these.
const fs = require('fs');
const { program } = require('../job');

const largest = 2048, gap = 4; // pixels; places are multiples of the gap, so that smaller copies of a sheet stay clean
const up = (n) => Math.ceil(n / gap) * gap;

/// Shelves of pictures, the tall ones first: [{ top, height, places: [{ picture, x, y, w, h }] }], all in pixels.
function shelve(pictures, scale, width) {
  const shelves = [];
  let x = Infinity, top = 0;
  for (const picture of [...pictures].sort((a, b) => b.h - a.h || b.w - a.w)) {
    const w = Math.round(picture.w * scale), h = Math.round(picture.h * scale);
    if (x + w > width) {
      shelves.push({ top, height: h, places: [] });
      top += up(h) + gap;
      x = 0;
    }
    const shelf = shelves[shelves.length - 1];
    shelf.places.push({ picture, x, y: shelf.top, w, h });
    x += up(w) + gap;
  }
  return { width, height: top - gap, shelves };
}

/// As many sheets as the pictures need, each as small as it can be.
function arrange(pictures, scale) {
  const large = pictures.find((p) => Math.max(p.w, p.h) * scale > largest);
  if (large) throw large.where(`${large.w}x${large.h} is too large for a sheet of ${largest} pixels at scale ${scale}`);
  const widest = Math.ceil(Math.max(...pictures.map((p) => p.w * scale)));
  const fits = [widest, 512, 768, 1024, 1280, 1536, 1792, 2048].filter((w) => w >= widest)
    .map((w) => shelve(pictures, scale, w)).filter((s) => s.height <= largest).sort((a, b) => a.width * a.height - b.width * b.height);
  if (fits.length) return [fits[0]];
  const half = Math.ceil(pictures.length / 2); // neighbours in the table stay together
  return [...arrange(pictures.slice(0, half), scale), ...arrange(pictures.slice(half), scale)];
}

const rasterise = (svg) => program('rsvg-convert', ['--unlimited'], { input: svg, encoding: 'buffer' });

/// The drawing of each shelf. A soft shadow costs as much as the whole canvas it is drawn on, so the canvases are small.
const drawShelves = (sheet, scale, artist) => sheet.shelves.map(({ top, height, places }) =>
  artist.page(sheet.width, height, scale, () => places.map((p) => artist.picture(p.picture, p.x / scale, (p.y - top) / scale)).join('\n')));

async function paint(sheet, drawings, artist, file) {
  const painted = await Promise.all(drawings.map(rasterise));
  const rows = painted.map((png, i) => {
    const { top, height } = sheet.shelves[i];
    return `<image x="0" y="${top}" width="${sheet.width}" height="${height}" xlink:href="data:image/png;base64,${png.toString('base64')}"/>`;
  });
  fs.writeFileSync(file, await rasterise(artist.page(sheet.width, sheet.height, 1, () => rows.join(''))));
}

module.exports = { arrange, drawShelves, paint, rasterise };
