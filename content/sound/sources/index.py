"""index.py - measures the delivered clips and writes ../index.json."""
import json, os
import check, se, story, voice
from table import rows

M = {m['path']: m for m in check.main()}
num = lambda p: dict(seconds=M[p]['seconds'], peak_db=round(M[p]['peak'], 1), loudness_db=round(M[p]['loud'], 1))
out = dict(
    title='KITRA sound', format='OGG Vorbis quality 3, mono, 44100 Hz',
    notes=['loudness_db: loudest 200 ms after K weighting.',
           'se.used false: the client names no moment yet for this number; the moment given is our suggestion.',
           'Clips with loop true are cut to repeat without a gap.',
           'weekly_quest007 is no loop: it runs for the four seconds that are left, and the client stops it.',
           'weekly_quest002 and 003 sound together and are made for it.',
           'story: called by name, as in the cue [sound name]; its ids only go on from se.',
           'ambience_...: quiet beds to lay under a place, also under music; no cue names them yet.'],
    se=[], voice=[], story=[])
for i, name, asset in rows():
    s = se.BOOK[asset]
    p = 'se/%s.ogg' % asset
    out['se'].append(dict(id=i, name=name, asset=asset, file=p, loop=s['loop'], group={'ui': 'interface', 'act': 'stage'}[s['group']],
                          sound=s['what'], plays=s['use'].lstrip('~ '), used=not s['use'].startswith('~'), **num(p)))
for who, c in voice.CAST.items():
    out['voice'].append(dict(character=who, number=c['no'], sound=c['colour'], clips=[
        dict(mood=m, length=l, take=t + 1, file='voice/%s/%s.ogg' % (who, name), **num('voice/%s/%s.ogg' % (who, name)))
        for m, l, t, name in voice.clips(who)]))
# Voices that no program here makes keep what is written of them.
with open(os.path.join(check.ROOT, 'index.json')) as f:
    out['voice'] += [v for v in json.load(f)['voice'] if v['character'] not in voice.CAST]
out['voice'].sort(key=lambda v: v['number'])
for i, (a, s) in enumerate(story.BOOK.items(), len(out['se'])):
    p = 'story/%s.ogg' % a
    out['story'].append(dict(id=i, name=a, asset=a, file=p, loop=s['loop'], group=s['group'], sound=s['what'], plays=s['use'],
                             used=s['group'] == 'story', **num(p)))
with open(os.path.join(check.ROOT, 'index.json'), 'w') as f:
    json.dump(out, f, indent=1, ensure_ascii=False)
    f.write('\n')
