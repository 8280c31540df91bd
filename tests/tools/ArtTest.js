// The tables of pictures: what a mistake in them says, and that no picture touches its neighbour on a sheet.
const assert = require('assert');
const test = require('node:test');
const { readTables } = require('../../tools/lib/art/tables');
const { Artist } = require('../../tools/lib/art/draw');
const { arrange } = require('../../tools/lib/art/sheets');

const parts = `colour green #8fe35a #3fa52b
part ball colour=green r
  <circle r="{r}" fill="{colour}"/>
sheet toys
`;
const draw = (text) => {
  const tables = readTables([{ file: 'toys.txt', text: parts + text }]);
  return tables.pictures.map((p) => new Artist(tables).page(100, 100, 1, () => new Artist(tables).picture(p)));
};

test('a mistake names its line and what is wrong', () => {
  const mistakes = {
    'a.png ball 10': /toys.txt:5: a picture begins with its name and size/,
    'a.png 20x20': /toys.txt:5: a picture needs a drawing/,
    'a.png 20x20 bal 10': /toys.txt:5: there is no part 'bal'/,
    'a.png 20x20 ball': /toys.txt:5: 'ball' needs its r/,
    'a.png 20x20 ball green 4 5': /toys.txt:5: 'ball' takes colour, r; what is 5\?/,
    'a.png 20x20 ball gren 4': /toys.txt:5: there is no colour 'gren'/,
    'a.png 20x20 ball r=4 size=5': /toys.txt:5: 'ball' has no size; it has colour, r, at/,
    'a.png 20x20 ball r=4 at=5': /toys.txt:5: at=x,y/,
    'a.png 20x20\n  ball r={w/2': /toys.txt:6: a brace is not closed/,
    'a.png 20x20\n  <g>\n  <circle r="3">\n  </g>': /toys.txt:8: <\/g> ends what is not open/,
    'a.png 20x20\n  <g>\n  ball r=4': /toys.txt:6: <g> is not closed/,
    'a.png 20x20 ball r={tall}': /toys.txt:5: {tall}: tall is not defined/,
    'a.png 20x20 noto pandda': /toys.txt:5: Noto has no picture 'pandda'/,
    'a_[1..3].png 20x20 ball r=[4 5]': /toys.txt:5: a list of 2 does not go into one of 3/,
    'a.png 20x20 ball r=4\na.png 20x20 ball r=5': /toys.txt:6: the picture 'a.png' already stands in toys.txt:5/,
  };
  for (const [text, complaint] of Object.entries(mistakes)) assert.throws(() => draw(text), { message: complaint }, text);
});

test('a row of names is a row of pictures', () => {
  const drawn = draw('ball_[1..4].png 20x20 ball r=[4 5]');
  assert.deepStrictEqual(drawn.map((svg) => svg.match(/circle r="(\d+)"/)[1]), ['4', '5', '4', '5']);
});

test("a drawing takes its own table's part before another's, and one of two others only when the table says whose", () => {
  const dot = (r) => `part dot\n  <circle r="${r}"/>\n`;
  const drawn = (text, shared = '') => {
    const sources = { 'parts/shared.txt': `part twice name\n  {name}\n${shared}`, 'farm.txt': dot(1), 'town.txt': dot(2), 'own.txt': `${text}\nsheet s\na.png 9x9 twice dot` };
    const tables = readTables(Object.entries(sources).map(([file, t]) => ({ file, text: t })));
    return +new Artist(tables).picture(tables.pictures[0]).match(/circle r="(\d)"/)[1];
  };
  assert.strictEqual(drawn(dot(3)), 3);
  assert.strictEqual(drawn('with town'), 2);
  assert.strictEqual(drawn('', dot(4)), 4);
  assert.throws(() => drawn(''), { message: /shared.txt:2: farm.txt and town.txt have a part 'dot': name one above the drawing, 'with farm'/ });
  assert.throws(() => drawn('with twon'), { message: /own.txt:1: there is no table 'twon'/ });
});

test('pictures stand apart, all of them, on sheets that a phone can hold', () => {
  const pictures = Array.from({ length: 300 }, (_, i) => ({ name: i, w: 10 + ((i * 37) % 190), h: 10 + ((i * 53) % 140) }));
  const sheets = arrange(pictures, 2);
  const seen = new Set();
  for (const { width, height, shelves } of sheets) {
    assert(width <= 2048 && height <= 2048);
    const places = shelves.flatMap((s) => s.places);
    places.forEach((a, i) => {
      seen.add(a.picture.name);
      assert(a.x + a.w <= width && a.y + a.h <= height);
      for (const b of places.slice(i + 1)) assert(a.x + a.w + 4 <= b.x || b.x + b.w + 4 <= a.x || a.y + a.h + 4 <= b.y || b.y + b.h + 4 <= a.y);
    });
  }
  assert.strictEqual(seen.size, pictures.length);
});
