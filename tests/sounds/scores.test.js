// What the scores in resources/sounds mean: which notes sound when, and which mistakes are found.
const test = require('node:test');
const assert = require('node:assert');
const { readScores } = require('../../tools/lib/sound/score');
const { perform } = require('../../tools/lib/sound/perform');

const voices = `
voice harp: instrument 46 for=1
voice tap:  noise 900 for=.1
voice both
  harp up=12 loud=.5
  tap x at=.25
`;

/// The notes of the last sound, as 'key@seconds+length', in order.
function played(score) {
  const all = readScores([['voices.txt', voices], ['score.txt', score]]), { events } = perform(all.voices, all.sounds.at(-1));
  return events.map((e) => `${Math.round(e.from)}@${+e.at.toFixed(3)}+${+e.for.toFixed(3)}`).join(' ');
}

const meanings = [
  ['a length of its own wins over the voice and over the step', 'sound a: harp C4 E4 every=.5 for=.2', '60@0+0.2 64@0.5+0.2'],
  ['rests take time, ties give it to the note before', 'sound a: instrument 0 C4 - . E4', '60@0+2 64@3+1'],
  ['chords and rows', 'sound a: harp C4+G4 C4*2 every=.1', '60@0+1 67@0+1 60@0.1+1 60@0.2+1'],
  ['a voice of several adds what it says', 'sound a: both C4 at=1', '72@1+1 81@1.25+0.1'],
  ['steps slow down evenly', 'sound a: harp C4 C4 C4 every=.1>.4', '60@0+1 60@0.1+1 60@0.3+1'],
  ['steps follow the chords, short lines start again, beats follow the tempo',
    'music a tempo=120 bar=2\n  part x\n    harp 1 3\n  part y\n    chords C Am\n  play x+y', '48@0+1 52@0.5+1 57@1+1 60@1.5+1'],
  ['a later part has its own chords', 'music a bar=1\n  part x\n    chords C\n    harp 5\n  part y\n    chords G\n    harp 5\n  play x y x', '55@0+1 62@1+1 55@2+1'],
  ['a line goes on below', 'sound a\n  harp every=.5\n  | C4 E4\n  | G4', '60@0+1 64@0.5+1 67@1+1'],
];
for (const [name, score, notes] of meanings) test(name, () => assert.equal(played(score), notes));

test('the takes of a sound keep their layers together, and differ in colour', () => {
  const all = readScores([['voices.txt', voices], ['score.txt', 'sound a takes=3: both C4 every=2']]);
  const takes = [1, 2, 3].map((take) => perform(all.voices, all.sounds.at(-1), take).events);
  const spread = (of) => Math.max(...takes.map(of)) - Math.min(...takes.map(of));
  assert.ok(spread(([harp, tap]) => tap.at - harp.at) < .015);
  assert.ok(spread(([harp, tap]) => 20 * Math.log10(tap.loud / harp.loud)) > 1);
});

const mistakes = [
  ['sound a: harp H4', /^score.txt:1: 'H4' is neither/],
  ['sound a\n  harp C4 evry=2', /^score.txt:2: there is no 'evry='/],
  ['sound a: harp C4 loud=0', /^score.txt:1: 'loud=' needs/],
  ['sound a: harpp C4', /^score.txt:1: there is no voice 'harpp'/],
  ['sound a: harp', /^score.txt:1: this voice needs a note/],
  ['sound a: tap C4', /^score.txt:1: 'tap' has a pitch of its own/],
  ['sound a: tap\nsound b a: tap', /^score.txt:2: the sound 'a' stands in score.txt:1/],
  ['voice w: w\nsound a: w C4', /^score.txt:1: the voice 'w' asks for itself/],
  ['music a bar=4\n  part x\n    chords C C\n    harp 1 3 5', /^score.txt:4: this line lasts 3 beats/],
  ['music a bar=2\n  part x\n    harp C4 | C4 C4 C4', /^score.txt:3: the \| after step 1 doesn't end a bar/],
  ['music a bar=2\n  part x\n    harp 1 3', /^score.txt:3: 1 is a step of a chord/],
  ['  harp C4', /^score.txt:1: an indented line belongs/],
];
for (const [score, message] of mistakes) test(`a mistake: ${JSON.stringify(score)}`, () => assert.throws(() => played(score), { message }));
