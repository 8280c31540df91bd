// Finds pictures that are cut off at their own edge: players see a straight line where a round thing should end.
const zlib = require('zlib');

/// The opacity of each pixel of a PNG file with eight bits a channel; null where all of them are opaque.
function readAlpha(file) {
  let width, height, colours;
  const data = [];
  for (let at = 8; at < file.length; at += 12 + file.readUInt32BE(at)) {
    const kind = file.toString('latin1', at + 4, at + 8), body = file.subarray(at + 8, at + 8 + file.readUInt32BE(at));
    if (kind === 'IHDR') [width, height, colours] = [body.readUInt32BE(0), body.readUInt32BE(4), body[9]];
    if (kind === 'IDAT') data.push(body);
  }
  if (colours !== 6) return null;
  const packed = zlib.inflateSync(Buffer.concat(data)), alpha = new Uint8Array(width * height);
  // Each value is noted as the difference to its neighbours; those of one channel depend on no other.
  for (let y = 0, from = 0; y < height; y++) {
    const filter = packed[from++];
    for (let x = 0; x < width; x++, from += 4) {
      const i = y * width + x, left = x ? alpha[i - 1] : 0, above = y ? alpha[i - width] : 0, corner = x && y ? alpha[i - width - 1] : 0;
      const [a, b, c] = [left, above, corner].map((v) => Math.abs(left + above - corner - v));
      const nearest = a <= b && a <= c ? left : b <= c ? above : corner;
      alpha[i] = packed[from + 3] + [0, left, above, (left + above) >> 1, nearest][filter];
    }
  }
  return { width, alpha };
}

/// The side on which a picture, drawn as this PNG, is opaque along its border for longer than a few points. Those that
/// are stretched, fill the whole screen, or say `cut`, may be.
function cutOff(picture, file, scale) {
  const few = 5 * scale, opaque = 100;
  if (picture.stretch || picture.cut || picture.name.endsWith('.jpg')) return undefined;
  const pixels = readAlpha(file);
  if (!pixels) return undefined; // a ground, that fills it all
  const { width: w, alpha } = pixels, h = alpha.length / w;
  const longest = (count, place) => {
    let run = 0, most = 0;
    for (let i = 0; i < count; i++) most = Math.max(most, (run = alpha[place(i)] > opaque ? run + 1 : 0));
    return most;
  };
  const sides = {
    left: longest(h, (i) => i * w), right: longest(h, (i) => i * w + w - 1),
    top: longest(w, (i) => i), bottom: longest(w, (i) => (h - 1) * w + i),
  };
  return Object.keys(sides).find((side) => sides[side] > few);
}

module.exports = { cutOff };
