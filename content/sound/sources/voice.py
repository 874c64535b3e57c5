"""voice.py - the musical mumbles.

Nobody speaks words here.  Every character has an instrument in the throat: its overtones go
through moving vowel formants, one syllable a note, on the scale of the house.  All that makes
a character is in CAST, all that makes a mood is in MOODS; change a line and run build_voice.py.
"""
from kit import *

HOP = 64                    # samples between two control points

# ---------------------------------------------------------------- who
# root: resting note; rate: syllables a second; tract: vocal tract (above 1 = smaller head);
# tilt: dB an octave the overtones fall; even: share of the even overtones; vox: how much vowel, how much instrument;
# body: fixed resonances; reeds: detuning in cents; vib: (hertz, cents, seconds until it starts); att: attack in s;
# glide: seconds from note to note; hold: level between syllables; scoop: half-tones a note starts below itself;
# tune: the melody in steps of the scale; beat: lengths of the syllables; say: the syllables.
# Some have more:  level: dB beside the loudness of the mood, met by further passes; own: what is different in a mood;
# free: how loosely time is kept (1); rest: (syllables, seconds) from pause to pause; less: seconds off the length, for slow ones;
# shape: 'pluck' or 'swell', how a syllable goes; mouth: how closed it stays; smile: corners of the mouth; tone: how much voice beside the air;
# shake: (hertz, level, cents) of an old throat; creak: how much the voice breaks up as it runs out; sigh: air after the last note;
# gap: a whistle through the teeth on every s; laugh (in a mood): the last note shakes, so many times a second.
CAST = {
    'tavrin': dict(no=1, colour='muted trumpet, proud fourths, holds the last note', root='B3', rate=4.6, tract=0.97, tilt=3.4, even=1, vox=0.8,
                   body=[('pk', 1450, 1.6, 7), ('ls', 420, 0.7, -4)], reeds=[0], vib=(5.4, 16, 0.16), att=0.016, glide=0.022, hold=0.10, scoop=0.6, breath=0.02,
                   tune=[0, 2, 3, 2, 4, 3, 2, 3], beat=[1, 0.75, 1.25], say='ta da ra va ran do ta ri'),
    'keddo': dict(no=2, colour='clarinet, quick hops, a sly turn at the end', root='D4', rate=6.4, tract=1.0, tilt=4.0, even=0.22, vox=0.75,
                  body=[('pk', 1100, 1.2, 4)], reeds=[0], vib=(5, 5, 0.2), att=0.011, glide=0.014, hold=0.08, scoop=0.3, breath=0.03,
                  tune=[0, 1, 0, 3, 1, 2, 0, 2], beat=[1, 0.6, 0.6, 1.1], say='ke do di ka be do ki dek'),
    'pirro': dict(no=3, colour='viola with a mute, begins shyly, ends as a question', root='E4', rate=5.2, tract=1.08, tilt=4.2, even=1, vox=0.72,
                  body=[('pk', 480, 1.5, 4), ('pk', 1150, 1.8, 4), ('pk', 2300, 1.5, 2)], reeds=[0], vib=(6.0, 22, 0.09), att=0.034, glide=0.034, hold=0.20, scoop=0.5, breath=0.05,
                  tune=[1, 0, 1, 0, 2, 1, 0, 1], beat=[0.8, 0.8, 1.2, 1], say='pi ro li ne mi lo ri ne'),
    'wendel': dict(no=4, colour='bassoon, level and dry, few notes', root='E3', rate=4.4, tract=0.94, tilt=3.6, even=1, vox=0.85,
                   body=[('pk', 500, 1.6, 6), ('pk', 1180, 2.0, 4), ('ls', 220, 0.7, -3)], reeds=[0], vib=(4.8, 7, 0.2), att=0.015, glide=0.026, hold=0.10, scoop=0.2, breath=0.02,
                   tune=[0, 0, 1, 0, 0, -1, 1, 0], beat=[1, 1, 0.8, 1.2], say='wen de lo no den wa le dun'),
    'quorrin': dict(no=5, colour='soft alto saxophone, slow slides, warm vibrato', root='F#3', rate=3.9, tract=1.02, tilt=4.3, even=0.9, vox=0.8,
                    body=[('pk', 620, 1.3, 4), ('pk', 1350, 1.6, 3)], reeds=[0], vib=(5.0, 26, 0.11), att=0.030, glide=0.060, hold=0.28, scoop=1.4, breath=0.10,
                    tune=[3, 2, 1, 2, 0, 1, 2, 0], beat=[1.3, 0.8, 1, 1.1], say='ro wa lo ri mo ya lu ron'),
    'grum': dict(no=6, colour='euphonium, round and bouncing', root='B2', rate=4.7, tract=0.88, tilt=4.5, even=1, vox=0.8,
                 body=[('pk', 380, 1.2, 4), ('pk', 820, 1.4, 4)], reeds=[0], vib=(4.6, 8, 0.2), att=0.024, glide=0.030, hold=0.16, scoop=0.8, breath=0.03,
                 tune=[0, 2, 0, 1, 0, 3, 1, 0], beat=[1.2, 0.8], say='bo mum ba wo mo bum go ma'),
    'nemmet': dict(no=7, colour='ocarina with much air, sinks from note to note', root='A3', rate=3.1, tract=1.04, tilt=4.4, even=0.7, vox=0.65,
                   body=[('pk', 850, 1.0, 5)], reeds=[0], vib=(4.0, 12, 0.15), att=0.050, glide=0.085, hold=0.34, scoop=0.3, breath=0.16,
                   tune=[2, 1, 1, 0, 1, 0, -1, 0], beat=[1.3, 1, 0.9], say='ne mu lo hu me no wu lum'),
    'hesker': dict(no=8, colour='small accordion, even arcs, correct pauses', root='A3', rate=5.0, tract=0.95, tilt=3.2, even=0.85, vox=0.8,
                   body=[('pk', 1000, 1.0, 3), ('pk', 2100, 1.6, 2)], reeds=[-6, 7], vib=(5, 0, 0.2), att=0.012, glide=0.008, hold=0.12, scoop=0, breath=0.02,
                   tune=[0, 1, 2, 3, 2, 1, 0, 1], beat=[1, 1], say='he se ke ra ne ke la ses'),
    'cadmar': dict(no=9, colour='cello on the low strings, weighty', root='A2', rate=3.7, tract=0.87, tilt=3.5, even=1, vox=0.78,
                   body=[('pk', 430, 1.6, 5), ('pk', 950, 1.8, 4), ('pk', 1700, 1.6, 3), ('ls', 180, 0.7, -3)], reeds=[0], vib=(5.2, 17, 0.12), att=0.036, glide=0.045, hold=0.20, scoop=0.4, breath=0.03,
                   tune=[2, 1, 0, 1, 2, 0, 1, 0], beat=[1.2, 1, 0.9], say='ka da ma ro dar mo ga ram'),
    'fenn': dict(no=10, colour='tin whistle, skips and small trills', root='A4', rate=7.0, tract=1.22, tilt=5.6, even=0.8, vox=0.55,
                 body=[('pk', 1500, 1.0, 2), ('hs', 4000, 0.7, -4)], reeds=[0], vib=(7.5, 14, 0.05), att=0.010, glide=0.012, hold=0.08, scoop=-0.7, breath=0.07,
                 tune=[0, 2, 1, 3, 2, 4, 1, 3], beat=[0.8, 0.6, 1], say='fi ne li pi fe ti ni le'),
    'tuvrik': dict(no=11, colour='trombone with a plunger, marches, says wah', root='D3', rate=4.9, tract=0.92, tilt=3.2, even=1, vox=0.9,
                   body=[('pk', 720, 1.2, 4), ('pk', 1500, 1.6, 3), ('ls', 200, 0.7, -3)], reeds=[0], vib=(5, 8, 0.25), att=0.014, glide=0.040, hold=0.09, scoop=1.0, breath=0.02,
                   tune=[0, 2, 0, 2, 1, 3, 0, 0], beat=[1.15, 0.85], say='wa to wi ko wa va wik ta'),
    'jaspin': dict(no=12, colour='harmonica, bends its notes and wanders off', root='F#4', rate=5.6, tract=1.06, tilt=3.6, even=0.8, vox=0.7,
                   body=[('pk', 1250, 1.2, 4), ('hs', 4200, 0.7, -3)], reeds=[-2, 3], vib=(6.4, 10, 0.08), att=0.017, glide=0.030, hold=0.18, scoop=1.1, breath=0.07,
                   tune=[1, 3, 0, 2, -1, 1, 2, 0], beat=[0.9, 1.2, 0.7], say='ya pi ja we la pin jo wi'),
    'cloakroom': dict(no=15, colour='celesta with old felt, one note a coat, exactly in time', root='A4', rate=4.6, tract=1.10, tilt=6.4, even=0.5, vox=0.45,
                      body=[('pk', 820, 1.0, 3), ('pk', 1650, 2.0, 3)], reeds=[0], vib=(5.6, 6, 0.05), att=0.005, glide=0.006, hold=0.04, scoop=0, breath=0.04,
                      level=0, free=0, shape='pluck', shake=(5.8, 0.22, 14), own=dict(angry=dict(rough=0.08)),
                      tune=[0, -1, 0, -1, 1, 0, 0, -1], beat=[1, 1], say='ta ke do ti ka de to ne'),
    'boatbuilder': dict(no=16, colour='bass clarinet behind a beard, mutters on one note, then means it', root='F#2', rate=6.2, tract=0.86, tilt=4.6, even=0.3, vox=0.75,
                        body=[('ls', 260, 0.7, -3), ('pk', 780, 1.2, 7), ('hs', 2600, 0.7, -3)], reeds=[0], vib=(4.4, 8, 0.25), att=0.016, glide=0.026, hold=0.42, scoop=0.5, breath=0.05,
                        level=-0.4, mouth=0.6, own=dict(happy=dict(laugh=5.2), shout=dict(wet=0.05)),
                        tune=[0, 0, 0, 1, 0, 0, -1, 0], beat=[0.7, 0.7, 0.7, 1.5], say='mum bo mo wum bum mo bom mu'),
    'sister': dict(no=17, colour='Wendel\'s bassoon from the next room but one: nearly all breath, two notes and a rest', root='D4', rate=3.6, tract=1.08, tilt=6.2, even=0.8, vox=0.7,
                   body=[('pk', 520, 1.4, 3), ('hs', 3000, 0.7, -3)], reeds=[0], vib=(4.6, 4, 0.3), att=0.055, glide=0.030, hold=0.10, scoop=0.1, breath=0.50,
                   level=-0.4, tone=0.6, rest=(2, 0.16),
                   own=dict(sad=dict(up=-3), angry=dict(rough=0, bright=0.2, att=0.8, tone=1.3), surprised=dict(up=2, tone=1.3), sleepy=dict(up=-6),
                            whisper=dict(breath=0.6, tone=0.3), shout=dict(up=3, bright=0.2, rough=0, tone=1.6)),
                   tune=[0, 0, -1, 0, 0, -1, 0, 0], beat=[0.8, 1.1], say='hem no ha len he mo hen na'),
    'mornings': dict(no=18, colour='post horn, two quick taps and a call upwards', root='F#4', rate=7.0, tract=1.12, tilt=1.9, even=1, vox=0.6,
                     body=[('ls', 700, 0.7, -6), ('pk', 1500, 1.2, 6), ('hs', 2700, 0.7, -4)], reeds=[0], vib=(6.8, 16, 0.06), att=0.008, glide=0.010, hold=0.04, scoop=0.4, breath=0.02,
                     level=0, free=0.5, shake=(6.9, 0.15, 8), own=dict(neutral=dict(end=1.5), sleepy=dict(rate=0.6)),
                     tune=[0, 0, 3, 0, 0, 4, -1, -1], beat=[0.6, 0.6, 1.5], say='ti ti ta pi pi pa ki ke'),
    'mum_grum': dict(no=19, colour='Grum\'s tune on a big open horn, bounces, and laughs when glad', root='B3', rate=4.9, tract=0.98, tilt=3.4, even=1, vox=0.95,
                     body=[('pk', 600, 1.0, 4), ('pk', 1100, 1.2, 4)], reeds=[0], vib=(5.0, 14, 0.15), att=0.018, glide=0.030, hold=0.18, scoop=1.2, breath=0.04,
                     level=0, own=dict(neutral=dict(end=0.5), happy=dict(laugh=7)),
                     tune=[0, 2, 0, 1, 0, 3, 1, 0], beat=[1.2, 0.8], say='ha bo ma wa ha bam mo ba'),
    'mum_nemmet': dict(no=20, colour='alto flute after a night shift, sinks, then breathes out', root='F#3', rate=3.1, tract=1.08, tilt=5.8, even=0.4, vox=0.65,
                       body=[('pk', 640, 1.0, 4), ('hs', 2400, 0.7, -3)], reeds=[0], vib=(3.6, 14, 0.2), att=0.060, glide=0.090, hold=0.38, scoop=0.5, breath=0.30,
                       level=0, sigh=0.5, creak=0.2,
                       own=dict(happy=dict(up=1, rate=1.0, end=1), angry=dict(rough=0.06, bright=0.3), sleepy=dict(rate=0.62), shout=dict(up=3, bright=0.3)),
                       tune=[1, 0, 0, -1, 1, 0, -1, -1], beat=[1.4, 0.9, 1], say='mu ne lo wum no hu me lum'),
    'ferryman': dict(no=21, colour='double bass, one long stroke a word, like an oar', root='D2', rate=2.7, tract=0.84, tilt=3.4, even=1, vox=0.8,
                     body=[('pk', 300, 1.2, 4), ('pk', 640, 1.4, 5), ('pk', 1300, 1.6, 3)], reeds=[0], vib=(4.2, 12, 0.2), att=0.050, glide=0.070, hold=0.25, scoop=0.8, breath=0.05,
                     level=0, less=0.25, shape='swell', creak=0.3, own=dict(happy=dict(rate=1.05), sad=dict(up=-1, end=-2), sleepy=dict(up=-1, end=-2)),
                     tune=[0, 1, 0, 0, 2, 1, 0, 0], beat=[1.3, 0.8], say='wo ro fo ga lo mo wa rom'),
    'sailor': dict(no=22, colour='one-stringed fiddle, thin and shaky, lilts like a shanty and whistles through a gap in the teeth', root='A3', rate=5.2, tract=1.02, tilt=2.4, even=1, vox=0.6,
                   body=[('ls', 700, 0.7, -9), ('pk', 1700, 1.8, 5), ('pk', 2700, 2.0, 2)], reeds=[0], vib=(6.2, 22, 0.04), att=0.020, glide=0.035, hold=0.15, scoop=0.9, breath=0.10,
                   level=0, smile=0.14, gap=0.16, shake=(6.3, 0.40, 18), own=dict(neutral=dict(end=2.0), sad=dict(end=0.8)),
                   tune=[0, 1, 2, 0, 2, 3, 1, 0], beat=[1.3, 0.6, 1.1], say='si ha le sa yo se li ha'),
}

MODE = {'light': ['D', 'E', 'F#', 'A', 'B'], 'blue': ['D', 'E', 'F', 'A', 'Bb'], 'storm': ['D', 'F', 'G', 'A', 'C']}

# ---------------------------------------------------------------- how
# up: half-tones; wide: size of the steps; rate: speed; end: half-tones slid on the last syllable; bright: -1..1;
# att, hold, breath, vib, glide: factors or amounts; loud: loudest 200 ms in dB; fade: level lost towards the end.
MOODS = {
    'neutral':   dict(up=0, wide=1.0, rate=1.00, end=-1.5, bright=0.0, mode='light', loud=-16.5),
    'happy':     dict(up=2, wide=1.5, rate=1.14, end=2.5, bright=0.22, mode='light', att=0.85, vib=1.2, loud=-16.0),
    'sad':       dict(up=-2, wide=0.7, rate=0.70, end=-3.0, bright=-0.12, mode='blue', att=1.8, glide=1.7, vib=1.3, fall=1, fade=0.35, loud=-16.8),
    'angry':     dict(up=-1, wide=0.9, rate=1.10, end=-2.5, bright=0.50, mode='storm', att=0.5, hold=0.3, vib=0.4, glide=0.6, rough=0.22, stab=1, loud=-16.5),
    'surprised': dict(up=3, wide=1.3, rate=0.98, end=5.0, bright=0.18, mode='light', att=0.8, leap=1, loud=-15.3),
    'sleepy':    dict(up=-3, wide=0.55, rate=0.56, end=-5.0, bright=-0.15, mode='light', att=2.4, hold=1.5, glide=2.4, breath=0.10, fall=1, fade=0.5, loud=-16.5),
    'whisper':   dict(up=0, wide=0.8, rate=0.92, end=-1.0, bright=-0.1, mode='light', breath=1.0, tone=0.14, vib=0.3, loud=-18.5),
    'shout':     dict(up=5, wide=1.2, rate=0.82, end=-2.0, bright=0.60, mode='light', att=0.6, vib=1.3, rough=0.08, wet=0.22, loud=-14.8),
}
SPAN = {'short': 0.42, 'medium': 1.25, 'long': 2.55}
TAKES = {'neutral': 3, 'happy': 3}               # what is said most has more than one melody
CALLS = {'shout': 3, 'surprised': 2}             # what those who dance call out in a duel, too
DANCERS = ('tavrin', 'keddo', 'pirro', 'wendel', 'quorrin', 'grum', 'nemmet', 'tuvrik')


def clips(who):
    """(mood, length, take, file name) of all that one person says."""
    def takes(m, l):
        return CALLS[m] if m in CALLS and l == 'short' and who in DANCERS else TAKES.get(m, 1)
    return [(m, l, t, '%s_%s%s' % (m, l, '_%d' % (t + 1) if t else '')) for m in MOODS for l in SPAN for t in range(takes(m, l))]

NASAL = {'m': (250, 1000, 2200), 'n': (270, 1500, 2400)}
SLIDE = {'w': (310, 650, 2200), 'l': (370, 1250, 2600), 'r': (420, 1150, 1800), 'y': (290, 2150, 2900), 'j': (300, 2050, 2750), 'v': (330, 950, 2250)}
STOP = {'b': (350, 850, 2250), 'p': (400, 900, 2300), 'd': (330, 1700, 2600), 't': (360, 1750, 2650), 'g': (300, 1900, 2300), 'k': (330, 1950, 2400)}
AIR = {'h': 0.5, 'f': 0.5, 's': 0.45}


def steps(root, mode):
    sc = scale('D1', 'B6', MODE[mode])
    i = int(np.argmin([abs(np.log(hz(n) / hz(root))) for n in sc]))
    return lambda d: 12 * np.log2(hz(sc[i + d]) / hz(root))


def smooth(x, sec):
    w = max(3, int(sec * SR / HOP) | 1)
    k = np.hanning(w + 2)[1:-1]
    return np.convolve(np.pad(x, w // 2, 'edge'), k / k.sum(), 'valid')


def speak(who, mood, length, spread=1.0, take=0):
    """spread 1: the overtones start one after the other (a full, even wave); 0: together (a pulse, less loud for its peak)."""
    c = CAST[who]
    m = dict(MOODS[mood], **c.get('own', {}).get(mood, {}))
    r = rng('%s %s %s' % (who, mood, length) + (' %d' % take if take else ''))
    rate = c['rate'] * m['rate']
    every, rest = c.get('rest', (99, 0))
    sigh = 0 if length == 'short' or mood in ('angry', 'surprised', 'shout') else c.get('sigh', 0)
    less = 0 if length == 'short' else c.get('less', 0) + (0.35 if sigh else 0)
    n = max(1, int(round((SPAN[length] - less) / (1 / rate + rest / every))))
    if mood in ('surprised', 'happy', 'angry') and length == 'short':
        n = max(2, n)
    if length == 'short':                        # a short one stays short, even with two slow syllables
        rate = max(rate, (sum(c['beat'][i % len(c['beat'])] for i in range(n)) + 0.6) / 0.72)
    words = c['say'].split()
    sem = steps(c['root'], m['mode'])
    shift = {'short': 0, 'medium': 2, 'long': 0}[length] + 3 * take

    # --- the line: (start, length, syllable, half-tones, loudness, slide)
    line, t = [], 0.03
    breathe = {n // 2} if length == 'long' else set()
    for i in range(n):
        loose = r.uniform(0.92, 1.08)
        if 'free' in c:
            loose = 1 + c['free'] * (loose - 1)
        d = c['beat'][i % len(c['beat'])] / rate * loose
        last = i == n - 1
        if last:
            d *= 1.5 if mood not in ('angry',) else 1.15
            if m.get('laugh') or (n == 1 and 'level' in c):
                d = max(d, 0.42)
        if m.get('leap') and (last or i == 0):
            d *= 1.2
        deg = c['tune'][(i + shift) % len(c['tune'])]
        if m.get('fall'):
            deg = deg * 0.5 - 2.2 * (i / max(1, n - 1)) + 1
        if m.get('stab'):
            deg = (0, 0, 2, 0, 1, 0, 3, 0)[i % 8] * (1 if c['tune'][i % len(c['tune'])] >= 0 else -1)
        st = sem(int(round(deg * m['wide']))) + m['up'] - 0.8 * i / n
        slide = r.uniform(-0.3, 0.3)
        if m.get('leap'):
            st += (-2, 4)[i > 0] if i < 2 else 1
        if last:
            slide = m['end']
            if who in ('pirro',) and mood in ('neutral', 'whisper'):
                slide = 2.2
            if who == 'keddo' and mood == 'neutral':
                slide = 1.2
        a = (1.0 if (i % len(c['beat'])) == 0 or last else 0.8) * r.uniform(0.9, 1.05) * (1 - m.get('fade', 0.12) * i / n)
        line.append((t, d, words[(i + shift + len(mood)) % len(words)], st, a, slide))
        t += d * (1.0 if mood != 'angry' else 1.06)
        if i + 1 in breathe and not last:
            t += 0.13 / m['rate'] ** 0.5
        elif (i + 1) % every == 0 and not last:
            t += rest
    dur = t + 0.10 + (0.24 if sigh else 0)
    N = ns(dur) // HOP + 2
    T = np.arange(N) * HOP / SR

    # --- control curves
    amp, st, air, nas = np.zeros(N), np.zeros(N), np.zeros(N), np.zeros(N)
    F = np.tile(np.array([500.0, 1500, 2500]), (N, 1))
    att = c['att'] * m.get('att', 1)
    hold = min(0.5, c['hold'] * m.get('hold', 1))
    k = lambda s: int(np.clip(round(s * SR / HOP), 0, N))
    fresh = True
    for i, (s, d, w, p, a, sl) in enumerate(line):
        on, vow, off = w[0], next(x for x in w if x in VOWEL), w[-1]
        if mood in ('sleepy', 'sad', 'shout'):                   # an open mouth
            vow = {'i': 'e', 'u': 'o'}.get(vow, vow)
        nxt = line[i + 1][0] if i + 1 < len(line) else s + d + 9
        pause = nxt - (s + d) > 0.05
        V = np.array(VOWEL[vow]) * c['tract']
        if 'mouth' in c:
            V += c['mouth'] * (np.array((400, 1080, 2300)) * c['tract'] - V)
        V = V * (1, 1 + c.get('smile', 0), 1 + 0.7 * c.get('smile', 0))
        c0 = 0.0
        if on in NASAL:
            c0 = min(0.055, 0.3 * d)
            F[k(s):k(s + c0)] = np.array(NASAL[on]) * c['tract']
            amp[k(s):k(s + c0)] = 0.36 * a
            nas[k(s):k(s + c0)] = 1
        elif on in SLIDE:
            c0 = min(0.05, 0.28 * d)
            F[k(s):k(s + c0)] = np.array(SLIDE[on]) * c['tract']
            amp[k(s):k(s + c0)] = 0.5 * a
        elif on in STOP:
            c0 = min(0.032, 0.2 * d)
            F[k(s):k(s + c0 + 0.012)] = np.array(STOP[on]) * c['tract']
            amp[k(s):k(s + c0)] = 0
            air[k(s + c0 - 0.006):k(s + c0 + 0.006)] += 0.30 * a * (1.3 if on in 'tkp' else 0.7)
        elif on in AIR:
            c0 = min(0.045, 0.25 * d)
            F[k(s):k(s + c0)] = V
            amp[k(s):k(s + c0)] = 0.03
            air[k(s):k(s + c0)] += AIR[on] * a * 0.45
        v0, v1 = k(s + c0), k(s + d)
        F[v0:v1] = V
        if who == 'tuvrik' and v1 - v0 > 4:          # the plunger opens on every note
            u = np.linspace(0, 1, v1 - v0)[:, None]
            F[v0:v1] = V * (0.62 + 0.46 * np.sin(np.pi * u ** 0.7))
        u = np.linspace(0, 1, max(1, v1 - v0))
        body = a * (1 - 0.38 * u ** 1.5)
        if c.get('shape') == 'pluck':
            body = a * np.exp(-2.0 * u)
        elif c.get('shape') == 'swell':
            body = a * (0.4 + 0.6 * np.sin(np.pi * u ** 0.8))
        if m.get('stab'):
            body = a * np.exp(-0.6 * u)
        if m.get('laugh') and i + 1 == len(line):
            ha = 0.5 - 0.5 * np.cos(TAU * m['laugh'] * d * u)
            body = a * (1 - 0.25 * u) * (1 - 0.85 * ha)
            air[v0:v1] += 0.22 * a * ha
        rel = np.clip((1 - u) * d / (0.045 if not m.get('stab') else 0.06), 0, 1)
        floor = 0 if (pause or i + 1 == len(line)) else hold
        amp[v0:v1] = body * (floor + (1 - floor) * rel)
        if off in NASAL and d > 0.12:
            q0 = k(s + d * 0.74)
            F[q0:v1] = np.array(NASAL[off]) * c['tract']
            amp[q0:v1] *= 0.6
            nas[q0:v1] = 1
        uu = np.linspace(0, 1, max(1, k(min(nxt, s + d + 0.05)) - k(s)))
        st[k(s):k(s) + len(uu)] = p + sl * uu ** 1.6 - c['scoop'] * np.exp(-uu * d / 0.032)
        if i + 1 == len(line):
            st[k(s) + len(uu):] = p + sl
        if mood == 'sleepy' and i == 0 and length != 'short':      # it begins with a yawn
            st[k(s):k(s) + len(uu)] += 4 * np.sin(np.pi * uu ** 0.8)
    if sigh:
        u = np.linspace(0, 1, k(t + 0.26) - k(t - 0.04))
        air[k(t - 0.04):k(t + 0.26)] += sigh * np.sin(np.pi * u ** 0.6) ** 1.5
        F[k(t - 0.02):] = np.array((480, 1150, 2400)) * c['tract']
    st[:k(line[0][0])] = st[k(line[0][0])]
    e = smooth(amp, 0.010 + 0.9 * att)
    st = smooth(st, max(0.008, c['glide'] * m.get('glide', 1)))
    F = np.stack([smooth(F[:, j], 0.036) for j in range(3)], 1)
    air, nas = smooth(air, 0.008), smooth(nas, 0.02)
    vr, vc, vd = c['vib']
    since = np.zeros(N)
    for s, d, *_ in line:
        since[k(s):k(s + d)] = np.clip((T[k(s):k(s + d)] - s - vd) / 0.1, 0, 1)
    st += smooth(since, 0.03) * vc / 100 * m.get('vib', 1) * np.sin(TAU * vr * T + r.random() * 6)
    st += 0.06 * smooth(r.standard_normal(N), 0.06) * 4                       # nobody is a machine

    if 'shake' in c:
        sh, sa, sp = c['shake']
        q = np.cumsum(sh * (1 + 0.9 * smooth(r.standard_normal(N), 0.12))) * HOP / SR
        e = e * (1 - sa * (0.5 + 0.5 * np.sin(TAU * q)))
        st += sp / 100 * np.sin(TAU * q + 1)

    # --- tone: overtones through the vowels
    f0 = hz(c['root']) * 2 ** (st / 12)
    n_s = ns(dur)
    ts = np.arange(n_s) / HOP
    bright = m['bright'] + 0.5 * (e / max(e.max(), 1e-9) - 0.7)
    tilt = c['tilt'] - 3.2 * bright + 5 * nas
    f_s = np.interp(ts, np.arange(N), f0)
    top = int(min(48, 7800 / f0.min()))
    G = np.zeros((top, N))
    F4 = np.stack([F[:, 0], F[:, 1], F[:, 2], np.full(N, 3650 * c['tract'])], 1)
    for h in range(1, top + 1):
        fh = f0 * h
        v = 1.0
        for j, bw in enumerate((95, 125, 190, 300)):                          # a throat: four resonances in a row
            v = v * F4[:, j] ** 2 / np.sqrt((F4[:, j] ** 2 - fh ** 2) ** 2 + (fh * bw) ** 2)
        G[h - 1] = h ** (-tilt / 6.02) * (c['even'] if h % 2 == 0 else 1) * v ** c['vox'] * np.clip((8200 - fh) / 1500, 0, 1)
    E = np.sqrt((G ** 2).sum(0))
    G *= (e / smooth(E, 0.03) ** 0.75)                                        # all vowels about equally loud
    y = np.zeros(n_s)
    for cents in c['reeds']:
        ph = np.cumsum(f_s * 2 ** (cents / 1200)) / SR + r.random()
        if m.get('rough'):
            ph = ph + 0.012 * m['rough'] * np.sin(TAU * 31 * np.arange(n_s) / SR)
        for h in range(1, top + 1):                                           # phases spread: no sharp pulses
            y += np.interp(ts, np.arange(N), G[h - 1]) * np.sin(TAU * (h * ph + 0.5 * spread * h * (h - 1) / top))
    if m.get('rough'):                                                        # a growl under the note
        y *= 1 + m['rough'] * np.sin(np.pi * np.cumsum(f_s) / SR)
    if 'creak' in c:
        y *= 1 + c['creak'] * np.linspace(0, 1, n_s) ** 2 * np.sin(np.pi * np.cumsum(f_s) / SR)
    y = unit(y)
    if 'gap' in c:
        for s, d, w, *_ in line:
            if w[0] == 's':
                b = bump(0.075, 0.4)
                i = ns(max(0, s - 0.015))
                b = b[:n_s - i]
                y[i:i + len(b)] += c['gap'] * b * np.sin(TAU * np.cumsum(2050 + 350 * np.linspace(0, 1, len(b))) / SR)

    # --- air: the same vowels breathed
    br = c['breath'] + m.get('breath', 0)
    lev = br * e / max(e.max(), 1e-9) + 0.5 * air

    def shape(t, f):
        i = np.clip(t * SR / HOP, 0, N - 1).astype(int)
        g = 0.02
        for j, (bw, lv) in enumerate(((190, 0.9), (240, 0.8), (340, 0.3))):
            g = g + lv / (1 + ((f - F[i, j]) / bw) ** 2)
        return g * (f > 200) * np.clip((6500 - f) / 3500, 0, 1) * np.minimum(1, 1100 / f) ** 0.5
    a = noise(dur, shape, r)
    a = a / np.sqrt(np.mean(a ** 2)) * 0.30 * np.interp(ts, np.arange(N), lev)
    y = m.get('tone', 1) * c.get('tone', 1) * y + a
    y = filt(y, *c['body'], ('hp', 110), ('lp', 5800), ('hs', 2300, 0.7, 3 if hz(c['root']) < 200 else 0))
    return clean(room(unit(y), m.get('wet', 0.07), 'stage' if m.get('wet') else 'box'), dur + 0.06, 0.004, 0.07)
