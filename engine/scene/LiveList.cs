namespace Engine;

using System.Collections;

/// <summary>
/// A list whose readers may change it while they walk it: they meet what was there at the start and still exists.
/// Walking makes no garbage.
/// </summary>
sealed class LiveList<T> : List<T>, IReadOnlyList<T>
{
    [ThreadStatic]
    static Stack<Walk>? spare;

    // Through the interface only: inside the engine the plain enumerator is faster, and strict.
    IEnumerator<T> IEnumerable<T>.GetEnumerator()
    {
        var walk = (spare ??= new()).TryPop(out var used) ? used : new();
        walk.Start(this);
        return walk;
    }

    IEnumerator IEnumerable.GetEnumerator() => ((IEnumerable<T>)this).GetEnumerator();

    sealed class Walk : IEnumerator<T>
    {
        T[] items = [];
        int count,
            next;
        bool isOver;

        public T Current { get; private set; } = default!;
        object? IEnumerator.Current => Current;

        public void Start(List<T> list)
        {
            count = list.Count;
            next = 0;
            isOver = false;
            if (items.Length < count)
                items = new T[Math.Max(8, count * 2)];
            list.CopyTo(items);
        }

        public bool MoveNext()
        {
            while (next < count)
            {
                Current = items[next++];
                if (Current is Node { IsDestroyed: true } or Component { Life: Component.State.Destroyed })
                    continue;
                return true;
            }
            return false;
        }

        public void Reset() => next = 0;

        public void Dispose()
        {
            if (isOver)
                return;
            isOver = true;
            Array.Clear(items, 0, count);
            Current = default!;
            (spare ??= new()).Push(this);
        }
    }
}
