namespace KITRA.Gacha;

using KITRA.Gacha.UI;

/// <summary>Up to ten prizes in centred rows; they turn face up one after the other.</summary>
public sealed class GachaResultViewController : UIBase
{
    const int MostInRow = 5;
    const float StepX = 168,
        StepY = 230,
        LoneScale = 1.6f,
        StaggerSeconds = .06f;

    public required ResultCardInfo cardCloneObj;

    /// <summary>Behind a single prize, which would look lost on the wide panel.</summary>
    public required Node loneRays;

    readonly List<ResultCardInfo> cardList = [];

    /// <param name="onDetailsClosed">For a screen that shows cards elsewhere, too; it calls <see cref="ShowPictures"/>.</param>
    public ResultCardInfo Add(Action? onDetailsClosed = null)
    {
        var card = Instantiate(cardCloneObj, Node)!;
        card.Node.Active = true;
        card.OnDetailsClosed = onDetailsClosed ?? ShowPictures;
        card.Node.Scale = new(0, 1);
        Tween.Scale(card.Node, new(1), .3f, Curve.Names["out"], .15f + cardList.Count * StaggerSeconds);
        cardList.Add(card);
        Arrange();
        Node.Scale = new(cardList.Count == 1 ? LoneScale : 1);
        loneRays.Active = cardList.Count == 1;
        return card;
    }

    public void ShowPictures() => cardList.ForEach(static card => card.ShowPicture());

    public void Clear()
    {
        cardList.ForEach(card => card.Node.Destroy());
        cardList.Clear();
    }

    /// <summary>After a pause, all duplicates that became items turn into them together.</summary>
    public IEnumerator PlayItemChange()
    {
        var converted = cardList.FindAll(card => card.IsConvert);
        if (converted.Count == 0)
            yield break;
        yield return Wait.Seconds(.3f);
        converted.ForEach(card => card.ItemChange());
        SePlayer.PlaySE(SeId.CardDuplicateSand, false);
        yield return Wait.While(IsPlayingItemChange);
    }

    bool IsPlayingItemChange() => cardList.Exists(static card => card.IsPlaying());

    void Arrange()
    {
        var upper = cardList.Count > MostInRow ? (cardList.Count + 1) / 2 : cardList.Count;
        var lower = cardList.Count - upper;
        foreach (var (i, card) in cardList.Index())
            card.Node.AnchoredPosition =
                i < upper
                    ? new((i - (upper - 1) / 2f) * StepX, lower > 0 ? StepY / 2 : 0)
                    : new((i - upper - (lower - 1) / 2f) * StepX, -StepY / 2);
        // In front, so that no glow of the lower row dims the ribbons of the upper one.
        foreach (var card in cardList.Take(upper))
            card.Node.SetLast();
    }
}
