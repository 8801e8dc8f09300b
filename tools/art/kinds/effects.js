// Animations: how a silhouette and its light move from the first frame to the last.
const { INK, shade, light, box, disc, glow, oval, rays, turned, figure, words, dice, round } = require('../draw');

const ease = t => 1 - (1 - t) * (1 - t) * (1 - t);
const wave = t => Math.sin(t * 2 * Math.PI);
const hump = t => Math.sin(Math.min(1, Math.max(0, t)) * Math.PI);
const bright = (hue, lightness = 72) => `hsl(${hue} 92% ${lightness}%)`;

const ring = (radius, thick, colour, alpha) =>
    thick > 0.3 && alpha > 0.02
        ? `<circle r="${round(radius)}" fill="none" stroke="${colour}" stroke-width="${round(thick)}" opacity="${round(
              alpha,
          )}"/>`
        : '';
const star = (size, fill, alpha = 1) =>
    `<path d="M0 ${round(-size)}Q${round(size * 0.14)} ${round(-size * 0.14)} ${round(size)} 0Q${round(
        size * 0.14,
    )} ${round(size * 0.14)} 0 ${round(size)}Q${round(-size * 0.14)} ${round(size * 0.14)} ${round(-size)} 0Q${round(
        -size * 0.14,
    )} ${round(-size * 0.14)} 0 ${round(-size)}z" fill="${fill}" opacity="${round(alpha)}"/>`;

// Sparks that fly outwards, or inwards if `t` falls. `name` seeds their paths, so that all frames show the same paths.
function sparks(name, t, reach, colour, { count = 14, size = 9, spin = 0 } = {}) {
    const random = dice(name);
    return [...Array(count)]
        .map((_, i) => {
            const angle = ((i + random(-0.35, 0.35)) / count) * 2 * Math.PI + spin * t,
                far = random(0.5, 1) * reach,
                late = random(0, 0.25);
            const own = (t - late) / (1 - late);
            if (own <= 0 || own >= 1) return '';
            return turned(
                star(size * random(0.5, 1.1) * (1 - own * 0.6), i % 3 ? colour : '#fff'),
                Math.cos(angle) * far * ease(own),
                Math.sin(angle) * far * ease(own),
                own * 120,
                1,
                Math.min(1, (1 - own) * 1.8),
            );
        })
        .join('');
}

// Draws a silhouette. Two kinds of sunbursts become light without an outline.
const body = (silhouette, hue, size) =>
    /^sun(beams|-radiations)$/.test(silhouette)
        ? rays(0, 0, size * 0.62, 8, bright(hue, 88), 1, 0, 0.3) +
          star(size * 0.56, '#fff') +
          glow(0, 0, size * 0.4, bright(hue, 84), 0.9)
        : figure(silhouette, hue, 0, 0, size, { shadow: 0 });

// Each motion draws a frame around (0, 0) for the time `t` from 0 to 1. `r`: half the frame's width; `high`: its height.
const motions = {
    burst({ silhouette, hue, id }, t, r) {
        const size = r * 1.2 * (0.45 + 0.55 * ease(Math.min(1, t * 2.4)));
        return (
            glow(0, 0, r * 0.95 * (0.5 + ease(t) * 0.5), bright(hue), (1 - t) * 0.85) +
            rays(0, 0, r * (0.4 + 0.6 * ease(t)), 12, bright(hue, 84), (1 - t) * 0.7, t, 0.3) +
            ring(r * (0.25 + 0.68 * ease(t)), r * 0.14 * (1 - t), bright(hue, 80), 1 - t) +
            (t < 0.25 ? disc(0, 0, r * 0.55 * (1 - t * 3), '#fff', `opacity="${round(0.9 - t * 3)}"`) : '') +
            (silhouette
                ? turned(
                      body(silhouette, hue, size),
                      0,
                      0,
                      (t - 0.3) * 14,
                      1,
                      t < 0.55 ? 1 : Math.max(0, 1 - (t - 0.55) / 0.42),
                  )
                : '') +
            sparks(id, t, r * 0.94, bright(hue, 76), { size: r * 0.1 })
        );
    },
    // A silhouette flies upwards, a tail of light behind it.
    fly({ silhouette, hue, id, turn = 0 }, t, r) {
        const random = dice(id + Math.floor(t * 99));
        const tail = [...Array(5)]
            .map((_, i) =>
                glow(
                    wave(t + i / 5) * r * 0.06,
                    r * (0.12 + i * 0.17),
                    r * (0.42 - i * 0.06),
                    bright(hue, 66),
                    0.6 - i * 0.1,
                ),
            )
            .join('');
        const bits = [...Array(5)]
            .map(() =>
                turned(star(r * random(0.05, 0.1), bright(hue, 85)), random(-0.28, 0.28) * r, random(0.1, 0.9) * r, 0),
            )
            .join('');
        return (
            tail +
            bits +
            turned(figure(silhouette, hue, 0, 0, r * 0.98, { shadow: 0 }), 0, -r * 0.36, turn + wave(t) * 5)
        );
    },
    // A star flies upwards, its light trailing behind it.
    comet({ hue, id }, t, r) {
        const random = dice(id + Math.floor(t * 99)),
            head = -r * 0.5;
        const trail = (wide, colour, alpha) =>
            `<path d="M${round(-wide)} ${round(head)}Q0 ${round(head - wide * 1.6)} ${round(wide)} ${round(
                head,
            )}Q${round(wide * 0.5)} ${round(r * 0.3)} 0 ${round(r * 0.96)}Q${round(-wide * 0.5)} ${round(
                r * 0.3,
            )} ${round(-wide)} ${round(head)}z" fill="${light(
                [
                    [colour, 0, alpha],
                    [colour, 0.45, alpha * 0.6],
                    [colour, 1, 0],
                ],
                0,
                head,
                0,
                r * 0.96,
            )}"/>`;
        const bits = [...Array(6)]
            .map(() =>
                turned(star(r * random(0.05, 0.11), '#fff', 0.9), random(-0.2, 0.2) * r, random(-0.1, 0.8) * r, 0),
            )
            .join('');
        return (
            glow(0, head, r * 0.48, bright(hue, 66), 0.9) +
            [0.3, 0.24, 0.18, 0.12].map(wide => trail(r * wide, bright(hue, 64), 0.34)).join('') +
            [0.1, 0.06].map(wide => trail(r * wide, '#fff', 0.5)).join('') +
            bits +
            turned(star(r * 0.46, bright(hue, 86)), 0, head, 45, 0.55) +
            turned(star(r * (0.44 + 0.05 * wave(t)), '#fff'), 0, head, 0)
        );
    },
    // A crooked ray from the lower to the upper edge of a tall frame.
    beam({ hue, id }, t, r, high) {
        const random = dice(id + Math.round(t * 8)),
            points = [...Array(11)].map((_, i) => [i % 10 ? random(-0.5, 0.5) * r : 0, high / 2 - (i / 10) * high]);
        const path = points.map(([x, y], i) => `${i ? 'L' : 'M'}${round(x)} ${round(y)}`).join('');
        const line = (thick, colour, alpha) =>
            `<path d="${path}" fill="none" stroke="${colour}" stroke-width="${thick}" stroke-linejoin="round" opacity="${alpha}"/>`;
        return (
            line(r * 0.72, bright(hue, 60), 0.16) +
            line(r * 0.42, bright(hue, 66), 0.35) +
            line(r * 0.2, bright(hue, 80), 0.95) +
            line(r * 0.08, '#fff', 1) +
            points
                .slice(1, -1)
                .map(([x, y], i) => (i % 3 ? '' : turned(star(r * 0.3, '#fff', 0.9), x, y, 0)))
                .join('')
        );
    },
    // Dust that is thrown up on both sides.
    puff({ id, hue }, t, r, high) {
        const random = dice(id);
        const clouds = [...Array(16)].map(() => {
            const way = random(-1, 1),
                size = high * random(0.12, 0.22) * (0.6 + ease(t) * 0.6),
                up = random(0.1, 0.4) * (1.2 - Math.abs(way));
            return [way * (r - high * 0.3) * ease(t), high * (0.26 - up * ease(t)), size];
        });
        const layer = (grow, lift, colour) =>
            clouds.map(([x, y, size]) => disc(x, y - size * lift, size * grow, colour)).join('');
        return `<g opacity="${round(Math.min(1, t * 8) * (1 - t * t) * 0.85)}">${layer(
            1,
            0,
            `hsl(${hue} 22% 62%)`,
        )}${layer(0.8, 0.18, `hsl(${hue} 34% 84%)`)}</g>`;
    },
    pulse({ silhouette, hue, id }, t, r) {
        const beat = (1 - Math.cos(t * 2 * Math.PI)) / 2;
        return (
            glow(0, 0, r * 0.98, bright(hue), 0.25 + 0.45 * beat) +
            figure(silhouette, hue, 0, 0, r * (1.34 + 0.14 * beat), { shadow: 0, ink: 26 })
        );
    },
    // A ring on the ground with rising light.
    floor({ hue }, t, r, high) {
        const beat = (1 - Math.cos(t * 2 * Math.PI)) / 2,
            wide = r * 0.72;
        return (
            oval(0, -high * 0.26, r * 1.9, high * 0.62, bright(hue), 0.5 + 0.25 * beat) +
            '<g transform="scale(1 .26)">' +
            glow(0, 0, r * 0.98, bright(hue), 0.9) +
            ring(wide, r * 0.12, bright(hue, 84), 1) +
            ring(r * (0.74 + 0.2 * beat), r * 0.07, bright(hue, 66), 1 - beat) +
            '</g>'
        );
    },
    // Two arrows that point at what stands between them.
    beckon({ silhouette, hue }, t, r) {
        const away = r * (0.8 - 0.1 * Math.abs(wave(t / 2)));
        return [-1, 1]
            .map(side =>
                turned(
                    figure(silhouette, hue, 0, 0, r * 0.4, { plain: true, shadow: 0, ink: 30 }),
                    side * away,
                    0,
                    side * 90,
                ),
            )
            .join('');
    },
    // A pulsing rim of light.
    border({ hue }, t, r, high) {
        const beat = (1 - Math.cos(t * 2 * Math.PI)) / 2,
            rim = (thick, colour, alpha) =>
                `<rect x="${10 - r}" y="${10 - high / 2}" width="${2 * r - 20}" height="${
                    high - 20
                }" rx="16" fill="none" stroke="${colour}" stroke-width="${round(thick)}" opacity="${round(alpha)}"/>`;
        return (
            rim(10 + 8 * beat, bright(hue, 62), 0.3) + rim(7 + 3 * beat, bright(hue, 66), 0.8) + rim(2.5, '#fffbe0', 1)
        );
    },
    shake({ silhouette, hue, id }, t, r) {
        const tilt = t < 0.5 ? wave(t * 4) * 11 * hump(t * 2) : 0,
            hop = t < 0.5 ? Math.abs(wave(t * 2)) * r * 0.1 : 0;
        return (
            glow(0, 0, r * 0.98, bright(hue), 0.45 + 0.2 * wave(t)) +
            turned(figure(silhouette, hue, 0, 0, r * 1.36, { shadow: 0 }), 0, -hop, tilt) +
            sparks(id, t, r * 0.95, bright(hue, 80), { count: 9, size: r * 0.12 })
        );
    },
    walk({ silhouette, hue }, t, r) {
        const step = (t * 6) % 1,
            side = Math.floor(t * 6) % 2 ? 1 : -1;
        return (
            `<ellipse cy="${round(r * 0.78)}" rx="${round(r * (0.5 - 0.1 * hump(step)))}" ry="${round(
                r * 0.08,
            )}" fill="#000" opacity=".35"/>` +
            turned(
                figure(silhouette, hue, 0, 0, r * 1.4, { shadow: 0 }),
                0,
                -hump(step) * r * 0.12,
                side * 5 * hump(step),
            )
        );
    },
    turn: ({ silhouette, hue }, t, r) => turned(figure(silhouette, hue, 0, 0, r * 1.3, { shadow: 0 }), 0, 0, t * 360),
    bounce: ({ silhouette, hue, turn = 0 }, t, r) =>
        turned(
            figure(silhouette, hue, 0, 0, r * 1.2, { shadow: 0 }),
            0,
            -Math.abs(wave(t / 2)) * r * 0.32 + r * 0.16,
            turn,
        ),
    gather({ silhouette, hue, id }, t, r) {
        return (
            glow(0, 0, r * (0.3 + 0.55 * t), bright(hue), 0.15 + 0.75 * t) +
            ring(r * (0.95 - 0.85 * ease(t)), r * 0.07, bright(hue, 82), t * 0.9) +
            turned(body(silhouette, hue, r * 1.25), 0, 0, -t * 200, 1.1 - 0.75 * t, Math.min(1, t * 2.5)) +
            sparks(id, 1 - t, r * 0.96, bright(hue, 80), { count: 18, size: r * 0.12, spin: 2.4 })
        );
    },
    flash({ silhouette, hue, id }, t, r) {
        const on = hump(Math.pow(t, 0.6));
        return (
            rays(0, 0, r * (0.5 + 0.5 * ease(t)), 14, bright(hue, 82), on * 0.95, t * 0.8, 0.34) +
            glow(0, 0, r * 0.8, '#fff', on * 0.8) +
            glow(0, 0, r, bright(hue), on * 0.7) +
            turned(star(r * 0.72 * on, '#fff', on), 0, 0, t * 45) +
            sparks(id, t, r * 0.95, bright(hue, 80), { size: r * 0.09 })
        );
    },
    rise({ silhouette, hue, id }, t, r) {
        const random = dice(id),
            columns = [...Array(9)]
                .map(() => {
                    const x = random(-0.7, 0.7) * r,
                        own = (t * 1.3 + random()) % 1;
                    return box(
                        x - r * 0.02,
                        r * (0.85 - 1.7 * own),
                        r * 0.04,
                        r * 0.34,
                        r * 0.02,
                        shade([
                            [bright(hue, 86), 0, hump(own)],
                            [bright(hue), 1, 0],
                        ]),
                    );
                })
                .join('');
        return (
            `<ellipse cy="${round(r * 0.74)}" rx="${round(r * 0.8)}" ry="${round(r * 0.2)}" fill="${bright(
                hue,
            )}" opacity="${round(hump(t) * 0.35)}"/>` +
            glow(0, 0, r * 0.9, bright(hue), hump(t) * 0.6) +
            columns +
            turned(
                figure(silhouette, hue, 0, 0, r * 1.05, { shadow: 0 }),
                0,
                r * (0.3 - 0.5 * ease(t)),
                0,
                0.7 + 0.3 * ease(t),
                Math.min(1, t * 5, (1 - t) * 3.2),
            )
        );
    },
    swirl: ({ silhouette, hue, id }, t, r) =>
        glow(0, 0, r, bright(hue), hump(t) * 0.7) +
        [0, 1, 2]
            .map(i =>
                ring(
                    r * ((t * 1.4 + i / 3) % 1) * 0.92,
                    r * 0.05,
                    bright(hue, 80),
                    hump((t * 1.4 + i / 3) % 1) * hump(t),
                ),
            )
            .join('') +
        turned(rays(0, 0, r * 0.94, 6, bright(hue, 84), hump(t) * 0.8, 0, 0.5), 0, 0, t * 260) +
        sparks(id, t, r * 0.95, '#fff', { count: 20, size: r * 0.1, spin: 4 }),
    // A silhouette falls onto the screen, stands for a moment, and fades out unless `stays` is set.
    slam({ silhouette, hue, id, text, stays }, t, r, high) {
        const fall = Math.min(1, t / 0.22),
            gone = t > 0.8 && !stays ? (1 - t) / 0.2 : 1,
            hit = Math.max(0, (t - 0.18) / 0.5);
        const size = Math.min(r * 1.3, high * 0.62),
            room = Math.min(r, high / 2);
        return (
            (hit > 0 && hit < 1
                ? glow(0, 0, room * 0.98, bright(hue), (1 - hit) * 0.9) +
                  ring(room * (0.2 + 0.74 * ease(hit)), room * 0.09 * (1 - hit), '#fff', 1 - hit)
                : '') +
            turned(
                figure(silhouette, hue, 0, 0, size, { shadow: 0.3 }),
                0,
                text ? -high * 0.14 : 0,
                (1 - fall) * -18,
                1.3 - 0.3 * fall * fall,
                Math.min(fall * 1.4, gone),
            ) +
            (text
                ? `<g opacity="${round(Math.min(fall, gone))}">${words(
                      text,
                      0,
                      high * 0.26,
                      high * 0.3,
                      ['#fffbe0', '#ffd34d', '#e06a10'],
                      { width: r * 1.9, lean: 6 },
                  )}</g>`
                : '') +
            (hit > 0 ? sparks(id, hit, room * 0.94, bright(hue, 78), { size: room * 0.09 }) : '')
        );
    },
    fade: ({ silhouette, hue, id }, t, r) =>
        glow(0, 0, r * 0.9, INK, hump(t) * 0.7) +
        turned(
            figure(silhouette, hue, 0, 0, r * 1.1, { shadow: 0 }),
            wave(t) * r * 0.08,
            r * (0.25 - 0.55 * t),
            wave(t) * 6,
            0.8 + 0.3 * t,
            Math.min(1, t * 4, (1 - t) * 1.8),
        ),
};

const LOOPS = {
    pulse: 12,
    floor: 12,
    beckon: 10,
    border: 12,
    shake: 16,
    walk: 12,
    turn: 12,
    bounce: 10,
    fly: 6,
    comet: 6,
    beam: 4,
};
// By how many degrees these silhouettes are turned to point upwards. The other silhouettes aren't turned.
const HEADINGS = {
    'fire-tail': -125,
    'broadhead-arrow': -135,
    'thrown-daggers': -135,
    'ice-spear': -135,
    'comet-spark': -135,
    'firework-rocket': -45,
    ghost: -45,
    'water-drop': 180,
};

// One sheet: its frames side by side on one picture, and their names.
function sheet(row) {
    // `lift` is how far above its position the animation is drawn.
    const { id, motion, size, lift = 0 } = row,
        draw = motions[motion];
    if (!draw) throw new Error(`${id}: there is no motion "${motion}"`);
    const [width, height] = size || (motion === 'beam' ? [96, 392] : id.startsWith('fx_') ? [200, 200] : [220, 220]);
    const count = LOOPS[motion] || 12,
        columns = Math.min(count, Math.floor(4000 / width));
    const loops = motion in LOOPS,
        frames = [...Array(count)].map((_, i) => {
            const t = loops ? i / count : (i + 0.5) / count,
                x = (i % columns) * width,
                y = Math.floor(i / columns) * height;
            return `<svg x="${x}" y="${y}" width="${width}" height="${height}" viewBox="${-width / 2} ${
                lift - height / 2
            } ${width} ${height}">${draw({ turn: HEADINGS[row.silhouette], ...row }, t, width / 2, height)}</svg>`;
        });
    return {
        width: columns * width,
        height: Math.ceil(count / columns) * height,
        cell: [width, height],
        columns,
        content: frames.join(''),
        names: frames.map((_, i) => `${id}${String(i + 1).padStart(4, '0')}.png`),
    };
}

module.exports = { sheet, motions, HEADINGS };
