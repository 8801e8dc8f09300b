// Makes the game's sounds by name: taps, coins, blades and spells. The music is in music.js.
const { Recording, bell, strings, brass, drum, noise, slide, swell, fading } = require('../synth');

const record = (seconds, fill, room = 0.25) => {
    const recording = new Recording(seconds);
    fill(recording);
    return recording.echo(room).carry();
};
const chimes =
    (notes, gap, seconds = 1, instrument = bell) =>
    recording =>
        notes.forEach((note, i) =>
            recording.add(i * gap, seconds, 0.5, instrument(note, seconds), { release: seconds * 0.4 }),
        );
// Chords of brass, each as [start, seconds, notes...], with a drum at the beginning and at the last chord.
const fanfare = (notes, length) => recording => {
    for (const [at, seconds, ...chord] of notes)
        for (const note of chord)
            recording.add(at, seconds, 0.3, brass(note), { attack: 0.02, release: seconds > 1 ? seconds * 0.6 : 0.12 });
    recording.add(0, 0.8, 0.5, drum()).add(notes.at(-1)[0], length - notes.at(-1)[0], 0.6, drum(130, 46, 0.9));
};

// The sound of a hit, for each school of spells. It begins when the picture shows the hit, so blows come at once.
const hits = {
    flame: r => r.add(0, 0.7, 1, fading(noise(900, 220, 0.6, 0.7), 0.6)).add(0, 0.5, 0.7, drum(120, 50, 0.4)),
    blade: r =>
        r
            .add(0, 0.16, 0.8, swell(noise(5200, 2600, 0.15, 0.25), 0.16))
            .add(0.05, 0.6, 0.35, bell(2300, 0.5))
            .add(0.05, 0.5, 0.22, bell(3170, 0.4)),
    shield: r =>
        r
            .add(0, 0.4, 0.9, drum(180, 80, 0.3))
            .add(0, 0.7, 0.4, bell(620, 0.6))
            .add(0, 0.6, 0.25, bell(905, 0.4)),
    hunt: r => r.add(0, 0.08, 0.5, swell(noise(2600, 4800, 0.08, 0.3), 0.08)).add(0.01, 0.35, 1, drum(240, 90, 0.22)),
    shadow: r =>
        r
            .add(0, 0.18, 0.8, swell(noise(3800, 900, 0.18, 0.35), 0.18))
            .add(0.08, 0.5, 0.5, fading(slide(190, 60, 0.4), 0.4)),
    tide: r =>
        r
            .add(0, 0.7, 1, swell(noise(500, 1900, 0.6, 0.8), 0.7, 0.2))
            .add(0.05, 0.3, 0.4, fading(slide(320, 760, 0.2), 0.25)),
    frost: r =>
        [2093, 2637, 3136, 2349, 3951].forEach((note, i) => r.add(i * 0.035, 0.6, 0.3, bell(note, 0.4))) ||
        r.add(0, 0.2, 0.5, fading(noise(6000, 3000, 0.2, 0.4), 0.15)),
    storm: r =>
        r
            .add(0, 0.09, 1, fading(noise(6000, 1400, 0.09, 0.6), 0.1))
            .add(0.04, 1.1, 0.9, fading(noise(240, 70, 0.9, 0.9), 0.9))
            .add(0.04, 0.9, 0.6, drum(110, 38, 0.8)),
    light: r =>
        ['C6', 'E6', 'G6', 'C7'].forEach((note, i) => r.add(i * 0.03, 0.9, 0.32, bell(note, 0.8))) ||
        r.add(0, 0.4, 0.3, swell(noise(3000, 6000, 0.4, 0.5), 0.4)),
    wild: r =>
        r
            .add(0, 0.22, 0.9, swell(noise(1800, 700, 0.22, 0.4), 0.22))
            .add(0.1, 0.2, 0.8, swell(noise(1500, 600, 0.2, 0.4, 'second'), 0.2))
            .add(0.05, 0.4, 0.6, drum(150, 70, 0.3)),
    venom: r =>
        [180, 240, 150, 300, 210].forEach((from, i) =>
            r.add(i * 0.07, 0.16, 0.6, fading(slide(from, from * 2.1, 0.12), 0.14)),
        ) || r.add(0, 0.5, 0.35, swell(noise(2400, 1200, 0.5, 0.5), 0.5)),
    stone: r =>
        [0, 0.07, 0.16].forEach((at, i) =>
            r
                .add(at, 0.5, 1 - i * 0.25, drum(120 - i * 14, 42, 0.3))
                .add(at, 0.3, 0.9 - i * 0.2, fading(noise(1500 - i * 250, 600, 0.2, 0.5, `gravel${i}`), 0.25)),
        ) ||
        r.add(0, 0.6, 0.5, fading(noise(420, 160, 0.5, 0.9), 0.5)),
    star: r =>
        ['A5', 'E6', 'B6', 'C#7'].forEach((note, i) => r.add(i * 0.05, 0.9, 0.3, bell(note, 0.7))) ||
        r.add(0, 0.5, 0.4, fading(slide(1400, 300, 0.4), 0.4)),
    grave: r =>
        r
            .add(0, 0.9, 0.6, swell(slide(140, 92, 0.9), 0.9, 0.2))
            .add(0, 0.9, 0.5, swell(slide(148, 99, 0.9), 0.9, 0.2))
            .add(0, 0.9, 0.35, swell(slide(560, 368, 0.9), 0.9, 0.2))
            .add(0, 0.9, 0.3, swell(slide(843, 554, 0.9), 0.9, 0.2))
            .add(0, 0.9, 0.2, swell(slide(1260, 828, 0.9), 0.9, 0.2))
            .add(0, 0.8, 0.5, swell(noise(700, 300, 0.8, 0.3), 0.8)),
    revel: r =>
        r
            .add(0, 0.12, 0.8, fading(noise(3000, 1500, 0.1, 0.6), 0.1))
            .add(0.02, 0.25, 0.5, fading(slide(420, 980, 0.2), 0.25))
            .add(0.16, 0.25, 0.4, fading(slide(500, 1240, 0.2), 0.25)),
};
const keys = {
    flame: 'D4',
    blade: 'G4',
    shield: 'C4',
    hunt: 'A4',
    shadow: 'D4',
    tide: 'F4',
    frost: 'B4',
    storm: 'E4',
    light: 'C5',
    wild: 'G4',
    venom: 'E4',
    stone: 'A3',
    star: 'F#4',
    grave: 'C4',
    revel: 'C5',
};
// The sound before a spell: rising noise and a chord, in the school's own key.
const cast = school =>
    record(
        0.8,
        r => {
            r.add(
                0,
                0.6,
                0.55,
                swell(noise(school === 'stone' || school === 'grave' ? 240 : 700, 2600, 0.6, 0.4, school), 0.6, 0.7),
            );
            const root = require('../synth').pitch(keys[school]),
                third = ['shadow', 'venom', 'grave', 'storm'].includes(school) ? 1.189 : 1.26;
            [1, third, 1.498, 2].forEach((part, i) => r.add(0.06 * i, 0.7 - 0.06 * i, 0.2, bell(root * part * 2, 0.6)));
        },
        0.4,
    );

const killing = (notes, low) =>
    record(
        1.3,
        r => {
            notes.forEach((note, i) => r.add(i * 0.09, 0.6, 0.4, brass(note), { attack: 0.015, release: 0.3 }));
            r.add(0, 0.8, 0.8, drum(low, 44, 0.6));
        },
        0.35,
    );

const sounds = {
    click: () =>
        record(
            0.09,
            r =>
                r
                    .add(0, 0.08, 0.6, fading(slide(920, 620, 0.05), 0.07))
                    .add(0, 0.03, 0.2, fading(noise(3200, 2000, 0.03, 0.7), 0.03)),
            0.05,
        ),
    open: () =>
        record(
            0.35,
            r => r.add(0, 0.26, 0.5, swell(noise(900, 2600, 0.24, 0.5), 0.26)).add(0.05, 0.25, 0.25, bell('G5', 0.2)),
            0.15,
        ),
    page: () =>
        record(
            0.3,
            r =>
                r
                    .add(0, 0.2, 0.6, swell(noise(1600, 4200, 0.2, 0.5), 0.2))
                    .add(0.1, 0.16, 0.3, swell(noise(3000, 1500, 0.16, 0.6, 'back'), 0.16)),
            0.1,
        ),
    strengthen: () =>
        record(1.1, r => {
            r.add(0, 0.4, 0.7, drum(190, 80, 0.3));
            chimes(['C5', 'E5', 'G5', 'C6'], 0.07, 0.8)(r);
        }),
    gold_drop: () =>
        record(0.5, r => [2350, 3140, 2790].forEach((f, i) => r.add(i * 0.06, 0.35, 0.4 - i * 0.08, bell(f, 0.25)))),
    coins: () =>
        record(0.9, r =>
            [2350, 3140, 2790, 3520, 2630, 3310, 2960, 3730].forEach((f, i) =>
                r.add(i * 0.065, 0.35, 0.35, bell(f, 0.22)),
            ),
        ),
    draw_friend: () =>
        record(1.4, r => {
            r.add(0.1, 0.5, 0.6, bell(1900, 0.4)).add(0.11, 0.5, 0.4, bell(2540, 0.35));
            chimes(['F5', 'A5', 'C6', 'F6'], 0.12, 0.9)(r);
        }),
    card_flash: () =>
        record(0.7, r =>
            r.add(0, 0.5, 0.5, swell(noise(1200, 7000, 0.5, 0.5), 0.5, 0.6)).add(0.22, 0.45, 0.4, bell('E7', 0.4)),
        ),
    draw_gem: () =>
        record(
            1.8,
            r => {
                r.add(0, 1, 0.4, swell(noise(500, 6000, 1, 0.5), 1, 0.85));
                chimes(['E6', 'G#6', 'B6', 'E7', 'G#7'], 0.08, 1)(r);
                r.add(0.9, 0.9, 0.6, bell('E6', 0.9));
            },
            0.4,
        ),
    skill_up: () => record(1.2, chimes(['D5', 'F#5', 'A5', 'D6', 'F#6'], 0.08, 0.9)),
    evolve: () =>
        record(
            2.2,
            r => {
                // The drum at 0.6 seconds sounds when the screen shows the hero's new form.
                r.add(0, 0.7, 0.5, swell(noise(300, 5000, 0.7, 0.5), 0.7, 0.85));
                ['C4', 'G4', 'C5', 'E5'].forEach(n => r.add(0.1, 2, 0.2, strings(n), { attack: 0.5, release: 0.7 }));
                r.add(0.6, 0.9, 0.6, drum(160, 50, 0.7));
                ['C6', 'E6', 'G6', 'C7'].forEach((n, i) => r.add(0.6 + i * 0.05, 1.4, 0.35, bell(n, 1.2)));
            },
            0.45,
        ),
    reward: () => record(1.3, chimes(['G5', 'C6', 'E6', 'G6'], 0.1, 1)),
    level_up: () =>
        record(
            1.9,
            fanfare(
                [
                    [0, 0.16, 'G4', 'C5'],
                    [0.16, 0.16, 'C5', 'E5'],
                    [0.32, 1.2, 'E5', 'G5', 'C6'],
                ],
                1.9,
            ),
            0.35,
        ),
    tick: () => record(0.06, r => r.add(0, 0.05, 0.5, fading(slide(1500, 1200, 0.04), 0.05)), 0),
    // The screen's doors close within 0.4 seconds.
    doors: () =>
        record(1, r =>
            r
                .add(0, 0.5, 0.5, swell(noise(180, 320, 0.5, 0.5), 0.5))
                .add(0, 0.5, 0.35, swell(noise(800, 1500, 0.5, 0.25, 'hinge'), 0.5))
                .add(0.4, 0.6, 1, drum(110, 38, 0.5))
                .add(0.4, 0.2, 0.9, fading(noise(1400, 500, 0.15, 0.6, 'slam'), 0.18))
                .add(0.42, 0.5, 0.4, bell(620, 0.4)),
        ),
    battle_horn: () =>
        record(
            1.6,
            r =>
                [
                    ['D3', 'A3'],
                    ['D4', 'A4'],
                ].forEach((chord, i) =>
                    chord.forEach(note =>
                        r.add(i * 0.35, 1.2 - i * 0.1, 0.4, brass(note), { attack: 0.08, release: 0.4 }),
                    ),
                ),
            0.45,
        ),
    // The swing of a blade, the blow, and ringing armour.
    critical: () =>
        record(
            0.9,
            r =>
                r
                    .add(0, 0.06, 0.7, swell(noise(5600, 1800, 0.06, 0.3), 0.06))
                    .add(0.01, 0.7, 1, drum(260, 58, 0.6))
                    .add(0.01, 0.45, 1.2, fading(noise(2600, 420, 0.4, 0.6), 0.5))
                    .add(0.01, 0.7, 0.3, bell(740, 0.7))
                    .add(0.01, 0.6, 0.22, bell(1130, 0.6)),
            0.35,
        ),
    dodge: () => record(0.3, r => r.add(0, 0.26, 0.7, swell(noise(1400, 4600, 0.24, 0.3), 0.26))),
    card_death: () =>
        record(1.2, r =>
            r
                .add(0, 0.9, 0.5, fading(slide(330, 82, 0.8), 0.9))
                .add(0, 0.9, 0.3, fading(slide(392, 98, 0.8), 0.9))
                .add(0.1, 0.8, 0.5, swell(noise(1600, 300, 0.8, 0.6), 0.8)),
        ),
    help: () =>
        record(
            1.1,
            r => {
                r.add(0, 0.9, 0.25, swell(noise(1800, 4200, 0.9, 0.4), 0.9));
                chimes(['E5', 'A5', 'C#6', 'E6'], 0.09, 0.8)(r);
            },
            0.4,
        ),
    first_kill: () => killing(['D4', 'A4'], 150),
    double_kill: () => killing(['D4', 'F4', 'A4'], 150),
    killing_3: () => killing(['D4', 'A4', 'D5'], 150),
    killing_7: () => killing(['E4', 'B4', 'E5'], 140),
    killing_11: () => killing(['F4', 'C5', 'F5'], 130),
    killing_15: () => killing(['G4', 'D5', 'G5', 'B5'], 120),
    perfect_kill: () => killing(['A4', 'C#5', 'E5', 'A5'], 110),
    victory: () =>
        record(
            4,
            fanfare(
                [
                    [0, 0.18, 'G4', 'C5'],
                    [0.2, 0.18, 'G4', 'C5'],
                    [0.4, 0.18, 'G4', 'C5'],
                    [0.6, 0.5, 'C5', 'E5', 'G5'],
                    [1.15, 0.3, 'B4', 'D5', 'G5'],
                    [1.5, 2.3, 'C5', 'E5', 'G5', 'C6'],
                ],
                4,
            ),
            0.4,
        ),
    defeat: () =>
        record(
            4,
            r =>
                [
                    ['A4', 'C4'],
                    ['G4', 'B3'],
                    ['F4', 'A3'],
                    ['E4', 'G#3', 'E3'],
                ].forEach((chord, i) =>
                    chord.forEach(note =>
                        r.add(i * 0.5, i === 3 ? 2.3 : 0.6, 0.3, strings(note), {
                            attack: 0.08,
                            release: i === 3 ? 1.4 : 0.3,
                        }),
                    ),
                ),
            0.5,
        ),
    'effect2.ogg': () => record(0.6, chimes(['A5', 'E6'], 0.1, 0.5)),
};

// Loudness in dB: the more important, the louder. All hits have the same level, below that of `critical`.
const LEVELS = {
    critical: -12.5,
    evolve: -13.5,
    level_up: -13.5,
    victory: -14,
    draw_gem: -14.5,
    perfect_kill: -14,
    killing_15: -14.5,
    killing_11: -15,
    killing_7: -15.5,
    killing_3: -16,
    double_kill: -16,
    first_kill: -16.5,
    battle_horn: -16,
    defeat: -16,
    reward: -16.5,
    strengthen: -17,
    skill_up: -17,
    draw_friend: -17,
    help: -18.5,
    card_death: -18,
    coins: -20,
    gold_drop: -21,
    dodge: -21,
    open: -23,
    page: -23,
    click: -28,
    tick: -30,
    opening_music: -19,
    battle_music: -20.5,
    home_music: -21.5,
};
const [HIT, CAST, OTHERS] = [-18, -21, -18];

function make(name) {
    const music = require('./music'),
        [, school, part] = name.match(/^(\w+)_(cast|hit)$/) || [];
    if (hits[school]) return part === 'cast' ? cast(school).wav(CAST) : record(1.3, hits[school]).wav(HIT);
    const piece = music[name] || sounds[name];
    if (!piece) throw new Error(`there is no sound "${name}"`);
    return piece().wav(LEVELS[name] ?? OTHERS);
}

const names = () => [
    ...Object.keys(sounds),
    ...Object.keys(require('./music')),
    ...Object.keys(hits).flatMap(school => [`${school}_cast`, `${school}_hit`]),
];

module.exports = { make, names };
