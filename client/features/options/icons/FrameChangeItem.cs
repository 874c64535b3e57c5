using Engine;
using KITRA.Common;

namespace KITRA.Option.User;

/// <summary>An icon frame in the grid.</summary>
public sealed class FrameChangeItem : CollectionItem
{
    const int NoFrame = 80000;

    public RawPicture? imageFrame;
    public Node? goDefault,
        goRareEffect;
    public Text? textNone;

    protected override void LoadIcon(int id)
    {
        SetActive(textNone, id == NoFrame);
        SetActive(goRareEffect, false);
        UserIconFrameLoader.Load(UserIconFrameLoader.IconType.Small, id, imageFrame, goDefault, () =>
        {
            if (CollectionId == id)
                SetActive(goRareEffect, FramedIcon.HasEffect(id));
        });
    }
}
