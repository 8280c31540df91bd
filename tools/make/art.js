// resources/art/*.txt: all pictures, each in a file of its own, and the list that says how large they are.
const fs = require('fs');
const { job } = require('../lib/job');
const { readTables } = require('../lib/art/tables');
const { Artist } = require('../lib/art/draw');
const { cutOff } = require('../lib/art/edges');
const { drawing, paint } = require('../lib/art/paint');

module.exports = async () => {
  const tables = readTables();
  const artist = new Artist(tables);
  const sheets = {}, jobs = [];
  for (const picture of tables.pictures) {
    const { name, sheet, stretch = [] } = picture;
    const { scale } = tables.sheets[sheet];
    const { svg, width, height } = drawing(picture, scale, artist);
    sheets[scale] = sheets[scale] || { file: 'pictures/', scale, pictures: {} };
    sheets[scale].pictures[name] = [0, 0, width, height, ...stretch.map((edge) => edge * scale)];
    jobs.push(job({
      outputs: [`resources/pictures/${name}.webp`],
      inputs: ['tools/lib/art/paint.js'],
      text: svg,
      run: async ([out]) => {
        const side = cutOff(picture, await paint(svg, width, height, out), scale);
        if (side) console.warn(picture.where(`${name} is cut off at its ${side} edge: make it larger, or write 'cut' behind its size where nobody sees that`).message);
        return !side;
      },
    }));
  }
  const text = JSON.stringify({ sheets: Object.values(sheets) });
  jobs.push(job({ outputs: ['resources/quillmoor_ski_russian.plist'], text, run: ([out]) => fs.writeFileSync(out, text) }));
  await Promise.all(jobs);
};
