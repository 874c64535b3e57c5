namespace MathUtil;

/// <summary>Makes and takes apart small records that serve as keys of several parts.</summary>
public static class Tuple
{
    public static Tuple<T1, T2> Create<T1, T2>(T1 item1, T2 item2) => new(item1, item2);

    public static Tuple<T1, T2, T3> Create<T1, T2, T3>(T1 item1, T2 item2, T3 item3) => new(item1, item2, item3);

    public static Tuple<T1, T2, T3, T4> Create<T1, T2, T3, T4>(T1 item1, T2 item2, T3 item3, T4 item4) =>
        new(item1, item2, item3, item4);

    public static Tuple<T1, T2, T3, T4, T5> Create<T1, T2, T3, T4, T5>(T1 item1, T2 item2, T3 item3, T4 item4, T5 item5) =>
        new(item1, item2, item3, item4, item5);

    public static void Unpack<T1, T2>(Tuple<T1, T2> tuple, out T1 ref1, out T2 ref2)
    {
        ref1 = tuple.Item1;
        ref2 = tuple.Item2;
    }

    public static void Unpack<T1, T2, T3>(Tuple<T1, T2, T3> tuple, out T1 ref1, out T2 ref2, out T3 ref3)
    {
        ref1 = tuple.Item1;
        ref2 = tuple.Item2;
        ref3 = tuple.Item3;
    }

    public static void Unpack<T1, T2, T3, T4>(Tuple<T1, T2, T3, T4> tuple, out T1 ref1, out T2 ref2, out T3 ref3, out T4 ref4)
    {
        ref1 = tuple.Item1;
        ref2 = tuple.Item2;
        ref3 = tuple.Item3;
        ref4 = tuple.Item4;
    }

    public static void Unpack<T1, T2, T3, T4, T5>(
        Tuple<T1, T2, T3, T4, T5> tuple,
        out T1 ref1,
        out T2 ref2,
        out T3 ref3,
        out T4 ref4,
        out T5 ref5
    )
    {
        ref1 = tuple.Item1;
        ref2 = tuple.Item2;
        ref3 = tuple.Item3;
        ref4 = tuple.Item4;
        ref5 = tuple.Item5;
    }

    internal static int Hash(params ReadOnlySpan<int> hashes)
    {
        var hash = 17;
        foreach (var one in hashes)
            hash = unchecked(hash * 23 + one);
        return hash;
    }

    internal static int Hash<T>(T item) => item?.GetHashCode() ?? 0;
}

/// <summary>Two values as one key.</summary>
public sealed record Tuple<T1, T2>(T1 Item1, T2 Item2)
{
    public override int GetHashCode() => Tuple.Hash(Tuple.Hash(Item1), Tuple.Hash(Item2));

    public void Unpack(Action<T1, T2> action) => action(Item1, Item2);

    public override string ToString() => $"Tuple({Item1},{Item2})";
}

/// <summary>Three values as one key.</summary>
public sealed record Tuple<T1, T2, T3>(T1 Item1, T2 Item2, T3 Item3)
{
    public override int GetHashCode() => Tuple.Hash(Tuple.Hash(Item1), Tuple.Hash(Item2), Tuple.Hash(Item3));

    public void Unpack(Action<T1, T2, T3> action) => action(Item1, Item2, Item3);
}

/// <summary>Four values as one key.</summary>
public sealed record Tuple<T1, T2, T3, T4>(T1 Item1, T2 Item2, T3 Item3, T4 Item4)
{
    public override int GetHashCode() => Tuple.Hash(Tuple.Hash(Item1), Tuple.Hash(Item2), Tuple.Hash(Item3), Tuple.Hash(Item4));

    public void Unpack(Action<T1, T2, T3, T4> action) => action(Item1, Item2, Item3, Item4);
}

/// <summary>Five values as one key.</summary>
public sealed record Tuple<T1, T2, T3, T4, T5>(T1 Item1, T2 Item2, T3 Item3, T4 Item4, T5 Item5)
{
    public override int GetHashCode() =>
        Tuple.Hash(Tuple.Hash(Item1), Tuple.Hash(Item2), Tuple.Hash(Item3), Tuple.Hash(Item4), Tuple.Hash(Item5));
}
