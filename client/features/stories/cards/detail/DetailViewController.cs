namespace KITRA.SceneCardStory.Detail;

using System.Numerics;
using global::UI;
using KITRA.Common.Bonds;
using KITRA.SceneCardStory.Data;
using KITRA.SceneCardStory.Top;
using VemraUtil;
using VemraUtil.Animation;

/// <summary>A list of cards with their stories, the tapped one first.</summary>
public sealed class DetailViewController : SlidingList
{
    [Runtime]
    public Action<CardData, int>? OnMore;

    [Runtime]
    public Action<string>? OnHashtag;

    [Runtime]
    public Action? OnTop;
    public required Text textNone,
        textFavoriteNone;
    public required AnimationInOut anmInOut;
    public required CardDetail rowTemplate;
    public required KITRA.Modal.Button buttonScrollTop;
    public BondsList? bondsList;

    /// <summary>The rows in view, in the order in which they came.</summary>
    readonly List<CardDetail> rows = [];
    ObjectPool<CardDetail>? pool;

    public Camera? CameraShare { get; set; }
    public StillManager? StillManager { get; set; }

    /// <summary>Set by every fill; the owner clears it while the list is not in front.</summary>
    public bool IsStillUpdatable { get; set; }

    protected override void OnCreate() => buttonScrollTop.SetButtonListener(() => OnTop?.Invoke(), false);

    protected override void OnFrame()
    {
        if (IsStillUpdatable)
            StillManager?.UpdateStill(scrollRect, rows);
    }

    public void SetItems(List<CardData> cards, CardData? selected, int tab, float position)
    {
        RemoveAll();
        IsStillUpdatable = true;
        StillManager?.Reset();
        var currentCards = CardOrder.Sort(CardOrder.Filter(cards, "", CardOrder.CurrentFilterType), CardOrder.CurrentSortType);
        // The tapped card may have lost its heart since its tile was made.
        if (selected != null)
            currentCards = [selected, .. currentCards.Where(card => card != selected)];
        Fill(
            currentCards.Select(card => new LazyScrollItem
            {
                size = rowTemplate.Node.Size,
                onEnter = place => AddItem(card, place),
                onExit = view => Release((CardDetail)view!),
            }),
            position
        );
        rows.FirstOrDefault()?.RaiseBars();
        textNone.Node.Active = currentCards.Count == 0 && tab != (int)TabWindow.TabKind.Favorite;
        textFavoriteNone.Node.Active = currentCards.Count == 0 && tab == (int)TabWindow.TabKind.Favorite;
    }

    void RemoveAll()
    {
        while (rows.Count > 0)
            Release(rows[^1]);
    }

    void Release(CardDetail row)
    {
        rows.Remove(row);
        pool?.Return(row);
    }

    CardDetail AddItem(CardData card, Vector3 place)
    {
        pool ??= new(rowTemplate.Node);
        var row = pool.Get(scrollRect.Content)!;
        row.Node.AnchoredPosition = new(0, place.Y);
        row.Node.Name = card.CardCode;
        row.CameraShare = CameraShare;
        row.OnBondsList = () => StartRoutine(OpenBondsList(row));
        row.OnMore = (shown, index) => OnMore?.Invoke(shown, index);
        row.OnHashtag = tag => OnHashtag?.Invoke(tag);
        row.Init(card);
        rows.Add(row);
        return row;
    }

    IEnumerator OpenBondsList(CardDetail row)
    {
        if (bondsList is not { IsOpen: false })
            yield break;
        row.SetBondsListOpenColor();
        bondsList.Init();
        yield return bondsList.Open();
        row.ResetBondsListColor();
    }

    /// <param name="tile">The card's picture grows out of it.</param>
    public IEnumerator Open(bool bImmediate, CardData card, CardView? tile)
    {
        var clip = anmInOut.In(null, bImmediate);
        if (!bImmediate && tile != null)
            RowOf(card)?.GrowFrom(tile);
        return WithoutInput(clip);
    }

    /// <summary>The owner hides the list afterwards.</summary>
    public IEnumerator Close() => WithoutInput(anmInOut.Out());

    static IEnumerator WithoutInput(Operation clip)
    {
        using (new Hold(Off.Taps))
            yield return clip;
    }

    /// <summary>Null while the card is out of view.</summary>
    public CardDetail? RowOf(CardData card) => rows.Find(row => row.CardData == card && row.Node.ActiveInTree);

    public void UpdateCostNum(CardData card, int index) => RowOf(card)?.UpdateCostNum(index);

    public void UpdateCostNumAll() => rows.ForEach(row => row.UpdateCostNumAll());
}
