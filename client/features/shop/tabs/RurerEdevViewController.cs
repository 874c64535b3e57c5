namespace KITRA.Shop;

using ShopRecord = KITRA.Network.Response.Shop;

/// <summary>The tab that sells packs of premium currency. It does not scroll.</summary>
public sealed class RurerEdevViewController : CellListView
{
    const float TwinkleSeconds = 1.6f;

    public required Node itemBarMObj,
        emptyText,
        packCat;
    int twinkling = -1;

    public void Init(ShopRecord.List[]? list)
    {
        Clear();
        foreach (var (lineup, master) in Utility.ListedLineups(list))
            AddCell(itemBarMObj, lineup, master);
        ShowWhetherEmpty();
    }

    /// <summary>The server may have stopped selling while the shop is open.</summary>
    public override void UpdateView()
    {
        base.UpdateView();
        // Without cells it has not been filled yet, or says already that it is empty.
        if (uiList.Count > 0)
            ShowWhetherEmpty();
    }

    void ShowWhetherEmpty()
    {
        var hasPacks = uiList.Exists(cell => cell.IsDisplay);
        emptyText.Active = !hasPacks;
        packCat.Active = hasPacks;
    }

    // The packs twinkle in turn, so that none stands out.
    protected override void OnFrame()
    {
        var next = uiList.Count == 0 ? -1 : (int)(Clock.Time / TwinkleSeconds) % uiList.Count;
        if (next == twinkling)
            return;
        twinkling = next;
        for (var i = 0; i < uiList.Count; i++)
            uiList[i].EnableParticleL = i == twinkling;
    }
}
