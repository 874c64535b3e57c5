"""check.py - measures every delivered clip as the client will decode it and lists what is out of line."""
import glob, os
from multiprocessing import Pool
import numpy as np
import build_se, se, story, voice
from kit import *
from files import read
from table import rows

ROOT = os.path.normpath(os.path.join(os.path.dirname(os.path.abspath(__file__)), '..'))


def measure(job):
    path, loop = job
    x = read(path)
    n = len(x)
    db = lambda v: 20 * np.log10(max(v, 1e-9))
    S = np.abs(np.fft.rfft(kweight(x))) ** 2
    f = np.fft.rfftfreq(n, 1 / SR)
    m = dict(path=os.path.relpath(path, ROOT), seconds=round(n / SR, 3), peak=db(np.abs(x).max()), dc=db(abs(x.mean())),
             first=db(np.abs(x[:3]).max()), last=db(np.abs(x[-3:]).max()), loud=loudness(x, loop=loop),
             phone=loudness(filt(x, ('hp', 400), ('hp', 400))), high=S[f > 4500].sum() / S.sum(),
             piercing=S[(f > 2500) & (f < 4500)].sum() / S.sum(),
             centre=float(np.exp((S[2:] * np.log(f[2:])).sum() / S[2:].sum())), loop=loop)
    e = follow(x, 10, loop)
    thr = 0.03 * e.max()
    m['wait'] = float(np.argmax(e > thr)) / SR
    m['tail'] = db(e[-min(ns(0.04), n // 5)] / e.max())
    if loop:                                   # the step over the seam against the ordinary steps round it
        y = np.concatenate([x[-2000:], x[:2000]])
        d = np.abs(np.diff(y, 2))
        m['seam'] = float(d[1995:2003].max() / (np.percentile(d, 99) + 1e-6))
    return m


def main():
    jobs = [(os.path.join(ROOT, 'se', a + '.ogg'), se.BOOK[a]['loop']) for _, _, a in rows()]
    jobs += [(os.path.join(ROOT, 'voice', w, name + '.ogg'), False) for w in voice.CAST for *_, name in voice.clips(w)]
    jobs += [(os.path.join(ROOT, 'story', a + '.ogg'), s['loop']) for a, s in story.BOOK.items()]
    have = {os.path.normpath(p) for p in glob.glob(ROOT + '/se/*') + glob.glob(ROOT + '/voice/*/*') + glob.glob(ROOT + '/story/*')}
    print('files', len(jobs), 'missing', [j for j, _ in jobs if os.path.normpath(j) not in have], 'extra', have - {os.path.normpath(j) for j, _ in jobs})
    with Pool(4) as p:
        M = p.map(measure, jobs)
    bad = 0
    for m in M:
        b = os.path.basename(m['path'])[:-4]
        s = se.BOOK.get(b) if m['path'].startswith('se/') else None
        want = -9 if s and s['group'] == 'ui' else -14 if b.startswith('ambience_') else -6
        why = []
        softer = build_se.trim(b) if s else 0
        if abs(m['peak'] - want - softer) > (0.1 if softer == 0 else 0.8):
            why.append('peak %.2f' % m['peak'])
        if m['dc'] > -66:
            why.append('dc %.0f' % m['dc'])
        if not m['loop'] and max(m['first'], m['last']) > -55:
            why.append('edge %.0f %.0f' % (m['first'], m['last']))
        if m['loop'] and m['seam'] > 1.5:
            why.append('seam %.2f' % m['seam'])
        if m['phone'] < m['loud'] - 6.5:
            why.append('lost on a phone %.1f %.1f' % (m['loud'], m['phone']))
        if m['high'] > (0.25 if 'whisper' in b else 0.12):
            why.append('hiss %.2f' % m['high'])
        if m['piercing'] > 0.35:
            why.append('piercing %.2f' % m['piercing'])
        if m['wait'] > 0.08 and not m['loop']:
            why.append('starts late %.3f' % m['wait'])
        if not m['loop'] and m['tail'] > -18:
            why.append('cut tail %.0f' % m['tail'])
        if why:
            bad += 1
            print(m['path'], '; '.join(why))
    print('clips with remarks:', bad)
    return M


if __name__ == '__main__':
    main()
