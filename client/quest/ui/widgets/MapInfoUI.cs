namespace KITRA.SceneQuest.UI;

using MapType = KITRA.Network.Response.MasterQuest.MapType;

/// <summary>The plates at the foot of the map: its stars, and the keys that the player has for its locks.</summary>
public sealed class MapInfoUI : UIBase
{
    public required Text nowGetResultNum;
    public required Text allCanGetResultNum;
    public required Node KeyObject;

    /// <summary>Explains the key.</summary>
    public required Modal.Button keyButton;
    public required Text GetKeyNum;
    public required RawPicture KeyIcon;
    public required Node starnormalBase;
    public required Node starhardBase;
    public required Node keynormalBase;
    public required Node keyhardBase;

    public int NowGetResultNum
    {
        set => nowGetResultNum.Value = $"{value:#,0}";
    }

    public int AllCanGetResultNum
    {
        set => allCanGetResultNum.Value = $"/{value:#,0}";
    }

    public bool KeyItem
    {
        set => KeyObject.Active = value;
    }

    public int KeyItemNum
    {
        set => GetKeyNum.Value = $"{value:#,0}";
    }

    /// <summary>A picture that could not be loaded changes nothing.</summary>
    public void ShowKeyItemImage(Texture? picture)
    {
        if (picture == null)
            return;
        KeyIcon.Texture = picture;
        KeyIcon.Node.Active = true;
    }

    public void SetActiveStarBase(MapType mapType) => ShowBase(starnormalBase, starhardBase, mapType);

    public void SetActiveKeyBase(MapType mapType) => ShowBase(keynormalBase, keyhardBase, mapType);

    static void ShowBase(Node? normalBase, Node? hardBase, MapType mapType)
    {
        SetActive(normalBase, mapType == MapType.NORMAL);
        SetActive(hardBase, mapType == MapType.SECRET);
    }
}
