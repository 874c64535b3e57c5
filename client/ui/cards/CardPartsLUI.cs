namespace KITRA.Common.Card;

/// <summary>A card's scrap shown large; template "ui/CardPartsL".</summary>
public sealed class CardPartsLUI : CardView
{
    public required Text charaNameText;

    /// <summary>One is shown for each step of the rarity.</summary>
    public List<Node> starObjs = [];

    protected override RarityAnimation.CardSize GlowSize => RarityAnimation.CardSize.L;

    public void Init(int item_id, Picture? rawImageDefault = null) =>
        Init(CardDataManager.GetCardFragmentByItemId(item_id), rawImageDefault);

    /// <summary>Without a placeholder of the caller's, the template's own is used.</summary>
    public void Init(CardDataManager.CardFragmentData? cardData, Picture? rawImageDefault = null, bool isMovieStillMark = true)
    {
        Face = CardFace.Of(cardData);
        ResetImage();
        if (Face.IsKnown)
            CardLoader.StartCoroutineByInstance(CardLUI.LoadTexture(Face.Code, 0, image, rawImageDefault ?? imageDefault, null));
        ShowMarks(true, false, isMovieStillMark);
        ShowGlow(Face.IsURPlus);
        foreach (var (i, star) in starObjs.Index())
            star.Active = i < Face.Rarity;
        charaNameText.Node.Active = Face.IsChara;
        charaNameText.Value = Face.CharaName;
    }
}
