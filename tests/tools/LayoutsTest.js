// Layouts as people write them: what a mistake says, and what the game gets.
const assert = require('assert');
const fs = require('fs');
const path = require('path');
const test = require('node:test');
const { readLayouts } = require('../../tools/make/layouts');

const names = new Map([['coin_popup', 'level/coin.csb'], ['board', 'board'], ['slot', 'slot'], ['art', 'picture']]);
const art = { pictures: [{ name: 'coin.png', w: 60, h: 40 }], colours: { green: { top: '#00ff00', edge: '#008000' } } };
const shared = `
movement jump up by=50
  0%    at=0,0
  50%   at=0,by even
  100%  at=0,0 even
movement vanish
  0%    opacity=255
  100%  opacity=0 even
movement appear
  0%    opacity=0
  100%  opacity=255 even
piece frame w=100 h=80
  node board
    panel size=w+20,h
      here
piece price words="99"
  button 80x40
    text art "{words}" 20 colour=green.edge
`;
const read = (text) => readLayouts([{ file: 'resources/layouts/shared/all.layout', text: shared }, { file: 'a.layout', text }], names, art);
const draw = (text) => {
  const { layouts, mistakes } = read(text);
  assert.deepStrictEqual(mistakes, []);
  return layouts[0].packed;
};

test('a mistake names its line and what is wrong', () => {
  const mistakes = {
    'pice price': /a.layout:1: a line at the left begins with layout, piece/,
    'layout coin': /a.layout:1: a layout has a file's name/,
    'layout a.csb\n\tnode': /a.layout:2: indent with blanks/,
    'layout a.csb\n    node\n  node': /a.layout:3: .*mind the indentation/,
    'layout a.csb\n  pricee': /a.layout:2: there is no piece 'pricee'; there is price/,
    'layout a.csb\n  node bord': /a.layout:2: there is no name 'bord'; there is board/,
    'layout a.csb\n  node board1': null,
    'layout a.csb\n  price 5 6': /a.layout:2: 'price' takes words; what is 6\?/,
    'layout a.csb\n  price fit=5x5': /a.layout:2: in 'price': .*a button has no fit/,
    'layout a.csb\n  frame at=0,5': null,
    'layout a.csb\n  frame w=5+': /a.layout:2: 5\+: /,
    'layout a.csb\n  node at=5': /a.layout:2: 5: two numbers are needed/,
    'layout a.csb\n  picture con.png': /a.layout:2: there is no picture 'con.png'; there is coin.png/,
    'layout a.csb\n  text "a" 20 colour=gren': /a.layout:2: there is no colour 'gren'/,
    'layout a.csb\n  text "a': /a.layout:2: a quote is not closed/,
    'layout a.csb\n  button board': /a.layout:2: a button needs a size/,
    'layout a.csb\n  text "a"\n    node': /a.layout:2: .*it needs a size/,
    'layout a.csb\n  node slot[1..3]\n    picture [coin.png coin.png]\n      node': null,
    'layout a.csb\n  node slot[1..3] at=0,[1 2]': /a.layout:2: a list of 2 does not go into one of 3/,
    'layout a.csb\n  layout b.csb': /a.layout:2: there is no layout 'b.csb'; there is a.csb/,
    'layout a.csb\nlayout a.csb': /a.layout:2: a.csb is already drawn/,
    'layout a.csb\n  0-20 vanish': /a.layout:2: the game places a layout itself/,
    'layout a.csb\n  node\n    0-20 vansh': /a.layout:3: there is no movement 'vansh'; there is vanish/,
    'layout a.csb\n  node\n    20 vanish': /a.layout:3: 'vanish' needs a range of frames/,
    'layout a.csb\n  node\n    20-20 vanish': /a.layout:3: 20-20 ends before it begins/,
    'layout a.csb\n  node\n    0-20 vanish\n    10-30 vanish': /a.layout:4: another movement of its opacity goes on until frame 20/,
    'layout a.csb\n  node\n    5 opacity=3\n    10-30 vanish': /a.layout:3: another line moves its opacity/,
    'layout a.csb\n  node board\n  node board\n    5 hidden': /a.layout:3: another 'board' stands before it/,
    'piece loop\n  loop\nlayout a.csb\n  loop': /a.layout:4: .*it is made of itself/,
    'layout a.csb\n  clip closes 80-100\n  clip alive 65-305': /a.layout:1: it would close again and again/,
    'layout a.csb\n  clip closes 80-100\n  clip alive 100-160': null,
  };
  for (const [text, complaint] of Object.entries(mistakes)) {
    const [first = ''] = read(text).mistakes;
    if (complaint) assert.match(first, complaint, text);
    else assert.strictEqual(first, '', text);
  }
  assert.strictEqual(read('layout a.csb\n  node bord\n  pricee\n  node slto').mistakes.length, 3);
});

test('places are counted from the middle, and packed from the bottom left', () => {
  const { children: [board] } = draw(`
layout coin_popup 200x100
  frame w=60
    picture slot coin.png at=left+30,top
      node
    price art "5#coins" at=0,-10 hidden`);
  assert.deepStrictEqual(board.at, [100, 50]);
  const [{ size, children: [picture, price] }] = board.children;
  assert.deepStrictEqual([size, picture.at, picture.children[0].at], [[80, 80], [30, 80], [30, 20]]);
  assert.deepStrictEqual([price.name, price.at, price.hidden], ['picture', [40, 30], true]);
  assert.deepStrictEqual([price.children[0].words, price.children[0].colour], ['5\ncoins', [0, 128, 0]]);
});

test('a row makes copies, in rows of columns', () => {
  const { children } = draw('layout a.csb\n  node slot[1..4] scale=[1 2] across=10 down=20 columns=2 z={i*n}');
  assert.deepStrictEqual(children.map((c) => [c.name, c.at, c.scale[0], c.z]),
    [['slot1', [-5, 0], 1, 0], ['slot2', [5, 0], 2, 2], ['slot3', [-5, -20], 1, 6], ['slot4', [5, -20], 2, 12]]);
});

test('movements are seen from where a node rests, and between them it does', () => {
  const { tracks } = draw(`
layout a.csb 100x100
  node
    frame
      picture coin.png at=0,5 opacity=100
        10-30 jump up by=8 times=2
        10-20 vanish
        40-50 vanish
  node board
    5 hidden
    9 shown scale=2 backOut
  node slot hidden
    10-20 shown scale=3`);
  assert.deepStrictEqual(tracks, [
    { node: '~1/board/~2/~3', at: [[0, 60, 45], [10, 60, 45, 'jump'], [15, 60, 53], [20, 60, 45], [25, 60, 53], [30, 60, 45]],
      opacity: [[0, 100], [10, 100, 'jump'], [20, 0], [21, 100, 'jump'], [40, 100, 'jump'], [50, 0], [51, 100, 'jump']] },
    { node: 'board', scale: [[0, 1, 1], [9, 2, 2, 'backOut']], visible: [[0, 1], [5, 0, 'jump'], [9, 1, 'jump']] },
    { node: 'slot', scale: [[0, 1, 1], [10, 3, 3, 'jump'], [21, 1, 1, 'jump']], visible: [[0, 0], [10, 1, 'jump'], [21, 0, 'jump']] },
  ]);
});

test('what comes later in a clip is not there before, and what has vanished in it does not come back', () => {
  const { tracks } = draw(`
layout a.csb
  clip opens 0-60
  clip closes 80-100
  clip returns 110-160
  node board
    40-60 appear
    80-96 vanish
    140-160 appear`);
  assert.deepStrictEqual(tracks[0].opacity, [[0, 0], [40, 0, 'jump'], [60, 255], [80, 255, 'jump'], [96, 0], [101, 255, 'jump'],
    [110, 0, 'jump'], [140, 0, 'jump'], [160, 255]]);
});

test('a movement that no clip shows from beginning to end is told', () => {
  const clips = '  clip opens 0-20\n  clip waits 21-40\n  clip closes 80-100\n';
  const lines = { '5-20 vanish': [], '10-30 vanish': [], '30-50 vanish': ['30-50'], '50-70 vanish': ['50-70'], '10-90 vanish': ['10-90'], '40-80 hidden': [], '50-70 hidden': ['50-70'], '60 hidden': [60] };
  for (const [line, told] of Object.entries(lines)) {
    const { layouts } = read(`layout a.csb\n${clips}  picture coin.png\n    ${line}`);
    assert.deepStrictEqual(layouts[0].unseen.map(({ frames }) => frames), told, line);
  }
});

test('the examples of the README are true', () => {
  const readme = fs.readFileSync(path.join(__dirname, '../../resources/layouts/README.md'), 'utf8');
  const blocks = readme.match(/(?:^ {4}.*\n|^\n(?= {4}))+/gm).map((b) => b.replace(/^ {4}/gm, '').trim());
  const wrap = (lines, indent) => lines.replace(/^/gm, ' '.repeat(indent));
  const files = blocks.map((text, i) => {
    const whole = /^(layout|piece)/.test(text) ? text : `layout ${i}.csb\n${/^[\d{]/.test(text) ? `  node reward[1..2]\n${wrap(text, 4)}` : wrap(text, 2)}`;
    return { file: `README${i}.layout`, text: `free reward\n${whole}` };
  });
  const folder = path.join(__dirname, '../../resources/layouts/shared');
  const pieces = fs.readdirSync(folder).map((f) => ({ file: `resources/layouts/shared/${f}`, text: fs.readFileSync(path.join(folder, f), 'utf8') }));
  assert.deepStrictEqual(readLayouts([...pieces, ...files]).mistakes, []);
  assert(blocks.length > 4);
});

test('rows may differ in length and get smaller; clips of several pieces are as long as all need', () => {
  const drawn = draw(`layout a.csb
  node slot[1..6] columns=3,2,1 across=100 down=0,-40 shrinks=0.5
  runs
  runs from=10
piece runs from=0
  node
    clip on {from}-{from+20}`);
  assert.deepStrictEqual(drawn.children.slice(0, 6).map((node) => node.at), [[-100, 0], [0, 0], [100, 0], [-25, 40], [25, 40], [0, 60]]);
  assert.deepStrictEqual(drawn.children[5].scale, [0.25, 0.25]);
  assert.deepStrictEqual(drawn.clips, { on: [0, 30] });
});
