// Landscapes, the title picture, battle grounds, and walls for pages.
const {
    INK,
    shade,
    light,
    halo,
    clip,
    box,
    disc,
    glow,
    rays,
    flat,
    figure,
    words,
    dice,
    define,
    round,
} = require('../draw');

// Each place: its hue, the sky from top to bottom, silhouettes far away and near by, and the floor.
const PLACES = {
    hearth: {
        hue: 18,
        sky: ['#2b2348', '#8a3f3f', '#f0a04b'],
        far: ['elven-castle', 'clock-tower', 'hill-fort'],
        near: ['medieval-village-01', 'windmill', 'watchtower'],
        floor: '#5a3a2a',
    },
    wild: {
        hue: 105,
        sky: ['#123a3a', '#2f7a56', '#cfe58a'],
        far: ['forest', 'pine-tree', 'forest'],
        near: ['pine-tree', 'fruit-tree', 'willow-tree'],
        floor: '#3d6a2c',
    },
    tide: {
        hue: 190,
        sky: ['#123b66', '#2f8fb4', '#d8f3d0'],
        far: ['island', 'lighthouse', 'sailboat'],
        near: ['palm-tree', 'palm-tree', 'coral'],
        floor: '#2f7d84',
    },
    star: {
        hue: 262,
        sky: ['#0e0d2e', '#3a2a78', '#b07ad8'],
        far: ['byzantin-temple', 'white-tower', 'observatory'],
        near: ['crystal-growth', 'crystal-growth', 'observatory'],
        floor: '#40367a',
    },
    dusk: {
        hue: 335,
        sky: ['#1c0f2c', '#5c2350', '#d86a78'],
        far: ['spooky-house', 'church', 'evil-tower'],
        near: ['dead-wood', 'dead-wood', 'hasty-grave'],
        floor: '#4c2a44',
    },
    elder: {
        hue: 44,
        sky: ['#3a2a4a', '#a8713e', '#ffe6a0'],
        far: ['greek-temple', 'ancient-columns', 'viking-church'],
        near: ['ancient-columns', 'ancient-ruins', 'stone-stack'],
        floor: '#8a6a3a',
    },
    guest: {
        hue: 310,
        sky: ['#241a5a', '#8a3a92', '#ffb08a'],
        far: ['air-balloon', 'carousel', 'air-balloon'],
        near: ['barracks-tent', 'balloons', 'camping-tent'],
        floor: '#7a3a6a',
    },
    gloom: {
        hue: 225,
        sky: ['#0a0e1c', '#26324e', '#6a7c9a'],
        far: ['castle-ruins', 'evil-tower', 'tower-fall'],
        near: ['dead-wood', 'burning-tree', 'hasty-grave'],
        floor: '#2a3448',
    },
};

const mix = (a, b, part) =>
    '#' +
    [1, 3, 5]
        .map(i =>
            Math.round(parseInt(a.slice(i, i + 2), 16) * (1 - part) + parseInt(b.slice(i, i + 2), 16) * part)
                .toString(16)
                .padStart(2, '0'),
        )
        .join('');

// A ridge from left to right; `rough` is how jagged it is.
function ridge(width, bottom, y, rough, random, fill) {
    let path = `M0 ${bottom}V${round(y + random(-rough, rough))}`;
    const steps = Math.max(4, Math.round(width / (rough * 1.7 + 30)));
    for (let i = 0; i < steps; ++i) {
        const x1 = ((i + 0.5) / steps) * width,
            x2 = ((i + 1) / steps) * width;
        path += `Q${round(x1)} ${round(y + random(-1.5, 1.1) * rough)} ${round(x2)} ${round(y + random(-0.5, 0.6) * rough)}`;
    }
    return `<path d="${path}V${bottom}z" fill="${fill}"/>`;
}

// Sky, sun, three ridges and their silhouettes. `horizon` is its distance from the upper edge, as a part of the height.
function landscape(place, width, height, { horizon = 0.62, name = place, sun = 0.68 } = {}) {
    const { sky, far, near } = PLACES[place],
        random = dice(name),
        line = height * horizon,
        dark = mix(sky[0], INK, 0.45);
    const sunX = width * sun,
        sunY = line - height * 0.16,
        unit = Math.min(width, height * 0.75);
    const tint = part => mix(sky[1], dark, part);
    let drawn = box(0, 0, width, height, 0, light([sky[0], [sky[1], 0.55], sky[2]], 0, 0, 0, line));
    drawn +=
        glow(sunX, sunY, unit * 0.62, sky[2], 0.75) +
        disc(sunX, sunY, unit * 0.13, mix(sky[2], '#ffffff', 0.45), 'opacity=".85"');
    drawn += rays(sunX, sunY, unit * 1.5, 14, '#fff6d8', 0.13, 0.1, 0.42);
    for (let i = 0; i < 40; ++i)
        drawn += disc(
            random(0, width),
            random(0, line * 0.55),
            random(0.5, 1.7),
            '#fff',
            `opacity="${round(random(0.2, 0.8))}"`,
        );
    for (let i = 0; i < 5; ++i) {
        const x = random(-0.1, 1) * width,
            y = random(0.2, 0.75) * line,
            long = random(0.2, 0.42) * unit;
        drawn += `<ellipse cx="${round(x)}" cy="${round(y)}" rx="${round(long)}" ry="${round(long * 0.07)}" fill="${sky[2]}" opacity=".22"/>`;
    }
    drawn += ridge(
        width,
        height,
        line - unit * 0.13,
        unit * 0.08,
        random,
        shade([mix(sky[1], sky[2], 0.35), tint(0.2)]),
    );
    far.forEach((silhouette, i) => {
        const size = unit * random(0.2, 0.3),
            x = width * (0.16 + 0.34 * i + random(-0.06, 0.06));
        drawn += flat(silhouette, x, line - unit * 0.1 - size * 0.36, size, tint(0.28));
    });
    drawn += ridge(width, height, line - unit * 0.02, unit * 0.045, random, shade([tint(0.34), tint(0.62)]));
    near.forEach((silhouette, i) => {
        const size = unit * random(0.24, 0.36),
            x = width * [0.07, 0.94, 0.3][i];
        drawn += flat(silhouette, x, line + unit * 0.05 - size * 0.36, size, tint(0.64));
    });
    drawn += ridge(width, height, line + unit * 0.08, unit * 0.03, random, shade([tint(0.72), dark]));
    return drawn;
}

const vignette = (width, height, alpha = 0.6) =>
    box(
        0,
        0,
        width,
        height,
        0,
        halo(
            [
                ['#000', 0.45, 0],
                ['#000', 1, alpha],
            ],
            0.5,
            0.46,
            0.78,
        ),
    );

const landscape_ = ({ place, size: [width, height] = [640, 1136], horizon, dim = 0, name }) =>
    landscape(place, width, height, { horizon, name }) +
    vignette(width, height) +
    (dim ? box(0, 0, width, height, 0, '#140b08', `opacity="${dim}"`) : '');

// The opening picture: the Lantern over the hills, the game's name, and the heroes below it. On taller displays
// the client adds mirrored strips of it: they look like more sky above, and like a reflection in water below.
function title({ lines, size: [width, height] = [640, 1136] }) {
    const middle = width / 2,
        floor = 796;
    let drawn = landscape('hearth', width, height, { horizon: 0.6, name: 'title', sun: 0.5 });
    drawn +=
        glow(middle, 236, 330, '#ffcf6a', 0.8) +
        rays(middle, 236, 700, 18, '#ffe9a8', 0.34, 0.1, 0.4) +
        box(0, 0, width, 150, 0, light([['#150e26', 0, 1], ['#150e26', 0.4, 0.7], ['#150e26', 1, 0]], 0, 0, 0, 150)) +
        figure('lantern-flame', 'gold', middle, 222, 186, { ink: 16, depth: 0.3 });
    lines.forEach((line, i) => {
        drawn += words(line, middle, 380 + i * 104, 112, ['#fffbe0', '#ffd34d', '#e06a10'], {
            width: width - 60,
            ink: 0.14,
            edge: '#3a1206',
        });
    });
    drawn += ridge(width, height, floor - 40, 8, dice('floor'), shade(['#4a2c1e', '#140a06']));
    // silhouette, hue, x, size, how far in front
    for (const [silhouette, hue, x, size, near] of [
        ['mounted-knight', 210, 492, 240, -16],
        ['archer', 105, 158, 216, -10],
        ['swordwoman', 18, 322, 276, 14],
        ['fox', 24, 62, 124, 22],
        ['owl', 262, 578, 128, 24],
    ])
        drawn +=
            `<ellipse cx="${x}" cy="${floor + near}" rx="${size * 0.4}" ry="${size * 0.06}" fill="#000" opacity=".5"/>` +
            figure(silhouette, hue, x, floor + near - size * 0.46, size, { ink: 18, depth: 0.3 });
    drawn += vignette(width, height, 0.7);
    // Small animals around a fire, at the picture's foot.
    const hearth = height - 62;
    drawn += glow(middle, hearth, 330, '#ff9a3a', 0.55) + glow(middle, hearth, 150, '#ffd98a', 0.5);
    for (const [silhouette, hue, x, size, flip] of [
        ['rabbit', 34, 78, 82],
        ['frog-prince', 105, 184, 92],
        ['campfire', 24, 320, 118],
        ['cat', 205, 452, 88, true],
        ['sitting-dog', 18, 556, 96, true],
    ])
        drawn +=
            `<ellipse cx="${x}" cy="${height - 16}" rx="${size * 0.46}" ry="7" fill="#000" opacity=".5"/>` +
            `<g transform="${flip ? `translate(${2 * x} 0) scale(-1 1)` : ''}">` +
            figure(silhouette, hue, x, height - 14 - size * 0.46, size, { ink: 18, depth: 0.3 }) +
            '</g>';
    return drawn;
}

// Dark boards with a soft light from above, for lists and shops.
function wall({ size: [width, height] = [640, 1136], hue = 22, lit = 0.3, mark }) {
    const random = dice(`wall${hue}`),
        boards = 6,
        wide = width / boards;
    let drawn = box(0, 0, width, height, 0, light([`hsl(${hue} 32% 17%)`, `hsl(${hue} 36% 8%)`], 0, 0, 0, height));
    for (let i = 0; i < boards; ++i) {
        const x = i * wide;
        drawn +=
            box(x, 0, wide, height, 0, '#fff', `opacity="${round(random(0.005, 0.04))}"`) +
            box(x, 0, 2, height, 0, '#000', 'opacity=".45"') +
            box(x + 2, 0, 1, height, 0, '#fff', 'opacity=".06"');
        for (let k = 0; k < 7; ++k) {
            const at = x + random(0.12, 0.88) * wide,
                from = random(0, height * 0.85),
                to = from + random(60, 260);
            drawn += `<path d="M${round(at)} ${round(from)}q${round(random(-7, 7))} ${round((to - from) / 2)} 0 ${round(to - from)}" fill="none" stroke="#000" stroke-opacity=".22" stroke-width="1.6"/>`;
        }
    }
    // The mark's foot fades out: most pages cover the rest of the mark, and a foot alone would look odd.
    const pale = `hsl(${hue} 45% 30%)`;
    if (mark)
        drawn += flat(
            mark,
            width / 2,
            height * 0.47,
            width * 0.86,
            shade([
                [pale, 0, 1],
                [pale, 0.55, 0.9],
                [pale, 0.9, 0],
            ]),
            'opacity=".26"',
        );
    return (
        drawn +
        box(
            0,
            0,
            width,
            height,
            0,
            halo(
                [
                    [`hsl(${hue + 8} 85% 62%)`, 0, lit],
                    [`hsl(${hue + 8} 85% 62%)`, 1, 0],
                ],
                0.5,
                0.16,
                0.7,
            ),
        ) +
        vignette(width, height, 0.62)
    );
}

// Where cards fight: a sky above, a wide floor in perspective, the place's things at the sides.
function ground({ place, size: [width, height] = [640, 1048], name = `ground${place}` }) {
    const { sky, near, floor } = PLACES[place],
        random = dice(name),
        line = height * 0.2,
        dark = mix(floor, INK, 0.62);
    let drawn = clip(
        `<rect width="${width}" height="${line + 60}"/>`,
        landscape(place, width, line * 1.42, { horizon: 0.72, name }),
    );
    const shape = `M0 ${line + 8}Q${width / 2} ${line - 18} ${width} ${line + 8}V${height}H0z`;
    drawn += `<path d="${shape}" fill="${light([mix(floor, sky[2], 0.3), floor, dark], 0, line, 0, height)}"/>`;
    let marks = '';
    for (let i = 0; i < 70; ++i) {
        const y = line + 20 + (height - line) * Math.pow(random(), 1.3),
            near01 = (y - line) / (height - line),
            long = (14 + 56 * near01) * random(0.6, 1.3);
        marks += `<ellipse cx="${round(random(0, width))}" cy="${round(y)}" rx="${round(long)}" ry="${round(long * 0.16)}" fill="${random() < 0.5 ? '#000' : '#fff'}" opacity="${round(random(0.03, 0.08))}"/>`;
    }
    const middle = line + (height - line) * 0.47;
    for (const [radius, alpha] of [
        [1, 0.14],
        [0.8, 0.1],
        [0.34, 0.14],
    ])
        marks += `<ellipse cx="${width / 2}" cy="${round(middle)}" rx="${round(width * 0.49 * radius)}" ry="${round((height - line) * 0.42 * radius)}" fill="none" stroke="#fff3cf" stroke-width="${radius === 1 ? 5 : 2.5}" opacity="${alpha}"/>`;
    marks += `<ellipse cx="${width / 2}" cy="${round(middle)}" rx="${width * 0.47}" ry="${(height - line) * 0.4}" fill="${halo(
        [
            [sky[2], 0, 0.28],
            [sky[2], 1, 0],
        ],
    )}"/>`;
    drawn += clip(`<path d="${shape}"/>`, marks);
    for (const [x, y, size, i] of [
        [0.02, 0.26, 150, 0],
        [0.98, 0.28, 150, 1],
        [-0.01, 0.62, 170, 2],
        [1.02, 0.66, 180, 0],
        [0.02, 0.97, 230, 1],
        [0.99, 0.99, 230, 2],
    ])
        drawn += flat(near[i], width * x, height * y - size * 0.3, size, mix(dark, '#000000', 0.25), 'opacity=".8"');
    return drawn + vignette(width, height, 0.55);
}

// A picture that lies over the upper end of a battle ground where a boss waits. It fades out above and below.
function lair({ place, size: [width, height] = [640, 300] }) {
    const { sky, far } = PLACES[place],
        fade = `url(#${define(`<mask id="ID"><rect width="${width}" height="${height}" fill="${shade(['#000', ['#fff', 0.25], ['#fff', 0.7], '#000'])}"/></mask>`)})`;
    return (
        `<g mask="${fade}">${landscape(place, width, height * 1.1, { horizon: 0.74, name: `lair${place}`, sun: 0.5 })}` +
        rays(width / 2, height * 0.5, width * 0.7, 16, '#ff8a5a', 0.4) +
        flat(far[0], width / 2, height * 0.42, height * 0.8, mix(sky[0], '#000000', 0.4)) +
        '</g>'
    );
}

module.exports = {
    landscape: landscape_,
    title,
    wall,
    ground,
    lair,
    PLACES,
    drawLandscape: landscape,
    vignette,
    mix,
};
