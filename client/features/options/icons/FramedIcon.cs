namespace KITRA.Option.User;

using KITRA.Common;

/// <summary>The large user icon inside its frame. Pictures that are already shown are not loaded again.</summary>
public sealed class FramedIcon : UIBase
{
    public required RawPicture imageIconL,
        imageFrameL;
    public required Node goIconLDefault,
        goRareEffect;
    int currentIconCollectionId,
        currentFrameCollectionId;

    public static bool HasEffect(int frameId) => ResponseCache.MetaGetData?.GetFrame(frameId) is { IsEffect: true };

    public void SetIcon(int collectionId)
    {
        if (collectionId == currentIconCollectionId)
            return;
        currentIconCollectionId = collectionId;
        imageIconL.Node.Active = false;
        UserIconLoader.Load(UserIconLoader.IconType.Large, collectionId, imageIconL, goIconLDefault);
    }

    public void SetFrame(int collectionId)
    {
        if (collectionId == currentFrameCollectionId)
            return;
        currentFrameCollectionId = collectionId;
        goRareEffect.Active = false;
        UserIconFrameLoader.Load(UserIconFrameLoader.IconType.Large, collectionId, imageFrameL, null, () =>
        {
            if (currentFrameCollectionId == collectionId)
                goRareEffect.Active = HasEffect(collectionId);
        });
    }
}
