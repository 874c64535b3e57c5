namespace KITRA.SceneCardStory;

using KITRA.Network.Response;

/// <summary>The heart with which a card is liked; it pops when it lights up.</summary>
public sealed class LikeToggle : UIBase
{
    public required Toggle toggle;
    public required ClipPlayer pop;
    public required Node goOn,
        goSparks;

    public void Init(CardStory.List record, Action? onChanged = null)
    {
        toggle.SetSilently(record.IsLike);
        goOn.Active = record.IsLike;
        goSparks.Active = false;
        SetToggleListener(toggle, isLiked =>
        {
            SePlayer.PlaySE(SeId.Select, false);
            record.IsLike = isLiked;
            goOn.Active = isLiked;
            goSparks.Active = isLiked;
            if (isLiked)
                pop.Play("Pop");
            onChanged?.Invoke();
        });
    }
}
