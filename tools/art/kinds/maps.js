// Maps, doors that close over the screen, boards beside the game, and the field of the camp war.
const { GOLD, INK, TONES, box, clip, dice, disc, figure, flat, glow, halo, light, round, shade } = require('../draw');
const { PLACES, mix, vignette } = require('./scenes');

// The places of a map, from its entrance below to its exit above, as parts of its width and height from the upper left.
const STOPS = [
    [0.24, 0.875],
    [0.7, 0.79],
    [0.29, 0.68],
    [0.75, 0.585],
    [0.25, 0.48],
    [0.71, 0.375],
    [0.29, 0.262],
    [0.72, 0.152],
];

// A curve from each point to the next. It begins and ends vertically, so the curves join without a corner.
const bends = points =>
    points.slice(1).map(([x, y], i) => {
        const [fromX, fromY] = points[i],
            bend = (fromY - y) * 0.62;
        return [
            [fromX, fromY],
            [fromX, fromY - bend],
            [x, y + bend],
            [x, y],
        ];
    });
const path = curves => {
    const numbers = points => points.flat().map(round).join(' ');
    return `M${numbers(curves[0][0])}` + curves.map(([, ...rest]) => `C${numbers(rest)}`).join('');
};
const along = (curves, steps) =>
    curves.flatMap(([a, b, c, d]) =>
        [...Array(steps)].map((_, i) => {
            const t = i / steps,
                u = 1 - t;
            return [0, 1].map(k => u * u * u * a[k] + 3 * u * u * t * b[k] + 3 * u * t * t * c[k] + t * t * t * d[k]);
        }),
    );

// A drawn map: meadows, water, hills and woods, and a way that winds from place to place.
function map({ place, size: [width, height] = [620, 716] }) {
    const { hue, near, far, sky } = PLACES[place],
        random = dice(`map${place}`),
        stops = STOPS.map(([x, y]) => [width * x, height * y]);
    const way = bends([[width * 0.5, height + 30], ...stops, [width * 0.5, -30]]),
        line = path(way);
    const river = [
        [
            [-20, height * 0.4],
            [width * 0.22, height * 0.3],
            [width * 0.42, height * 0.52],
            [width * 0.56, height * 0.49],
        ],
        [
            [width * 0.56, height * 0.49],
            [width * 0.7, height * 0.46],
            [width * 0.86, height * 0.62],
            [width + 20, height * 0.72],
        ],
    ];
    const trodden = along(way, 40),
        wet = along(river, 60);
    const distance = (points, x, y) => Math.min(...points.map(([a, b]) => Math.hypot(x - a, (y - b) * 1.2)));
    const free = (x, y, room) => distance(trodden, x, y) > room && distance(wet, x, y) > room * 0.75;
    const land = (lightness, full = 34) => `hsl(${hue} ${full}% ${round(lightness)}%)`;

    let inside = box(0, 0, width, height, 0, light([land(40), land(34), land(24)], 0, 0, 0, height));
    // Meadows, each with a lit upper edge.
    for (let i = 0; i < 15; ++i) {
        const x = random(0, width),
            y = (i / 14) * height,
            wide = random(110, 230),
            high = wide * random(0.3, 0.42);
        inside +=
            `<ellipse cx="${round(x)}" cy="${round(y - 3)}" rx="${round(wide)}" ry="${round(high)}" fill="${land(
                62,
            )}" opacity=".35"/>` +
            `<ellipse cx="${round(x)}" cy="${round(y)}" rx="${round(wide)}" ry="${round(high)}" fill="${land(
                random(30, 44),
                38,
            )}" opacity=".55"/>`;
    }
    // A river from edge to edge, under the way.
    const bed = path(river);
    for (const [colour, thick, alpha] of [
        [land(18), 46, 0.5],
        ['#2d6f93', 36, 1],
        ['#4f9fc4', 26, 1],
        ['#a9dff0', 3, 0.6],
    ])
        inside += `<path d="${bed}" fill="none" stroke="${colour}" stroke-width="${thick}" opacity="${alpha}"/>`;
    // The way: a dark rim, trodden earth, light stones.
    for (const [colour, thick, more] of [
        ['#22110a', 34, 'opacity=".4"'],
        ['#7a5330', 26, ''],
        ['#b98a52', 19, ''],
        ['#f3dba4', 7, 'stroke-dasharray="1 17" opacity=".85"'],
    ])
        inside += `<path d="${line}" fill="none" stroke="${colour}" stroke-width="${thick}" stroke-linecap="round" ${more}/>`;
    // Planks where the way crosses the water.
    const bridges = trodden.map(([x, y]) => distance(wet, x, y) < 24);
    for (const [colour, thick, more] of [
        ['#1d0f07', 38, ''],
        ['#6b3d1c', 33, ''],
        ['#c08a4c', 26, ''],
        ['#4a2a12', 26, 'stroke-dasharray="2 7"'],
    ]) {
        const parts = trodden
            .map(([x, y], i) => (bridges[i] ? `${bridges[i - 1] ? 'L' : 'M'}${round(x)} ${round(y)}` : ''))
            .join('');
        inside += `<path d="${parts}" fill="none" stroke="${colour}" stroke-width="${thick}" ${more}/>`;
    }
    // The place's silhouettes, clear of the way and the river. The lowest are drawn last, since they are the nearest.
    const spots = [];
    for (let i = 0; i < 900 && spots.length < 46; ++i) {
        const x = random(10, width - 10),
            y = random(20, height - 6),
            size = random(44, 74);
        if (free(x, y, 50 + size / 2) && spots.every(spot => Math.hypot(spot.x - x, (spot.y - y) * 1.5) > 42))
            spots.push({ x, y, size });
    }
    const things = [...near, ...near, far[0]];
    for (const [i, { x, y, size }] of spots.sort((a, b) => a.y - b.y).entries()) {
        const thing = things[i % things.length];
        inside +=
            `<ellipse cx="${round(x)}" cy="${round(y + size * 0.42)}" rx="${round(size * 0.42)}" ry="${round(
                size * 0.12,
            )}" fill="#000" opacity=".28"/>` +
            flat(thing, x, y + 2, size * 1.08, land(12, 40), 'opacity=".7"') +
            flat(thing, x, y, size, light([land(58, 42), land(28, 44)], 0, 0, 0, 512));
    }
    // Evening light from above and dark edges.
    inside +=
        box(
            0,
            0,
            width,
            height,
            0,
            shade([
                [sky[2], 0, 0.34],
                [sky[2], 0.4, 0],
            ]),
        ) +
        box(
            0,
            0,
            width,
            height,
            0,
            halo(
                [
                    ['#160a04', 0.45, 0],
                    ['#160a04', 0.8, 0.22],
                    ['#160a04', 1, 0.66],
                ],
                0.5,
                0.5,
                0.74,
            ),
        );
    return (
        box(0, 0, width, height, 20, INK) +
        box(2, 2, width - 4, height - 4, 19, shade(GOLD)) +
        box(6, 6, width - 12, height - 12, 15, INK) +
        clip(box(7, 7, width - 14, height - 14, 14, '#000'), inside)
    );
}

// A place on the map: a figure on a round stone floor, which is red if the place is `great`.
function mapPlace({ silhouette, hue = 'gold', size: [width, height] = [116, 116], great }) {
    const x = width / 2,
        y = height * 0.76,
        wide = width * 0.46,
        high = height * 0.185;
    const floor = (down, less, fill, more = '') =>
        `<ellipse cx="${x}" cy="${round(y + down)}" rx="${round(wide - less)}" ry="${round(
            high - less * 0.6,
        )}" fill="${fill}" ${more}/>`;
    return (
        floor(9, -3, '#000', 'opacity=".45"') +
        floor(7, 0, INK) +
        floor(6, 1.5, shade(['#8a5a24', '#4a2a10'])) +
        floor(0, 0, INK) +
        floor(0, 1.5, shade(GOLD)) +
        floor(0, 6, INK) +
        floor(0, 7, shade(great ? ['#b8402c', '#5c1410'] : ['#6b4a34', '#33211a'])) +
        glow(x, y - height * 0.3, width * 0.42, great ? '#ff9a5a' : '#ffe2a0', 0.5) +
        figure(silhouette, hue, x, y - height * 0.31, width * 0.7, { ink: 26, shadow: 0.5 })
    );
}

// One of two doors that close over the screen, each over half of it. The door shows the figure `mark`, or else half of
// a round shield, in front of which the client plays an animation.
function door({ size: [width, height] = [640, 568], tone = 'red', mark, side = 'bottom' }) {
    const [pale, deep] = TONES[tone],
        edge = side === 'bottom' ? 0 : height - 18;
    let drawn = box(
        0,
        0,
        width,
        height,
        0,
        light([deep, mix(pale, INK, 0.55), mix(deep, '#000000', 0.5)], 0, 0, 0, height),
    );
    const upright = side === 'left' || side === 'right',
        rail = side === 'left' ? width - 18 : 0,
        length = upright ? height : width;
    for (let i = 1; i < length / 80; ++i)
        drawn += upright
            ? box(0, i * 80, width, 3, 0, '#000', 'opacity=".35"')
            : box(i * 80, 0, 3, height, 0, '#000', 'opacity=".35"');
    if (!mark) {
        const seam = (side === 'bottom' ? 0 : height) - 20; // the shield's middle is 20 above the screen's middle
        drawn +=
            disc(width / 2, seam + 6, 196, '#000', 'opacity=".35"') +
            disc(width / 2, seam, 192, INK) +
            disc(width / 2, seam, 188, shade(GOLD)) +
            disc(width / 2, seam, 170, INK) +
            disc(width / 2, seam, 167, shade([deep, mix(deep, INK, 0.7)])) +
            disc(width / 2, seam, 140, 'none', `stroke="${GOLD[1]}" stroke-width="3" opacity=".5"`);
    }
    drawn += upright ? box(rail, 0, 18, height, 0, shade(GOLD, 1, 0)) : box(0, edge, width, 18, 0, shade(GOLD));
    for (let i = 0; i < length / 80; ++i)
        drawn += upright
            ? disc(rail + 9, i * 80 + 40, 5, shade(['#fff6cf', '#8a5a1c']))
            : disc(i * 80 + 40, edge + 9, 5, shade(['#fff6cf', '#8a5a1c']));
    return (
        drawn +
        (mark ? figure(mark, 'gold', width / 2, height / 2, Math.min(width, height) * 0.5, { ink: 16 }) : '') +
        vignette(width, height, 0.4)
    );
}

// Fills a wide display left of the game, and mirrored right of it: a gold rail along the game's edge, then dark boards
// with a column of `mark`, if any.
function surround({ size: [width, height], mark }) {
    // A vertical strip, `far` points from the game's edge.
    const strip = (far, thick, fill, more = '') => box(width - far - thick, 0, thick, height, 0, fill, more);
    let drawn = strip(0, width, light(['#4f3628', ['#33211a', 0.16], ['#1d120c', 0.5], '#150c08'], width, 0, 0, 0));
    for (let far = mark ? 106 : 44; far < width; far += 50) drawn += strip(far, 2, '#000', 'opacity=".35"');
    drawn +=
        strip(0, 3, INK) +
        strip(3, 6, light([GOLD[1], GOLD[0], GOLD[2]], width - 3, 0, width - 9, 0)) +
        strip(9, 2, INK) +
        strip(14, 1, '#ffe9b0', 'opacity=".25"');
    if (!mark) return drawn;
    drawn += strip(94, 1, '#ffe9b0', 'opacity=".25"');
    const count = Math.round(height / 284),
        gap = height / count,
        x = width - 54;
    for (let i = 0; i < count; ++i) {
        const y = (i + 0.5) * gap;
        drawn +=
            glow(x, y, 44, '#ff9a3a', 0.22) +
            flat(mark, x, y, 44, '#d9a95a', 'opacity=".8"') +
            (i ? disc(x, i * gap, 4, shade(['#d9a95a', '#6f3f12'])) : '');
    }
    return drawn;
}

// Two lands that meet in the middle, with a road for each of the `lanes`, which are distances from the upper edge.
function warField({ size: [width, height], left = 38, right = 262, lanes }) {
    const random = dice('war'),
        middle = width / 2;
    let drawn = box(
        0,
        0,
        width,
        height,
        0,
        light(
            [
                `hsl(${left} 46% 44%)`,
                [`hsl(${left - 14} 40% 34%)`, 0.42],
                [`hsl(${right + 40} 26% 27%)`, 0.56],
                `hsl(${right} 36% 27%)`,
            ],
            0,
            0,
            width,
            0,
        ),
    );
    const side = x => (x < middle ? left : right);
    for (let i = 0; i < 60; ++i) {
        const x = random(0, width),
            r = random(20, 90);
        drawn += `<ellipse cx="${round(x)}" cy="${round(random(0, height))}" rx="${round(r)}" ry="${round(
            r * 0.3,
        )}" fill="hsl(${side(x)} 40% ${round(random(18, 62))}%)" opacity=".16"/>`;
    }
    const road = (y, wide, colour, alpha) => {
        let path = `M-10 ${round(y)}`;
        for (let i = 0; i < 8; ++i) path += `q40 ${i % 2 ? 16 : -16} 82.5 0`;
        return `<path d="${path}" fill="none" stroke="${colour}" stroke-width="${wide}" stroke-opacity="${alpha}"/>`;
    };
    const sand = light([`hsl(${left + 4} 52% 66%)`, `hsl(${left} 34% 52%)`, `hsl(${right} 24% 46%)`], 0, 0, width, 0);
    for (const y of lanes) drawn += road(y + 4, 92, '#000', 0.2) + road(y, 84, sand, 0.75) + road(y, 2.5, '#fff', 0.16);
    const things = [
        ['pine-tree', 'ancient-columns', 'barracks-tent', 'pine-tree', 'stone-stack'],
        ['dead-wood', 'castle-ruins', 'hasty-grave', 'dead-wood', 'crystal-growth'],
    ];
    // Things between the roads are dim, so that towers and signs stand out.
    const between = [lanes[0] - 134, ...lanes.map(y => y + 132)];
    between.forEach((y, row) => {
        for (let i = 0; i < 8; ++i) {
            const x = (i + 0.5 + random(-0.25, 0.25)) * (width / 8),
                far = side(x) === left ? 0 : 1;
            if (Math.abs(x - middle) > 50)
                drawn += flat(
                    things[far][(i + row) % 5],
                    x,
                    y + random(-10, 10),
                    random(40, 64),
                    far ? `hsl(${right} 40% 14%)` : `hsl(${left - 12} 50% 18%)`,
                    'opacity=".6"',
                );
        }
    });
    // The ground glows where the armies meet.
    let crack = `M${middle} -10`;
    for (let y = 0, way = 1; y < height; y += 34, way = -way)
        crack += `L${round(middle + way * random(4, 16))} ${y + 17}`;
    const ember = [
        ['#ff9a4a', 0, 0],
        ['#ff9a4a', 0.5, 0.42],
        ['#ff9a4a', 1, 0],
    ];
    drawn += box(middle - 110, 0, 220, height, 0, shade(ember, 1, 0));
    for (const [colour, wide] of [
        ['#3a1206', 12],
        ['#ff8a3a', 6],
        ['#fff3b8', 2.5],
    ])
        drawn += `<path d="${crack}" fill="none" stroke="${colour}" stroke-width="${wide}" stroke-linejoin="round"/>`;
    return drawn + vignette(width, height, 0.6);
}

module.exports = { map, mapPlace, door, surround, warField };
