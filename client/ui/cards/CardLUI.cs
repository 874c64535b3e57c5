namespace KITRA.Common.Card;

using KITRA.SceneContacts;

/// <summary>One card shown large, owned or from the catalogue; template "ui/CardL".</summary>
public partial class CardLUI : CardView
{
    public enum Type
    {
        Character,
        Memory,
        CharacterNoUser,
        MemoryNoUser,
    }

    const string assetName = "Card_L_{0}_{1}",
        framNameSSR = "CardFram/FramL_SSR_{0:d2}",
        framNameURPlus = "CardFram/FramL_UR+_{0:d2}";
    const int NoRank = -1;

    /// <summary>Set when a large load starts, cleared when any of them ends.</summary>
    public static bool isloading;

    public required Text charaNameText;
    public required Node particleSSR_obj,
        particleUR_obj;

    public Type type { get; private set; }
    public int cardId { get; private set; } = -1;

    protected override RarityAnimation.CardSize GlowSize => RarityAnimation.CardSize.L;

    /// <summary>
    /// Shows a card, with its own picture if <paramref name="imageId"/> is -1. A late picture of an earlier card is
    /// dropped with or without <paramref name="loadingCardId"/>.
    /// </summary>
    public void Init(
        Type type,
        int cardId,
        int imageId = -1,
        Component? host = null,
        int loadingCardId = -1,
        bool isMoveStill = true,
        bool isMovieStillMark = true
    )
    {
        this.type = type;
        this.cardId = cardId;
        var isOwned = type is Type.Character or Type.Memory;
        Face = CardFace.Find(cardId, type is Type.Character or Type.CharacterNoUser, !isOwned);
        if (imageId < 0)
            imageId = Face.ImageNo;

        ResetImage();
        if (Face.IsKnown)
            LoadTexture(Face.Code, imageId, host, loadingCardId, null);
        SetRank(Face.Rarity, isOwned ? Face.Rank : NoRank);
        ShowMarks(true, true, isMovieStillMark);
        ShowGlow(Face.IsURPlus);
        ShowRarity((Rarity)Face.Rarity);
        charaNameText.Node.Active = Face.IsChara;
        charaNameText.Value = Face.CharaName;

        var moves = isMoveStill && Face.IsMovieStill && SaveData.Instance.userData.IsStillOn;
        SetStill(moves ? new Still(Face, isOwned ? Face.ImageNo : imageId) : null);
    }

    void ShowRarity(Rarity rarity)
    {
        particleSSR_obj.Active = rarity == Rarity.SSR;
        particleUR_obj.Active = rarity == Rarity.UR;
        if (rarity is Rarity.SSR or Rarity.UR)
            framImage.Sprite = Assets.Sprite(string.Format(rarity == Rarity.SSR ? framNameSSR : framNameURPlus, Face.Sin));
    }

    public virtual void LoadTexture(string code, int imageId, Component? host, int loadingCardId, Action<bool>? finished) =>
        StartOn(host, LoadTexture(code, imageId, image, imageDefault, finished));

    /// <summary>A hidden host would run nothing, so the card loader steps in for it.</summary>
    protected static void StartOn(Component? host, IEnumerator routine) =>
        (host.Exists() && host.Node.ActiveInTree ? host : CardLoader.Instance).StartRoutine(routine);

    /// <summary>A rank of -1 lights no star.</summary>
    public virtual void SetRank(int rarity, int rank) => ShowStars(rarity, rank, CardInfoStarUI.starSize.normal);

    public void RankChange(int rank) => SetRank(Face.Rarity, rank);

    /// <summary>Loads the large picture into a view and tells whether it is shown.</summary>
    public static IEnumerator LoadTexture(
        string code,
        int imageId,
        RawPicture? rawImage,
        Picture? rawImageDefault,
        Action<bool>? finished
    )
    {
        var request = PictureRequest.Begin(rawImage, rawImageDefault?.Node);
        var isShown = false;
        yield return LoadTextureWithCallback(code, imageId, texture => isShown = request.FadeIn(texture));
        finished?.Invoke(isShown);
    }

    /// <summary>Calls back only with a picture.</summary>
    public static IEnumerator LoadTextureWithCallback(string code, int imageId, Action<Texture>? onFinished)
    {
        isloading = true;
        try
        {
            yield return CardLoader.Fetch(assetName, code, imageId, "", onFinished);
        }
        finally
        {
            isloading = false;
        }
    }
}

/// <summary>The large view with a lighter picture and small stars; template "ui/CardLS".</summary>
public sealed class CardLSUI : CardLUI
{
    public override void LoadTexture(string code, int imageId, Component? host, int loadingCardId, Action<bool>? finished) =>
        StartOn(host, CardLoader.LoadCardLS(code, imageId, image, imageDefault));

    public override void SetRank(int rarity, int rank) => ShowStars(rarity, rank, CardInfoStarUI.starSize.s);
}
