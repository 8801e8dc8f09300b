// Turns the rows of the tables into descriptions of the files to make: pictures, sheets, fonts, particles and sounds.
const fs = require('fs');
const path = require('path');
const { picture, forget } = require('./draw');
const { propertyList } = require('./property_list');
const cards = require('./kinds/cards');
const { tile, stones } = require('./kinds/emblems');
const { sheet } = require('./kinds/effects');
const { font } = require('./kinds/fonts');
const { particles } = require('./kinds/particles');
const { kinds } = require('./kinds/all');
const sounds = require('./kinds/sounds');

// "for": {"tone": ["go", "calm"]} makes a row for each tone, with the tone in place of {tone} in the row's name.
function spread(row) {
    const [[key, values] = [], ...others] = Object.entries(row.for || {});
    if (!key) return [row];
    return values.flatMap(value =>
        spread({ ...row, name: row.name.replaceAll(`{${key}}`, value), [key]: value, for: Object.fromEntries(others) }),
    );
}

function describe(folder) {
    const jobs = [],
        problems = [],
        kit = {};
    const read = name =>
        fs.existsSync(path.join(folder, name)) ? JSON.parse(fs.readFileSync(path.join(folder, name), 'utf8')) : [];
    const attempt = (name, make) => {
        try {
            make();
        } catch (error) {
            forget();
            problems.push(`${name}: ${error.message}`);
        }
    };
    // `fine`: the picture has two pixels a point, for large phones. By default, it is set for small pictures only.
    const draw = (file, width, height, content, fine = width * height <= 340 * 480) =>
        attempt(file, () =>
            jobs.push({
                make: 'picture',
                files: [`${file}.png`],
                input: { svg: picture(width, height, content()), ...(fine && { pixelsPerPoint: 2 }) },
            }),
        );
    const write = (file, content) => jobs.push({ make: 'file', files: [file], input: { content } });
    const drawSheet = (place, { name, width, height, content, ...more }) =>
        jobs.push({
            make: 'sheet',
            files: [`${place}/${name}.plist`, `${place}/${name}.png`],
            input: { svg: picture(width, height, content), name, ...more },
        });

    for (const [place, rows] of Object.entries(read('pictures.json')))
        for (const row of rows.flatMap(spread)) {
            const [width, height = width] = row.size;
            const content = () => {
                if (!kinds[row.kind]) throw new Error(`there is no kind "${row.kind}"`);
                return kinds[row.kind]({ ...row, size: [width, height] });
            };
            draw(`${place}/${row.name}`, width, height, content, row.fine);
            if (row.caps)
                kit[row.name] = {
                    width,
                    height,
                    x: row.caps[0],
                    y: row.caps[1],
                    capWidth: width - 2 * row.caps[0],
                    capHeight: height - 2 * row.caps[1],
                };
        }
    write('UI/kit.json', `${JSON.stringify(kit, null, 1)}\n`);
    write('UI/kit.xml', propertyList(kit));

    for (const row of read('cards.json')) {
        draw(`Card/icon/card_icon_${row.id}`, 114, 114, () => cards.icon(row));
        draw(`Card/image/card_image_${row.id}`, 340, 480, () => cards.image(row));
        draw(`Card/image/card_thin_${row.id}`, 114, 220, () => cards.thin(row));
    }
    for (const row of read('card_backgrounds.json')) {
        draw(`Card/background/card_icon_bg_${row.id}`, 114, 114, () => cards.iconBack(row));
        draw(`Card/background/card_image_bg_${row.id}`, cards.WIDTH, cards.HEIGHT, () => cards.imageBack(row));
        draw(`Card/background/card_thin_bg_${row.id}`, 114, 220, () => cards.thinBack(row));
    }
    // Each frame shows the light or the edge of a whole card. The client places it as if it were only the plate at the
    // card's foot, so the sheet states the plate's size.
    for (const [name, layer, plate] of [
        ['card_image_frame', cards.frame, [cards.WIDTH, cards.PLATE]],
        ['card_image_corner', cards.corner, [cards.WIDTH, cards.PLATE - 6]],
    ])
        attempt(name, () => {
            const all = [1, 2, 3, 4, 5, 6],
                cell = [cards.WIDTH, cards.HEIGHT];
            drawSheet('Card', {
                name,
                width: cell[0] * 3,
                height: cell[1] * 2,
                cell,
                columns: 3,
                full: plate,
                shift: [0, (cards.HEIGHT - plate[1]) / 2],
                frames: all.map(quality => `${name}_Q${quality}.png`),
                content: all
                    .map(
                        (quality, i) =>
                            `<svg x="${(i % 3) * cell[0]}" y="${Math.floor(i / 3) * cell[1]}" width="${
                                cell[0]
                            }" height="${cell[1]}">${layer({ quality })}</svg>`,
                    )
                    .join(''),
            });
        });

    // A life bar and its background share a texture, which saves draw calls: each hero in a battle has a life bar.
    attempt('life_bars', () => {
        const size = [400, 27],
            fill = [120, 9];
        drawSheet('UI/texture', {
            name: 'life_bars',
            width: size[0],
            height: 2 * size[1],
            cell: size,
            columns: 1,
            frames: ['lifeBarBg.png', 'lifeBarFg.png'],
            content:
                kinds.bar({ size }) +
                `<g transform="translate(0 ${size[1]}) scale(${size[0] / fill[0]} ${size[1] / fill[1]})">${kinds.fill({
                    size: fill,
                    tone: 'green',
                })}</g>`,
        });
    });

    for (const [table, place, prefix, size] of [
        ['equipment.json', 'Card/fitout', 'equip', 114],
        ['items.json', 'Card/item', 'item', 114],
        ['skills.json', 'Card/skill', 'skill', 96],
    ])
        for (const row of read(table))
            draw(`${place}/${row.file || `${prefix}_${row.id}`}`, size, size, () =>
                tile({ ...row, size: [size, size] }) + stones(size, row.quality),
            );

    const motes = new Set();
    const addParticles = (place, row) =>
        attempt(row.id, () => {
            const { mote, plan } = particles(row);
            write(`${place}/${row.id}.plist`, propertyList(plan));
            if (mote) motes.add(`${place}/mote_${mote}`);
            else draw(`${place}/${row.id}`, 72, 72, () => kinds.falling(row));
        });
    for (const row of read('effects.json')) {
        const battle = row.id.startsWith('fx_') ? 'Battle' : 'UI';
        if (row.kind === 'particle') addParticles(`Animation/${battle}Particle`, row);
        else
            attempt(row.id, () => {
                const { names, ...drawn } = sheet(row);
                drawSheet(`Animation/${battle}Sequence`, { name: row.id, frames: names, ...drawn });
            });
    }
    for (const row of read('particles.json')) addParticles('Animation/UIParticle', row);
    for (const mote of motes) draw(mote, 64, 64, () => kinds.mote({ shape: mote.split('mote_')[1], size: [64, 64] }));

    for (const row of read('fonts.json'))
        attempt(row.name, () => {
            const { width, height, content, text } = font(row);
            draw(`UI/${row.name}`, width, height, () => content, true);
            write(`UI/${row.name}.fnt`, text(row.name));
        });
    const table = path.join(folder, '../config/sound.xml');
    const asked = fs.existsSync(table)
        ? [...fs.readFileSync(table, 'utf8').matchAll(/filename="([^"]+)\.wav"/g)].map(match => match[1])
        : [];
    for (const name of new Set([...sounds.names(), ...asked]))
        // All sounds are wave files, whatever their extension: the mixer looks at the content.
        jobs.push({ make: 'sound', files: [`Sound/${name.includes('.') ? name : `${name}.wav`}`], input: { name } });
    return { jobs, problems };
}

module.exports = { describe };
