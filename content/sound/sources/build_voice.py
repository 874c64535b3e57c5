"""python3 build_voice.py [character ...] - renders the mumbles to ../voice/<character>/<mood>_<length>.ogg."""
import os, sys
from multiprocessing import Pool
import voice
from kit import *
from files import encode

OUT = os.path.join(os.path.dirname(os.path.abspath(__file__)), '..', 'voice')


def make(job):
    who, mood, length, take, name = job
    c = voice.CAST[who]
    want = voice.MOODS[mood]['loud'] + c.get('level', 0)
    for spread in (1, 0.4, 0):
        x = voice.speak(who, mood, length, spread, take)
        if loudness(unit(x) * 10 ** -0.3) < want + 1:
            break
    path = os.path.join(OUT, who, name + '.ogg')
    z = encode(to_level(x, -6.0, want, reach=(-0.3, 0.35)), path, -6.0)
    aim = want
    for _ in range(3 if 'level' in c else 0):
        if abs(loudness(z) - want) < 0.25 and abs(20 * np.log10(np.abs(z).max()) + 6) < 0.09:
            break
        aim += want - loudness(z) + 0.02
        z = encode(to_level(x, -6.0, aim, reach=(-0.5, 0.7)), path, -6.0)
    return job, len(z) / SR, loudness(unit(x) * 10 ** -0.3), loudness(z), want


if __name__ == '__main__':
    jobs = [(w, *clip) for w in (sys.argv[1:] or voice.CAST) for clip in voice.clips(w)]
    with Pool(4) as p:
        for (w, _, _, _, name), d, nat, got, want in p.imap(make, jobs):
            print('%-8s %-18s %.2fs %.1f -> %.1f %s' % (w, name, d, nat, got, '' if abs(got - want) < 1.6 else 'OUTSIDE %.1f' % want))
