namespace KITRA.Network.Response;

/// <summary>One table of the master data: its rows and the sections they came in.</summary>
public abstract class MasterTable : ResponseBase
{
    public MetaHash meta_hash = new();

    /// <summary>Takes over what a newer answer brought. Fails when that is damaged; the table is then unchanged.</summary>
    public abstract void Merge(MasterTable newer);

    /// <summary>Drops the rows of a section that the server no longer has.</summary>
    public virtual void PageDelete(int sec) { }
}

/// <summary>A table that always comes whole.</summary>
public abstract class PlainTable<TRow> : MasterTable
{
    public TRow[]? list;

    public override void Merge(MasterTable newer)
    {
        if (newer.meta_hash.HasWhole)
            TakeExtras(newer);
        if (!newer.meta_hash.HasSection)
            list = ((PlainTable<TRow>)newer).list;
    }

    /// <summary>Copies what the table has besides its rows.</summary>
    protected virtual void TakeExtras(MasterTable newer) { }
}

/// <summary>A row that names the section it belongs to.</summary>
public abstract class PagedRow
{
    public int sec;
}

/// <summary>A table of which single sections can be replaced.</summary>
public abstract class PagedTable<TRow> : MasterTable
    where TRow : PagedRow
{
    protected abstract TRow[]? Rows { get; set; }

    public override void Merge(MasterTable newer)
    {
        var rows = ((PagedTable<TRow>)newer).Rows;
        if (newer.meta_hash.HasSection)
        {
            if (Rows == null || rows == null)
                throw new InvalidDataException($"{GetType().Name} has no rows to merge.");
            var sections = newer.meta_hash.hash!.Where(x => x.sec != 0).Select(x => x.sec).ToHashSet();
            rows = [.. Rows.Where(x => !sections.Contains(x.sec)), .. rows];
        }
        Rows = rows;
        if (newer.meta_hash.HasWhole)
            TakeExtras(newer);
    }

    protected virtual void TakeExtras(MasterTable newer) { }

    public override void PageDelete(int sec) => Rows = Rows?.Where(x => x.sec != sec).ToArray();
}
