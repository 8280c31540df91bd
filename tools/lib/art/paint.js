// Draws pictures into files.
const fs = require('fs');
const { program } = require('../job');

// What stands on the card's pages of this size is drawn together. A larger picture costs a draw call.
const page = 1024, largest = 2048;

/// A picture as SVG, and its size in pixels.
function drawing(picture, scale, artist) {
  const width = Math.round(picture.w * scale), height = Math.round(picture.h * scale);
  if (Math.max(width, height) > largest) {
    throw picture.where(`${picture.w}x${picture.h} is too large: no phone need hold more than ${largest} pixels, and there are ${scale} a point`);
  }
  return { svg: artist.page(width, height, scale, () => artist.picture(picture)), width, height };
}

const rasterise = (svg) => program('rsvg-convert', ['--unlimited'], { input: svg, encoding: 'buffer' });

/// WebP keeps small pictures as they are, but for what no eye tells apart. Landscapes are painted more freely.
/// Gives the picture as it was drawn, a PNG.
async function paint(svg, width, height, file) {
  const kept = Math.max(width, height) > page ? ['-q', '92', '-sharp_yuv', '-m', '6'] : ['-near_lossless', '60', '-m', '5'];
  const drawn = await rasterise(svg);
  await program('cwebp', ['-quiet', ...kept, '-o', file, '--', '-'], { input: drawn });
  return drawn;
}

module.exports = { drawing, paint, rasterise };
