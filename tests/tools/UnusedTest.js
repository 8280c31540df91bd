// What counts as used: a sound is played by code, not by what is said about it.
const assert = require('assert');
const { test } = require('node:test');
const { player } = require('../../tools/lib/unused');

test('a sound is played where code names it, or a constant that is used', () => {
  const plays = player([
    { file: 'Classes/Young/Sound.h', text: 'constexpr const char* click = "tick"; // "tock"\nconstexpr const char* idle = "idle";' },
    { file: 'Classes/Egg.cpp', text: `
constexpr const char *breaks = "crack", *hatches = "peep"; // hatches
void Egg::smash() {
    // play("splash");
    playSoundHelp(breaks), playSoundHelp(sounds::click), play("tone_%d"), audio::play("farm/rain.ogg");
    open({.sound = "gong"});
}` },
  ]);
  const heard = { tick: true, crack: true, tone_3: true, 'farm/rain': true, gong: true, tock: false, idle: false, peep: false, splash: false, tone_up: false };
  for (const [name, expected] of Object.entries(heard)) assert.strictEqual(plays(name), expected, name);
});
