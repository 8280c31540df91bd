// Words as outlines, so that drawing them needs no font on the machine.
const fs = require('fs');
const { parse } = require('opentype.js');

const file = require.resolve('@fontsource/lilita-one/files/lilita-one-latin-400-normal.woff');
let font;

/// The outline of some words around (0, 0), capitals centred between top and bottom: { path, width }.
/// gap: added between letters; arch: how much higher the middle stands than the ends.
function outline(text, size, gap = 0, arch = 0) {
  if (!font) {
    const bytes = fs.readFileSync(file);
    font = parse(bytes.buffer.slice(bytes.byteOffset, bytes.byteOffset + bytes.length));
  }
  const missing = [...text].find((c) => c !== ' ' && !font.charToGlyphIndex(c));
  if (missing) throw new Error(`the font has no '${missing}'`);
  const options = { letterSpacing: gap / size };
  const width = font.getAdvanceWidth(text, size, options) - gap;
  const height = (font.tables.os2.sCapHeight / font.unitsPerEm) * size;
  const path = font.getPath(text, -width / 2, height / 2, size, options);
  for (const c of arch ? path.commands : []) {
    for (const n of ['', '1', '2']) if (`x${n}` in c) c[`y${n}`] += arch * ((2 * c[`x${n}`] / width) ** 2 - 0.5);
  }
  return { path: path.toPathData(2), width };
}

module.exports = { outline };
