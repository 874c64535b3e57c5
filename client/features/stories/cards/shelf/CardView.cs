namespace KITRA.SceneCardStory.Top;

using KITRA.SceneCardStory.Data;
using VemraUtil.Scene;

/// <summary>A card's tile: its picture, its marks, and a pip for each of its stories.</summary>
public sealed class CardView : UIBase
{
    [Runtime]
    public Action<CardData>? OnSelect;
    public required Button button;
    public required RawPicture imageCardStory;
    public required Node defaultIcon,
        goBadge,
        goGlow,
        goMarkNew,
        goComplete,
        goMarkMovieStill;
    public Picture[] goProgresses = [];
    public required Sprite pipOn,
        pipOff;
    public required LikeToggle toggleFavorite;

    public CardData? Card { get; private set; }

    // The card may have come in another app that lay over this one.
    protected override void OnEnable() => ShowNews();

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
        goMarkMovieStill.Active = card.IsMovieStill;
        goComplete.Active = record.IsComplete();
        ShowNews();
        foreach (var (index, pip) in goProgresses.Index())
        {
            SetActive(pip, card.Story(index) != null);
            pip.Sprite = card.Story(index) is { is_get: not 0 } ? pipOn : pipOff;
        }
        SceneManager.StartCoroutineByInstance(card.SetTexture(imageCardStory, defaultIcon));
    }

    void ShowNews()
    {
        if (Card is not { } card)
            return;
        goMarkNew.Active = card.IsNew;
        goBadge.Active = card.IsOpenable1();
        goGlow.Active = card.IsOpenable1();
    }
}
