"""The game's table of sound effects: number, name and file, read from the game's own list."""
import os, re

SE_ID = os.path.join(os.path.dirname(os.path.abspath(__file__)), '..', '..', '..', 'client', 'assets', 'sound', 'SeId.cs')


def rows():
    kinds = [('common', 1, 17), ('battle', 1, 9), ('battle010_', 1, 6), ('battle', 11, 53), ('meeting', 1, 17), ('menu', 1, 78), ('weekly_quest', 1, 11)]
    files = [kind + str(i).zfill(2 if kind.endswith('_') else 3) for kind, first, last in kinds for i in range(first, last + 1)]
    text = open(SE_ID).read()
    names = re.findall(r'^    (\w+),$', text, re.M)[:len(files)]
    purposes = {number: name for name, number in re.findall(r'^    (\w+) = (\w+),$', text, re.M)}
    return [(i, purposes.get(name, name), file) for i, (name, file) in enumerate(zip(names, files))]


if __name__ == '__main__':
    for x in rows():
        print(*x)
