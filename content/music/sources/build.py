"""python3 build.py [piece ...]: renders ../NAME.ogg and brings ../index.json up to date; notes, reports and WAVs lie in .build/music."""
import json, os, sys, time
from concurrent.futures import ThreadPoolExecutor, ProcessPoolExecutor
import midi, render, check
from pieces import PIECES

HERE = os.path.dirname(os.path.abspath(__file__))
OUT = os.path.dirname(HERE)
WORK = os.path.join(OUT, '..', '..', '.build', 'music')


def _stem(a):
    name, i = a
    p = PIECES[name]()
    tr = p.tracks[i]
    return render.stem(p, tr, WORK)


def _master(a):
    name, files = a
    p = PIECES[name]()
    st = [(t, f, l) for t, (f, l) in zip(p.tracks, files)]
    path = f'{OUT}/{p.id}.ogg'
    _, fix = render.master(p, st, WORK, path)
    r = check.sound(p, path)
    r['eq'] = [round(float(x), 1) for x in fix]
    r['over'], r['codec'], r['first'] = p.over, p.codec, p.first
    r['stems'] = {t.name: round(l, 1) for t, f, l in st}
    return r


def main(names):
    os.makedirs(WORK, exist_ok=True)
    ps = {n: PIECES[n]() for n in names}
    for n, p in ps.items():
        txt, s = check.theory(p)
        open(f'{WORK}/{n}.txt', 'w').write(txt + '\n')
        print(f'{n:17s} theory {s}')
        free = iter([c for c in range(16) if c != 9] * 3)
        tracks = []
        for tr in p.tracks:
            ev, c = p.events(tr, 0), next(free)
            tracks.append((tr.name, ev if tr.kit else [(t, o, bytes([b[0] & 0xF0 | c]) + b[1:]) for t, o, b in ev]))
        midi.write(f'{WORK}/{n}.mid', p.bpm, p.beats, tracks)
    if os.environ.get('DRY'):
        return
    t0 = time.time()
    with ProcessPoolExecutor(8) as ex:
        jobs = {(n, i): ex.submit(_stem, (n, i)) for n, p in ps.items() for i in range(len(p.tracks))}
        done = {k: f.result() for k, f in jobs.items()}
        ms = {n: ex.submit(_master, (n, [done[n, i] for i in range(len(p.tracks))])) for n, p in ps.items()}
        res = {n: f.result() for n, f in ms.items()}
    for n, r in res.items():
        print(f"{n:17s} {r['lufs']:6.1f} LUFS lra {r['lra']:4.1f} peak {r['peak']:5.1f} <60Hz {r['under60']:5.1f} width {r['width']:5.1f} corr {r['corr']:4.2f} "
              f"oct {r['octaves']} eq {r['eq']}" + f" tune over rest {r['over']}" + (f" seam {r['seam']} click {r['click']} codec {r['codec']} {r['before']}/{r['after']}" if 'seam' in r else ''))
    index = {e['id']: e for e in json.load(open(OUT + '/index.json'))}
    for n, r in res.items():
        p = ps[n]
        loop = (0, r['samples']) if p.loop else (None, None)
        index[n] = dict(name=p.title, id=p.id, file=p.id + '.ogg', bpm=p.bpm, beatsPerBar=p.beats, bars=p.bars, sampleRate=render.SR,
                        samples=r['samples'], loop=p.loop, loopStart=loop[0], loopEnd=loop[1], firstBeat=r['first'],
                        seconds=round(r['samples'] / render.SR, 3), mood=p.mood, use=p.use)
    with open(OUT + '/index.json', 'w') as f:
        json.dump(list(index.values()), f, indent=1, ensure_ascii=False)
    print(f'{time.time()-t0:.0f} s, {sum(os.path.getsize(OUT+"/"+f) for f in os.listdir(OUT) if f.endswith(".ogg"))/1e6:.1f} MB')


if __name__ == '__main__':
    main(sys.argv[1:] or list(PIECES))
