namespace KITRA.SceneCardStory;

using Engine;
using KITRA.Network.Response;
using KITRA.Util.Sound;

/// <summary>The heart with which a card is liked; it pops when it lights up.</summary>
public sealed class LikeToggle : UIBase
{
    public Toggle toggle = null!;
    public ClipPlayer? pop;
    public Node? goOn,
        goSparks;

    public void Init(CardStory.List record, Action? onChanged = null)
    {
        toggle.SetSilently(record.IsLike);
        SetActive(goOn, record.IsLike);
        SetActive(goSparks, false);
        SetToggleListener(toggle, isLiked =>
        {
            SePlayer.PlaySE(SeId.Select, false);
            record.IsLike = isLiked;
            SetActive(goOn, isLiked);
            SetActive(goSparks, isLiked);
            if (isLiked)
                pop?.Play("Pop");
            onChanged?.Invoke();
        });
    }
}
