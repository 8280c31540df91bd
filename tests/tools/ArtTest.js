// The tables of pictures: what they mean, and what a mistake in them says.
const assert = require('assert');
const test = require('node:test');
const { readTables } = require('../../tools/lib/art/tables');
const { Artist } = require('../../tools/lib/art/draw');
const { cutOff } = require('../../tools/lib/art/edges');
const { drawing, rasterise } = require('../../tools/lib/art/paint');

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

test('a row of parts is a picture of each, but for those with a line of their own', () => {
  const toys = 'part toy_car\n  ball r=1\npart toy_bus\n  ball r=2\ntoys/[toy_*].png 9x9 toy_[toy_*]\ntoys/bus.png 9x9 ball r=3';
  const { pictures } = readTables([{ file: 'toys.txt', text: parts + toys }]);
  assert.deepStrictEqual(pictures.map((p) => [p.name, p.drawing[0].part]), [['toys/car.png', 'toy_car'], ['toys/bus.png', 'ball']]);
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

test('a drawing that ends at its own edge is named, unless its line allows it', async () => {
  const tables = readTables([{ file: 'toys.txt', text: `${parts}whole.png 40x40 ball r=18\nwide.png 40x40 ball r=23\nhidden.png 40x40 cut ball r=23\n` }]);
  const artist = new Artist(tables);
  const sides = await Promise.all(tables.pictures.map(async (p) => cutOff(p, await rasterise(drawing(p, 1, artist).svg), 1)));
  assert.deepStrictEqual(sides, [undefined, 'left', undefined]);
});

test('a picture that no phone should hold is refused', () => {
  const tables = readTables([{ file: 'toys.txt', text: `${parts}a.png 1024x20 ball r=4\nb.png 1025x20 ball r=4` }]);
  const [fits, large] = tables.pictures, artist = new Artist(tables);
  assert.strictEqual(drawing(fits, 2, artist).width, 2048);
  assert.throws(() => drawing(large, 2, artist), { message: /toys.txt:6: 1025x20 is too large/ });
});
