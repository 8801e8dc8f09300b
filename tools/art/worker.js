// Generates files from their descriptions: pictures, sheets, sounds.
const { spawnSync } = require('child_process');
const fs = require('fs');
const png = require('./png');
const { propertyList } = require('./property_list');

function draw(svg, pixelsPerPoint = 1) {
    const drawn = spawnSync('rsvg-convert', ['--unlimited', `--zoom=${pixelsPerPoint}`], {
        input: svg,
        maxBuffer: 1 << 28,
    });
    if (drawn.status !== 0) throw new Error(`rsvg-convert: ${drawn.error || drawn.stderr}`);
    return drawn.stdout;
}

// The bounding box of a cell's visible pixels, and one clear pixel around it where the cell has room.
function trim({ width, pixels }, left, top, cellWidth, cellHeight) {
    let x1 = cellWidth,
        y1 = cellHeight,
        x2 = -1,
        y2 = -1;
    for (let y = 0; y < cellHeight; ++y)
        for (let x = 0; x < cellWidth; ++x)
            if (pixels[((top + y) * width + left + x) * 4 + 3] > 2) {
                (x1 = Math.min(x1, x)), (x2 = Math.max(x2, x));
                (y1 = Math.min(y1, y)), (y2 = y);
            }
    if (x2 < 0) x1 = y1 = x2 = y2 = 1;
    (x1 = Math.max(0, x1 - 1)), (y1 = Math.max(0, y1 - 1));
    return {
        x: left + x1,
        y: top + y1,
        width: Math.min(cellWidth, x2 + 2) - x1,
        height: Math.min(cellHeight, y2 + 2) - y1,
        offsetX: (x1 + Math.min(cellWidth, x2 + 2) - cellWidth) / 2,
        offsetY: (cellHeight - y1 - Math.min(cellHeight, y2 + 2)) / 2,
    };
}

// Places the trimmed frames in rows, the tallest first, on a roughly square picture.
function pack(frames) {
    const area = frames.reduce((sum, frame) => sum + (frame.width + 2) * (frame.height + 2), 0);
    const width = Math.min(2048, Math.max(Math.ceil(Math.sqrt(area) * 1.05), ...frames.map(frame => frame.width + 2)));
    let x = 0,
        y = 0,
        row = 0;
    for (const frame of [...frames].sort((a, b) => b.height - a.height)) {
        if (x + frame.width + 2 > width) [x, y, row] = [0, y + row, 0];
        [frame.toX, frame.toY] = [x + 1, y + 1];
        x += frame.width + 2;
        row = Math.max(row, frame.height + 2);
    }
    return [width, y + row];
}

const makers = {
    picture: ({ svg, pixelsPerPoint }) => [png.addPackedPixels(draw(svg, pixelsPerPoint), pixelsPerPoint)],
    // `full`: the size that the sheet states for each frame, if not the cell's. `shift`: added to each frame's offset.
    sheet({ svg, name, cell: [cellWidth, cellHeight], columns, frames: named, full, shift = [0, 0] }) {
        const all = png.read(draw(svg));
        const frames = named.map((frameName, i) => ({
            frameName,
            ...trim(all, (i % columns) * cellWidth, Math.floor(i / columns) * cellHeight, cellWidth, cellHeight),
        }));
        const [width, height] = pack(frames),
            pixels = Buffer.alloc(width * height * 4);
        const entries = {};
        for (const frame of frames) {
            for (let y = 0; y < frame.height; ++y)
                all.pixels.copy(
                    pixels,
                    ((frame.toY + y) * width + frame.toX) * 4,
                    ((frame.y + y) * all.width + frame.x) * 4,
                    ((frame.y + y) * all.width + frame.x + frame.width) * 4,
                );
            entries[frame.frameName] = {
                x: frame.toX,
                y: frame.toY,
                width: frame.width,
                height: frame.height,
                offsetX: frame.offsetX + shift[0],
                offsetY: frame.offsetY + shift[1],
                fullWidth: full ? full[0] : cellWidth,
                fullHeight: full ? full[1] : cellHeight,
            };
        }
        const list = propertyList({ texture: { file: `${name}.png`, width, height }, frames: entries });
        return [Buffer.from(list), png.addPackedPixels(png.write({ width, height, pixels }))];
    },
    sound: ({ name }) => [require('./kinds/sounds').make(name)],
    file: ({ content }) => [Buffer.from(content)],
};

process.on('message', job => {
    try {
        makers[job.make](job.input).forEach((content, i) => {
            const file = `${job.cache}.${i}`;
            fs.writeFileSync(`${file}.${process.pid}`, content, { mode: 0o444 });
            fs.renameSync(`${file}.${process.pid}`, file);
        });
        process.send({});
    } catch (error) {
        process.send({ error: error.stack });
    }
});
