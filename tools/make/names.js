// resources/names/*.txt: the numbered names. Writes a constant for each (res::close_button), in a header for each file, and
// the enciphered table.
const fs = require('fs');
const path = require('path');
const { job, filesBelow, mistake, root } = require('../lib/job');
const { table } = require('../lib/words');

const entries = 7300, slot = 64;

/// All names as { number, text, constant, file, line }, checked.
function readNames() {
  const names = [], numbers = new Map(), constants = new Map();
  for (const file of filesBelow('resources/names', '.txt')) {
    for (const { cells: [number, text, constant = text, rest], line } of table(fs.readFileSync(path.join(root, file), 'utf8'))) {
      const say = (what) => mistake(file, line, what);
      if (!/^\d+$/.test(number) || +number >= entries) throw say(`'${number}' is not a number below ${entries}`);
      if (!text || rest) throw say('a line holds a number, a text and perhaps a constant');
      if (text.length >= slot) throw say(`'${text}' is longer than ${slot - 1} characters`);
      if (/\d$/.test(text)) throw say(`'${text}' ends in a digit`);
      if (!/^[a-z_][a-z0-9_]*$/i.test(constant)) throw say(`'${constant}' can't be a constant: name one behind the text`);
      if (numbers.has(+number)) throw say(`${number} is already '${numbers.get(+number)}'`);
      if (constants.has(constant)) throw say(`the constant ${constant} already stands for ${constants.get(constant)}`);
      numbers.set(+number, text);
      constants.set(constant, +number);
      names.push({ number: +number, text, constant, file, line });
    }
  }
  return names.sort((a, b) => a.number - b.number);
}

// The table lies in the library as it would on a shelf with the labels turned to the wall.
const mask = (i) => (i * 73 + (i >> 6) * 31 + 0x5a) & 0xff;

/// The whole table, as a row of bytes in the library's source.
function enciphered(names) {
  const bytes = Buffer.alloc(entries * slot);
  names.forEach((n) => bytes.write(n.text, n.number * slot, 'ascii'));
  const rows = [];
  for (let n = 0; n < entries; n++) rows.push([...bytes.subarray(n * slot, (n + 1) * slot)].map((b, i) => b ^ mask(n * slot + i)).join(','));
  return rows.join(',\n') + '\n';
}

const constant = (n) => `inline constexpr int ${n.constant} = ${n.number}; // ${n.text}\n`;

module.exports = async () => {
  const names = readNames(), files = filesBelow('resources/names', '.txt');
  const parts = files.map((file) => path.basename(file, '.txt'));
  const write = (output, text) => job({ outputs: [`code/made/${output}`], text, run: ([out]) => fs.writeFileSync(out, text) });
  await Promise.all(files.map((file, i) =>
    write(`names/${parts[i]}.h`, `// Made from ${file}.\n#pragma once\n\nnamespace res {\n${names.filter((n) => n.file === file).map(constant).join('')}}\n`)));
  await write('Names.h', `// All names. Who includes this is compiled anew whenever one is added.\n#pragma once\n\n${parts.map((p) => `#include "made/names/${p}.h"\n`).join('')}`);
  await job({
    outputs: ['code/made/NameTable.inc'],
    inputs: ['tools/make/names.js'],
    text: JSON.stringify(names.map((n) => [n.number, n.text])),
    run: ([out]) => fs.writeFileSync(out, enciphered(names)),
  });
};
Object.assign(module.exports, { readNames, entries });
