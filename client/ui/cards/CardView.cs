namespace KITRA.Common.Card;

using KITRA.SceneContacts;
using VemraUtil.Scene;

/// <summary>What all views of a card share: picture, rim, marks, stars and glow. Templates leave out what they do not show.</summary>
public abstract class CardView : UIBase
{
    public required RawPicture image;
    public required Picture imageDefault,
        movieStillMarkObj;
    public Picture? frameImage,
        attrImage,
        rareImage;

    /// <summary>How the paths of this view's rims begin; the rarity completes them.</summary>
    public string framePath = "parts/card-frame-";
    public Node? starRoot,
        starObj;
    public required ClipPlayer rarityAnm;

    readonly List<CardInfoStarUI> stars = [];
    Routine? coRarityAnim;
    bool isURPlus;

    public CardFace Face { get; protected set; } = CardFace.Blank;
    public RawPicture? Image => image;

    protected abstract RarityAnimation.CardSize GlowSize { get; }

    /// <summary>Takes the picture away, also one that is still on its way, and shows the placeholder.</summary>
    public void ResetImage() => PictureRequest.Begin(image, imageDefault.Node);

    protected override void OnEnable() => RestartGlow();

    protected override void OnDisable() => coRarityAnim?.Stop();

    protected void ShowMarks(bool isSin, bool isRare, bool isMovieStillMark)
    {
        CardMarks.Show(attrImage, isSin ? CardMarks.Sin(Face.Sin) : null);
        CardMarks.ShowRarity(rareImage, isRare ? Face.Rarity : 0, Face.IsURPlus);
        CardMarks.Show(frameImage, CardMarks.Frame(framePath, Face.Rarity));
        movieStillMarkObj.Node.Active = isMovieStillMark && Face.IsMovieStill;
    }

    /// <summary>Only SSR cards and better ones shine.</summary>
    protected void ShowGlow(bool bURPlus)
    {
        isURPlus = bURPlus;
        rarityAnm.Node.Active = Face.Rarity >= (int)Rarity.SSR;
        RestartGlow();
    }

    void RestartGlow()
    {
        coRarityAnim?.Stop();
        if (IsActive && rarityAnm.Exists() && rarityAnm.Node.Active)
            coRarityAnim = SceneManager.StartCoroutineByInstance(RarityAnimation.Play(rarityAnm, GlowSize, isURPlus));
    }

    /// <summary>One star for each step of the rarity, lit up to the rank. The copies are kept for the next card.</summary>
    protected void ShowStars(int rarity, int rank, CardInfoStarUI.starSize size)
    {
        while (stars.Count < rarity && Instantiate(starObj, starRoot)?.Get<CardInfoStarUI>() is { } star)
            stars.Add(star);
        for (var i = 0; i < stars.Count; i++)
        {
            SetActive(stars[i], i < rarity);
            stars[i].Init(i < rank, true, rank == rarity, size);
        }
    }
}
