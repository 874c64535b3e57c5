namespace KITRA.Option.User;

using KITRA.Common;
using KITRA.Network.Response;

/// <summary>An icon frame in the grid; one that the player lacks is covered.</summary>
public sealed class FrameChangeItem : CollectionItem
{
    const int NoFrame = 80000;

    public required RawPicture imageFrame;
    public required Node goDefault,
        goRareEffect,
        goUnacquired;
    public required Text textNone;

    public override void Init(Icon.List data, int currentCollectionId)
    {
        base.Init(data, currentCollectionId);
        goUnacquired.Active = data.is_get == 0;
    }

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
