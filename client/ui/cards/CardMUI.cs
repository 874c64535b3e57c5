namespace KITRA.Common.Card;

using KITRA.Network.Response;
using KITRA.SceneContacts;

/// <summary>An owned card as teams show it, with its picture (mode 1) or its seven tempers (mode 2); template "ui/CardM".</summary>
public sealed class CardMUI : CardView
{
    const int ParamMax = 20000;
    const int NameLine = 24;

    public required Picture skillImage1,
        skillImage2;
    public required Text statusText,
        cardNameText,
        charaNameText;
    public List<Picture?> paramAttrImage = [];
    public List<Text?> paramText = [];
    public List<Slider?> paramSlider = [];
    public required Node paramObj,
        display1,
        display2,
        aboveName,
        goMatchEffect;

    public int cardId { get; private set; }
    public bool isChara { get; private set; } = true;

    protected override RarityAnimation.CardSize GlowSize => RarityAnimation.CardSize.M;

    public void Init(CharaCard.List? chara) => Show(chara?.card_id ?? 0, true, chara?.image_no);

    public void Init(MemoryCard.List? memory) => Show(memory?.card_id ?? 0, false, memory?.image_no);

    public void Init(int cardId, bool isChara) => Show(cardId, isChara, null);

    void Show(int id, bool isCharaCard, int? imageId)
    {
        cardId = id;
        isChara = isCharaCard;
        Face = CardFace.Find(cardId, isChara, false);
        SetImage(Face.Code, imageId ?? Face.ImageNo);
    }

    public void SetImage(string? code, int imageId)
    {
        if (string.IsNullOrEmpty(code))
            ResetImage();
        else
            CardLoader.LoadCardMTexture(code, imageId, image, imageDefault);
        ViewSetting();
    }

    public void ViewSetting(
        bool isSin = true,
        bool isRare = true,
        bool isRank = true,
        bool isSkill = true,
        bool isLevel = true,
        bool isParam = true,
        bool isName = true,
        bool useTeamDataSin = false,
        bool bMatchSin = false,
        bool isMovieStillMark = true
    )
    {
        Face = CardFace.Find(cardId, isChara, false);
        ShowMarks(isSin, isRare, isMovieStillMark);
        ShowGlow(Face.IsURPlus);
        SetActive(starRoot, isRank);
        if (isRank)
            ShowStars(Face.Rarity, Face.Rank, CardInfoStarUI.starSize.s);
        CardMarks.Show(skillImage1, isSkill ? CardMarks.FirstSkill(Face) : null);
        CardMarks.Show(skillImage2, isSkill ? CardMarks.SecondSkill(Face) : null);
        ShowLevel(isLevel ? Face.Level : 0);
        ShowNames(isName);
        paramObj.Active = isParam && Face.Data != null;
        if (isParam && Face.Data is { } data)
            ShowParams(data, useTeamDataSin);
        goMatchEffect.Active = bMatchSin;
    }

    public void ChangeMode(int mode)
    {
        display1.Active = mode == 1;
        display2.Active = mode == 2;
    }

    void ShowLevel(int level)
    {
        statusText.Node.Active = level > 0;
        statusText.Value = LocalizeManager.Format("BATTLE_RESULT_LV", $"{level:#,0}");
    }

    void ShowNames(bool isName)
    {
        cardNameText.Node.Active = isName;
        charaNameText.Node.Active = isName && Face.IsChara;
        cardNameText.SetShortened(Face.Name, lines: 2);
        charaNameText.Value = "/" + Face.CharaName;
        // Stars and level make room for a second line.
        aboveName.AnchoredPosition = new(0, isName && cardNameText.PreferredHeight > NameLine * 1.5f ? NameLine : 0);
    }

    void ShowParams(CardDataManager.CardData data, bool useTeamDataSin)
    {
        for (var i = 0; i < paramText.Count; i++)
        {
            var sin = i + 1;
            var value = useTeamDataSin ? data.Params.Appeal(sin, data.Types) : data.Params[sin];
            SetText(paramText[i], $"{value:#,0}");
            SetSprite(paramAttrImage.ElementAtOrDefault(i), CardMarks.Sin(sin));
            if (paramSlider.ElementAtOrDefault(i) is not { } bar)
                continue;
            bar.Max = ParamMax;
            bar.Value = value;
            SetColor(bar.Fill, CardMarks.SinColor(sin));
        }
    }
}
