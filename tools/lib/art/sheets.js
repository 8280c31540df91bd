// Places pictures on sheets and draws these.
const fs = require('fs');
const { program } = require('../job');

// What stands on pages of one size is drawn together. A larger picture has a sheet of its own, which costs a draw call.
const page = 1024, largest = 2048;
const gap = 4; // pixels; places are multiples of the gap, so that smaller copies of a sheet stay clean
const up = (n) => Math.ceil(n / gap) * gap;

/// Places all pictures: [{ width, height, shelves: [{ top, height, places: [{ picture, x, y, w, h }] }] }], all in pixels.
function arrange(pictures, scale) {
  const sheets = [], pages = [];
  // The tall ones first, each on the first shelf that has room.
  for (const picture of [...pictures].sort((a, b) => b.h - a.h || b.w - a.w)) {
    const w = Math.round(picture.w * scale), h = Math.round(picture.h * scale);
    if (Math.max(w, h) > largest) {
      throw picture.where(`${picture.w}x${picture.h} is too large for a sheet of ${largest} pixels at scale ${scale}`);
    }
    if (Math.max(w, h) > page) {
      sheets.push({ width: w, height: h, shelves: [{ top: 0, height: h, places: [{ picture, x: 0, y: 0, w, h }] }] });
      continue;
    }
    let shelf = pages.flatMap((p) => p.shelves).find((s) => s.end + w <= page);
    if (!shelf) {
      let on = pages.find((p) => p.end + h <= page);
      if (!on) pages.push((on = { width: page, height: page, end: 0, shelves: [] }));
      on.shelves.push((shelf = { top: on.end, height: h, end: 0, places: [] }));
      on.end += up(h) + gap;
    }
    shelf.places.push({ picture, x: shelf.end, y: shelf.top, w, h });
    shelf.end += up(w) + gap;
  }
  return [...pages, ...sheets];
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

module.exports = { page, arrange, drawShelves, paint, rasterise };
