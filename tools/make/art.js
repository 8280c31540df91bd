// resources/art/*.txt: all pictures, drawn and packed into sheets, and the list that says where each of them stands.
const fs = require('fs');
const { job } = require('../lib/job');
const { readTables } = require('../lib/art/tables');
const { Artist } = require('../lib/art/draw');
const { page, arrange, drawShelves, paint } = require('../lib/art/sheets');

module.exports = async () => {
  const tables = readTables();
  const artist = new Artist(tables);
  const list = [], jobs = [];
  for (const [name, { scale, single }] of Object.entries(tables.sheets)) {
    const pictures = tables.pictures.filter((p) => p.sheet === name);
    if (!pictures.length) continue;
    const sheets = single ? pictures.flatMap((p) => arrange([p], scale)) : arrange(pictures, scale);
    sheets.forEach((sheet, i) => {
      const file = `sheets/${name}${sheets.length > 1 ? `_${i + 1}` : ''}.png`;
      const drawings = drawShelves(sheet, scale, artist);
      list.push({
        file, scale, page: sheet.width === page && sheet.height === page,
        pictures: Object.fromEntries(sheet.shelves.flatMap((s) => s.places).map(({ picture: p, x, y, w, h }) =>
          [p.name, [x, y, w, h, ...(p.stretch || []).map((edge) => edge * scale)]])),
      });
      jobs.push(job({
        outputs: [`resources/${file}`],
        inputs: ['tools/lib/art/sheets.js'],
        text: drawings.join('\n'),
        run: ([out]) => paint(sheet, drawings, artist, out),
      }));
    });
  }
  const text = JSON.stringify({ sheets: list });
  jobs.push(job({ outputs: ['resources/quillmoor_ski_russian.plist'], text, run: ([out]) => fs.writeFileSync(out, text) }));
  await Promise.all(jobs);
};
