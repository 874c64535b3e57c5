namespace KITRA.Debug;

using System.Numerics;
using global::UI;
using KITRA.Common.Card;

/// <summary>A long list of small cards whose icons are reused.</summary>
public sealed class GalleryCardList : UIBase
{
    const int Count = 300,
        Columns = 9;
    static readonly Vector2 cell = new(136, 176);

    public required ScrollView scroll;

    readonly Stack<CardSUI> spare = [];

    protected override IEnumerator? OnFirstFrame()
    {
        int[] ids = [.. CardDataManager.masterFragment!.list!.Select(x => x.card_id)];
        scroll.Content!.Height = MathF.Ceiling((float)Count / Columns) * cell.Y + 8;
        var list = new LazyScrollController(scroll, cell.Y, cell.Y, true);
        list.SetItem([.. Enumerable.Range(0, Count).Select(i => Cell(i, ids[i % ids.Length]))]);
        list.OnScrollValueChanged(default);
        return null;
    }

    LazyScrollItem Cell(int index, int cardId) =>
        new()
        {
            pos = new(index % Columns * cell.X + 8, -(index / Columns) * cell.Y - 8, 0),
            size = cell,
            onExit = view => spare.Push((CardSUI)view!),
            onEnter = place =>
            {
                var view = spare.TryPop(out var used) ? used : Templates.Load<CardSUI>("ui/CardS", scroll.Content)!;
                view.Node.AnchorMin = new(0, 1);
                view.Node.AnchorMax = new(0, 1);
                view.Node.Pivot = new(0, 1);
                view.Node.AnchoredPosition = new(place.X, place.Y);
                view.InitCatalogue(cardId, index + 1);
                return view;
            },
        };
}
