// Words as outlines, so that drawing them needs no font on the machine.
const fs = require('fs');
const { parse } = require('opentype.js');

const file = require.resolve('@fontsource/lilita-one/files/lilita-one-latin-400-normal.woff');
let font;

/// The outline of some words around (0, 0), capitals centred between top and bottom: { path, width }.
function outline(text, size, gap = 0) {
  if (!font) {
    const bytes = fs.readFileSync(file);
    font = parse(bytes.buffer.slice(bytes.byteOffset, bytes.byteOffset + bytes.length));
  }
  const missing = [...text].find((c) => c !== ' ' && !font.charToGlyphIndex(c));
  if (missing) throw new Error(`the font has no '${missing}'`);
  const options = { letterSpacing: gap / size };
  const width = font.getAdvanceWidth(text, size, options) - gap;
  const height = (font.tables.os2.sCapHeight / font.unitsPerEm) * size;
  return { path: font.getPath(text, -width / 2, height / 2, size, options).toPathData(2), width, height };
}

module.exports = { outline };
