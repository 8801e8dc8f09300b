// Three pieces of music that loop without a gap: the opening, the home page, and battles.
const { Recording, pluck, flute, strings, brass, bass, drum, noise, fading, pitch } = require('../synth');

// The notes of each chord, from the lowest up.
const CHORDS = {
    Dm: ['D3', 'A3', 'D4', 'F4', 'A4'],
    Bb: ['Bb2', 'F3', 'Bb3', 'D4', 'F4'],
    F: ['F3', 'C4', 'F4', 'A4', 'C5'],
    C: ['C3', 'G3', 'C4', 'E4', 'G4'],
    Gm: ['G2', 'D3', 'G3', 'Bb3', 'D4'],
    A: ['A2', 'E3', 'A3', 'C#4', 'E4'],
    G: ['G2', 'D3', 'G3', 'B3', 'D4'],
    Em: ['E3', 'B3', 'E4', 'G4', 'B4'],
    D: ['D3', 'A3', 'D4', 'F#4', 'A4'],
    Am: ['A2', 'E3', 'A3', 'C4', 'E4'],
    E: ['E3', 'B3', 'E4', 'G#4', 'B4'],
    Bm: ['B2', 'F#3', 'B3', 'D4', 'F#4'],
};

// Plays a tune from beat `from` on. "A4:2 -:1 G4" is A for two beats, silence for one, G for one.
function sing(piece, beat, from, tune, instrument, volume, options = {}) {
    let at = from;
    for (const word of tune.trim().split(/\s+/)) {
        const [note, beats = 1] = word.split(':');
        if (note !== '-')
            piece.add(at * beat, beats * beat * (options.hold || 1.1), volume, instrument(note, 1.4), {
                attack: 0.05,
                release: 0.16,
                pan: 0.1,
                ...options,
            });
        at += Number(beats);
    }
}

function opening_music() {
    const beat = 60 / 80,
        bars = ['Dm', 'Bb', 'F', 'C', 'Dm', 'Bb', 'Gm', 'A'],
        piece = new Recording(bars.length * 4 * beat, { loop: true });
    bars.forEach((name, bar) => {
        const chord = CHORDS[name],
            at = bar * 4 * beat;
        [0, 2, 3, 4, 3, 2, 4, 3].forEach((step, i) =>
            piece.add(at + (i * beat) / 2, 2.4, 0.3, pluck(chord[step], 2.4), {
                pan: i % 2 ? 0.35 : -0.35,
                release: 0.6,
            }),
        );
        chord
            .slice(1, 4)
            .forEach((note, i) =>
                piece.add(at, 4.4 * beat, 0.085, strings(note), { attack: 0.9, release: 0.9, pan: (i - 1) * 0.4 }),
            );
        piece.add(at, 3.6 * beat, 0.4, bass(chord[0]), { release: 0.5 });
    });
    sing(
        piece,
        beat,
        0,
        'A4:3 D5:1 F5:2 E5:1 D5:1 C5:3 A4:1 G4:4 A4:3 D5:1 F5:2 G5:1 F5:1 D5:2 Bb4:2 C#5:4',
        flute,
        0.17,
    );
    return piece.echo(0.5, 1.5, 0.8);
}

// The theme, a quiet part, and a lively one that ends on the dominant and so leads back to the theme.
function home_music() {
    const beat = 60 / 98,
        theme = 'G Em C D G Bm C D Em C G D Em C D G'.split(' '),
        quiet = 'C Bm Am Em C G Am D'.split(' '),
        lively = 'G D Em Bm C G Am D'.split(' '),
        bars = [...theme, ...quiet, ...lively],
        quietBar = theme.length,
        livelyBar = quietBar + quiet.length,
        piece = new Recording(bars.length * 4 * beat, { loop: true });
    bars.forEach((name, bar) => {
        const chord = CHORDS[name],
            at = bar * 4 * beat,
            isQuiet = bar >= quietBar && bar < livelyBar,
            steps = isQuiet ? [0, 2, 4, 3] : [0, 2, 3, 4, 2, 3, 4, 3];
        steps.forEach((step, i) =>
            piece.add(at + (i * 4 * beat) / steps.length, 1.3, i ? 0.24 : 0.34, pluck(chord[step], 1.2, 0.6), {
                pan: -0.3 + (0.64 * i) / steps.length,
                release: 0.4,
            }),
        );
        (isQuiet ? [0] : [0, 2]).forEach(on =>
            piece.add(at + on * beat, 1.8 * beat, 0.4, bass(chord[0]), { release: 0.2 }),
        );
        if (bar >= 8)
            chord
                .slice(1, 4)
                .forEach(note =>
                    piece.add(at, 4.2 * beat, isQuiet ? 0.06 : 0.045, strings(note), { attack: 0.5, release: 0.6 }),
                );
        if (isQuiet && bar < livelyBar - 1) return;
        // In the last quiet bar three beats lead into the lively part.
        (isQuiet ? [2, 3, 3.5] : [1, 3]).forEach(on =>
            piece.add(at + on * beat, 0.1, 0.07, fading(noise(6500, 5000, 0.1, 0.6), 0.08), { pan: 0.3 }),
        );
        if (!isQuiet) piece.add(at, 0.3, 0.16, drum(120, 62, 0.2));
    });
    const lute = [(note, seconds) => pluck(note, seconds * 1.3, 0.35), 0.4, { attack: 0.004, hold: 1.8 }];
    sing(
        piece,
        beat,
        0,
        `B4:1.5 D5:0.5 G5:1 D5:1 E5:1.5 D5:0.5 B4:2 C5:1.5 E5:0.5 G5:1 E5:1 D5:3 -:1
        B4:1.5 D5:0.5 G5:1 A5:1 B5:1.5 A5:0.5 F#5:2 G5:1 E5:1 C5:1 E5:1 D5:3 -:1`,
        ...lute,
    );
    sing(
        piece,
        beat,
        32,
        `G5:2 B5:1 A5:1 G5:2 E5:2 D5:2 G5:1 B4:1 A4:3 -:1 G5:2 B5:1 A5:1 G5:1 E5:1 C5:2 D5:1 E5:1 F#5:1 A5:1 G5:3 -:1`,
        flute,
        0.13,
    );
    sing(
        piece,
        beat,
        quietBar * 4,
        `E5:3 G5:1 F#5:2 D5:2 C5:1 E5:1 A5:2 G5:3 F#5:1 E5:3 G5:1 B5:2 D5:2 C5:1 D5:1 E5:1 G5:1 F#5:3 -:1`,
        strings,
        0.15,
        { attack: 0.12, release: 0.3, pan: -0.1 },
    );
    sing(
        piece,
        beat,
        livelyBar * 4,
        `G5:1.5 F#5:0.5 G5:1 B4:1 A5:1.5 F#5:0.5 D5:2 G5:1.5 F#5:0.5 E5:1 B4:1 F#5:1.5 E5:0.5 D5:2
        E5:1.5 D5:0.5 C5:1 E5:1 D5:1.5 B4:0.5 G4:1 B4:1 C5:1 E5:1 A5:1 G5:1 F#5:1 E5:1 D5:1 C5:1`,
        ...lute,
    );
    sing(piece, beat, livelyBar * 4, 'B5:4 F#5:4 E5:4 D5:4 G5:4 B5:4 A5:2 C6:2 A5:3 -:1', flute, 0.09);
    return piece.echo(0.35, 1.1, 0.7);
}

// Just over a minute in three parts: attack, a quiet middle part (`breath`), and the last stand.
function battle_music() {
    const beat = 60 / 138,
        attack = 'Am Am F G Am Am F E F G Am Am F G E E'.split(' '),
        breath = 'Dm Dm Am Am F C G G Dm F E E'.split(' '),
        stand = 'Am F C G Am F E E'.split(' '),
        bars = [...attack, ...breath, ...stand],
        piece = new Recording(bars.length * 4 * beat, { loop: true });
    const drums = (at, beats, loud) =>
        beats.forEach((on, i) =>
            piece.add(at + on * beat, 0.5, (i ? 0.32 : 0.6) * loud, drum(i ? 170 : 120, i ? 74 : 46, 0.4), {
                pan: i % 2 ? 0.25 : 0,
            }),
        );
    bars.forEach((name, bar) => {
        const chord = CHORDS[name],
            at = bar * 4 * beat,
            rests = bar >= attack.length && bar < attack.length + breath.length,
            gathers = rests && bar >= attack.length + 8;
        if (rests)
            [1, 2, 3, 4, 3, 2, 4, 3].forEach((step, i) =>
                piece.add(at + (i * beat) / 2, 1.1, 0.26, pluck(chord[step], 1, 0.5), { pan: -0.3, release: 0.3 }),
            );
        else
            [0, 0, 2, 0, 0, 2, 0, 3].forEach((step, i) =>
                piece.add(at + (i * beat) / 2, beat * 0.42, i % 3 ? 0.2 : 0.28, strings(chord[step]), {
                    attack: 0.012,
                    release: 0.07,
                    pan: -0.25,
                }),
            );
        // In the last four bars of the quiet part, each bar has more drum beats than the bar before.
        if (gathers) drums(at, [0, 1, 1.5, 2, 2.5, 3, 3.25, 3.5, 3.75].slice(0, 3 + 2 * (bar % 4)), 0.75);
        else drums(at, rests ? [0, 2] : [0, 1.5, 2, 3, 3.5], rests ? 0.6 : 1);
        if (!rests)
            [0.5, 1, 2.5, 3.25, 3.75].forEach(on =>
                piece.add(at + on * beat, 0.06, 0.08, fading(noise(7000, 5000, 0.05, 0.6), 0.05), { pan: 0.35 }),
            );
        if (rests || bar >= attack.length)
            chord
                .slice(1, 4)
                .forEach((note, i) =>
                    piece.add(at, 4.2 * beat, 0.05, strings(note), { attack: 0.3, release: 0.4, pan: (i - 1) * 0.4 }),
                );
        piece.add(at, 2 * beat, 0.35, bass(chord[0])).add(at + 2 * beat, 2 * beat, 0.3, bass(chord[0]));
        if (bar % 4 === 0 && !rests) piece.add(at, 1.4, 0.12, fading(noise(5000, 3000, 1.4, 0.8), 1.3), { pan: -0.1 });
    });
    // Violins double the horns an octave higher: a phone's small loudspeaker hardly plays lower notes.
    const horns = [brass, 0.18, { attack: 0.03, pan: 0.2 }],
        violins = [note => strings(2 * pitch(note)), 0.14, { attack: 0.03, pan: -0.2 }];
    const charge = `A4:3 C5:1 E5:3 D5:1 C5:2 A4:2 B4:2 D5:2 A4:3 C5:1 E5:2 G5:2 F5:2 E5:1 C5:1 B4:4
        A4:2 C5:2 B4:2 D5:2 C5:2 E5:2 A5:4 A5:2 F5:2 G5:2 D5:2 E5:6 -:2`;
    for (const voice of [horns, violins]) sing(piece, beat, 0, charge, ...voice);
    sing(
        piece,
        beat,
        attack.length * 4,
        `A4:1 D5:2 E5:1 F5:2 E5:1 D5:1 C5:3 B4:1 A4:4 A4:1 C5:2 F5:1 E5:2 D5:1 C5:1 D5:3 E5:1 B4:4
        D5:1 F5:1 A5:2 C6:2 A5:1 F5:1 G#5:3 F5:1 E5:3 -:1`,
        flute,
        0.2,
    );
    sing(
        piece,
        beat,
        (attack.length + breath.length) * 4,
        'A5:2 E5:1 A5:1 C6:2 A5:2 G5:2 E5:1 G5:1 B5:2 G5:2 C6:1 B5:1 A5:2 A5:1 G5:1 F5:2 E5:2 G#5:1 B5:1 E5:3 -:1',
        ...horns,
    );
    return piece.echo(0.3, 1, 0.65);
}

module.exports = { opening_music, home_music, battle_music };
