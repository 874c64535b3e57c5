namespace KITRA.SceneCardStory.Top;

using Engine;
using KITRA.SceneCardStory.Data;
using KITRA.Util.Sound;
using VemraUtil.Scene;

/// <summary>A card's tile: its picture, its marks, and a pip for each of its stories.</summary>
public sealed class CardView : UIBase
{
    [Runtime]
    public Action<CardData>? OnSelect;
    public Button? button;
    public RawPicture? imageCardStory;
    public Node? defaultIcon,
        goBadge,
        goGlow,
        goMarkNew,
        goComplete,
        goMarkMovieStill;
    public Picture[] goProgresses = [];
    public Sprite? pipOn,
        pipOff;
    public LikeToggle toggleFavorite = null!;

    public CardData? Card { get; private set; }

    public void Init(CardData card)
    {
        Card = card;
        var record = card.responseCard;
        SetButtonListener(button, () =>
        {
            SePlayer.PlaySE(SeId.Select, false);
            OnSelect?.Invoke(card);
        });
        toggleFavorite.Init(record);
        SetActive(goMarkMovieStill, card.IsMovieStill);
        SetActive(goComplete, record.IsComplete());
        SetActive(goMarkNew, record.IsNew && !record.IsComplete());
        SetActive(goBadge, card.IsOpenable1());
        SetActive(goGlow, card.IsOpenable1());
        foreach (var (index, pip) in goProgresses.Index())
        {
            SetActive(pip, card.Story(index) != null);
            pip.Sprite = card.Story(index) is { is_get: not 0 } ? pipOn : pipOff;
        }
        SceneManager.StartCoroutineByInstance(card.SetTexture(imageCardStory, defaultIcon));
    }
}
