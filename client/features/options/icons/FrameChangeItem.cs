namespace KITRA.Option.User;

using KITRA.Common;

/// <summary>An icon frame in the grid.</summary>
public sealed class FrameChangeItem : CollectionItem
{
    const int NoFrame = 80000;

    public required RawPicture imageFrame;
    public required Node goDefault,
        goRareEffect;
    public required Text textNone;

    protected override void LoadIcon(int id)
    {
        textNone.Node.Active = id == NoFrame;
        goRareEffect.Active = false;
        UserIconFrameLoader.Load(UserIconFrameLoader.IconType.Small, id, imageFrame, goDefault, () =>
        {
            if (CollectionId == id)
                goRareEffect.Active = FramedIcon.HasEffect(id);
        });
    }
}
