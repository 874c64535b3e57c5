namespace KITRA.Option.Modal;

using KITRA.Common;
using KITRA.Network.Response;
using KITRA.Option.User;

/// <summary>A user icon in the grid; one that the player lacks is covered.</summary>
public sealed class IconChangeItem : CollectionItem
{
    public required RawPicture imageIcon;
    public required Node goUnacquired;

    public override void Init(Icon.List data, int currentCollectionId)
    {
        base.Init(data, currentCollectionId);
        goUnacquired.Active = data.is_get == 0;
    }

    protected override void LoadIcon(int id)
    {
        imageIcon.Node.Active = false;
        UserIconLoader.Load(UserIconLoader.IconType.Small, id, imageIcon, null);
    }
}
