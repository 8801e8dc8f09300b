// The tower that players climb: rows that stand on each other without a seam, the hill below and the hall on top.
const { GOLD, INK, shade, light, clip, box, glow, rays, figure, dice, round } = require('../draw');

// Heroes stand left and right in turn, each `STEP` above the one before. A row of the list holds four floors, the
// lowest and the highest row two.
const STEP = 122,
    ROW = 4 * STEP,
    WIDE = 640,
    WALL = [192, 454],
    LEDGES = [
        [40, 268],
        [378, 606],
    ];
const STONE = ['#a08a94', '#6a5568', '#372a40'];

const shape = (points, fill, more = '') =>
    `<path d="M${points.map(([x, y]) => `${round(x)} ${round(y)}`).join('L')}z" fill="${fill}" ${more}/>`;
const rim = thick => `stroke="${INK}" stroke-width="${thick}" stroke-linejoin="round"`;

// In the following functions, heights count upwards from the picture's foot. `up` converts them to SVG's
// heights, which count downwards from the top.
function wall(up, from, to) {
    const random = dice('tower'),
        [left, right] = WALL,
        high = ROW / 16,
        across = light([STONE[2], STONE[1], STONE[0], STONE[1], '#2a2034'], left, 0, right, 0);
    let drawn =
        box(left - 3, up(to), right - left + 6, to - from, 0, INK) +
        box(left, up(to), right - left, to - from, 0, across);
    for (let row = Math.floor(from / high); row * high < to; ++row)
        for (let x = left - (row % 2 ? 33 : 0); x < right; x += 66) {
            const x1 = Math.max(left, x + 1.5),
                x2 = Math.min(right, x + 64.5),
                tone = random() - 0.5,
                colour = tone < 0 ? '#000' : '#fff',
                alpha = `opacity="${round(0.03 + Math.abs(tone) * 0.16)}"`;
            if (x2 - x1 > 6) drawn += box(x1, up((row + 1) * high) + 1.5, x2 - x1, high - 3, 4, colour, alpha);
        }
    return drawn;
}

const window_ = (x, y) => {
    const arch = grow =>
        `M${x - 17 - grow} ${y + 26 + grow}V${y - 8}a${17 + grow} ${17 + grow} 0 0 1 ${34 + 2 * grow} 0V${y + 26 + grow}z`;
    return (
        glow(x, y, 62, '#ffb04a', 0.5) +
        `<path d="${arch(5)}" fill="${INK}"/><path d="${arch(3)}" fill="${shade(['#c9b2a8', '#6a5568'])}"/>` +
        `<path d="${arch(-1)}" fill="${shade(['#ffe9a0', '#ff9c3a', '#b4481c'])}"/>` +
        box(x - 1.5, y - 24, 3, 49, 0, INK, 'opacity=".7"') +
        box(x - 16, y + 2, 32, 3, 0, INK, 'opacity=".7"')
    );
};

// Stairs along the wall from one ledge up to the next.
function stairs(up, y, toRight) {
    let drawn = '';
    for (let i = 1; i <= 6; ++i) {
        const part = i / 7,
            x = 323 + (toRight ? 1 : -1) * (part - 0.5) * 150,
            top = up(y + 52 + part * STEP);
        drawn +=
            box(x - 17, top + 3, 34, 17, 3, '#000', 'opacity=".35"') +
            box(x - 16, top - 3, 32, 16, 3, INK) +
            box(x - 14.5, top - 1.5, 29, 6, 2, '#ecd9c4') +
            box(x - 14.5, top + 4, 29, 7.5, 2, shade(['#8a7280', '#54435a']));
    }
    return drawn;
}

// A ledge for a hero, whose feet stand 52 above `y`.
function ledge(up, y, [left, right], inward) {
    const top = up(y + 66),
        front = up(y + 18),
        low = up(y - 18),
        [far, edge] = inward > 0 ? [left + 34, WALL[0]] : [right - 34, WALL[1]],
        brace = [
            [far, low - 2],
            [edge, low + 52],
            [edge + inward * 4, low - 2],
        ],
        floor = [
            [right, front],
            [right - 18, top],
            [left + 18, top],
            [left, front],
        ];
    return (
        (inward ? shape(brace, shade(['#54435a', '#2a2034']), rim(3)) : '') +
        box(left + 8, low, right - left - 16, 9, 4, '#000', 'opacity=".35"') +
        shape([...floor, [left, low], [right, low]], INK, rim(5)) +
        shape(floor, light(['#d9c3b0', '#b59c98'], 0, top, 0, front)) +
        box(left, front, right - left, low - front, 3, light(['#7f6878', '#4a3a50'], 0, front, 0, low)) +
        box(left, front, right - left, 4, 1, shade(GOLD)) +
        box(left + 6, low - 5, right - left - 12, 2, 1, '#fff', 'opacity=".14"')
    );
}

const upFrom = height => y => round(height - y);

// Draws the floors of a row. Things that cross its upper or lower edge are drawn at both edges, so that rows join
// without a seam. Nothing continues above the `last` row.
function floors(up, high, last) {
    let drawn = wall(up, 0, high);
    for (let i = -1; i < (last ? 4 : 5); ++i) drawn += window_(323, up(89 + i * STEP));
    for (let i = -2; i < (last ? 4 : 5); ++i) drawn += stairs(up, 37 + i * STEP, i % 2 === 0);
    for (let i = last ? 3 : 4; i >= -1; --i) drawn += ledge(up, 37 + i * STEP, LEDGES[i & 1], i & 1 ? -1 : 1);
    return drawn;
}

const towerFloor = ({ size: [width, height] }) =>
    `<g transform="translate(${(width - WIDE) / 2} 0)">${floors(upFrom(height), height)}</g>`;

// The hill under the tower, with a camp.
function towerFoot({ size: [width, height] }) {
    const up = upFrom(height),
        random = dice('foot');
    const hill = (y, bend) =>
        `M0 ${up(y)}Q${width * 0.3} ${up(y + bend)} ${width * 0.55} ${up(y - 4)}T${width} ${up(y - 40)}V${height}H0z`;
    const stand = (silhouette, x, y, size, hue) =>
        `<ellipse cx="${x}" cy="${up(y)}" rx="${size * 0.44}" ry="${size * 0.08}" fill="#000" opacity=".4"/>` +
        figure(silhouette, hue, x, up(y + size * 0.42), size, { ink: 18, shadow: 0 });
    const way = (grow, fill) =>
        `<path d="M${256 - grow} ${up(592)}C${256 - grow} ${up(500)} ${420 - grow} ${up(470)} ${330 - grow * 2} ${up(330)}S${200 - grow * 3} ${up(180)} ${250 - grow * 3} ${height}H${450 + grow * 3}C${420 + grow * 3} ${up(170)} ${500 + grow * 2} ${up(290)} ${440 + grow} ${up(400)}S${310 + grow} ${up(520)} ${306 + grow} ${up(592)}z" fill="${fill}"/>`;
    let ground = way(6, '#2a2046') + way(0, light(['#d8bca4', '#9a7a78', '#54405e'], 0, up(590), 0, up(180)));
    for (let i = 0; i < 70; ++i) {
        const y = 580 * Math.sqrt(random()),
            long = 14 + (580 - y) * 0.07;
        ground += `<ellipse cx="${round(random(0, width))}" cy="${up(y)}" rx="${round(long)}" ry="${round(long * 0.2)}" fill="${random() < 0.6 ? '#000' : '#fff'}" opacity="${round(random(0.03, 0.09))}"/>`;
    }
    return (
        figure('pine-tree', 250, 34, up(632), 104, { plain: true, ink: 18, shadow: 0 }) +
        `<path d="${hill(600, 14)}" fill="${INK}"/>` +
        `<path d="${hill(596, 14)}" fill="${light(['#75699c', '#4a4076', '#2c2450', '#181230'], 0, up(600), 0, height)}"/>` +
        clip(`<path d="${hill(596, 14)}"/>`, ground) +
        stand('stone-stack', 352, 576, 66, 'steel') +
        stand('pine-tree', 590, 470, 150, 250) +
        stand('pine-tree', 520, 430, 110, 262) +
        stand('camping-tent', 112, 410, 150, 28) +
        glow(212, up(372), 110, '#ff9c3a', 0.6) +
        stand('campfire', 212, 352, 78, 18) +
        stand('crystal-growth', 566, 300, 104, 190) +
        box(0, up(330), width, 330, 0, shade([['#0c0818', 0, 0], ['#0c0818', 1, 0.8]]))
    );
}

// The hall on top: one more step, a wide floor, four pillars, and the Lantern's sign on the gable.
function towerTop({ size: [width, height] }) {
    const up = upFrom(height),
        floor = 640,
        beam = 812,
        gable = [
            [140, up(beam)],
            [506, up(beam)],
            [323, up(beam + 92)],
        ];
    const gilt = (left, top, wide) =>
        box(left, top, wide, 14, 3, INK) + box(left + 2, top + 2, wide - 4, 10, 2, shade(GOLD));
    const pillar = (x, wide) => {
        const left = x - wide / 2,
            stone = light(['#f0dcc4', '#b09aa0', '#5a465e'], left, 0, left + wide, 0);
        return (
            box(left - 2, up(beam), wide + 4, beam - floor + 4, 3, INK) +
            box(left, up(beam), wide, beam - floor + 2, 2, stone) +
            gilt(left - 6, up(beam), wide + 12) +
            gilt(left - 6, up(floor + 10), wide + 12)
        );
    };
    return (
        clip(
            `<rect width="${width}" height="${height}"/>`,
            rays(323, up(740), 360, 18, '#ffe9a8', 0.5, 0.1, 0.42) + glow(323, up(740), 230, '#ffc45a', 0.9),
        ) +
        floors(up, 590, true) +
        ledge(up, 530, [156, 320], 0) +
        ledge(up, 580, [150, 496], 0) +
        pillar(232, 14) +
        pillar(414, 14) +
        pillar(186, 24) +
        pillar(460, 24) +
        shape(gable, shade(['#ee8a52', '#a3380f', '#5a1c18']), rim(7)) +
        gilt(128, up(beam + 7), 390) +
        glow(323, up(beam + 40), 54, '#ffd45c', 0.9) +
        figure('lantern-flame', 'gold', 323, up(beam + 40), 62, { ink: 22, shadow: 0 })
    );
}

module.exports = { towerFloor, towerFoot, towerTop };
