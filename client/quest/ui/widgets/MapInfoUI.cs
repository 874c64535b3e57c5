namespace KITRA.SceneQuest.UI;

using Engine;
using MapType = KITRA.Network.Response.MasterQuest.MapType;

/// <summary>The plates at the foot of the map: its stars, and the keys that the player has for its locks.</summary>
public sealed class MapInfoUI : UIBase
{
    public Text? nowGetResultNum;
    public Text? allCanGetResultNum;
    public Node? KeyObject;
    public Text? GetKeyNum;
    public RawPicture? KeyIcon;
    public Node? starnormalBase;
    public Node? starhardBase;
    public Node? keynormalBase;
    public Node? keyhardBase;

    public int NowGetResultNum
    {
        set => SetText(nowGetResultNum, $"{value:#,0}");
    }

    public int AllCanGetResultNum
    {
        set => SetText(allCanGetResultNum, $"/{value:#,0}");
    }

    public bool KeyItem
    {
        set => SetActive(KeyObject, value);
    }

    public int KeyItemNum
    {
        set => SetText(GetKeyNum, $"{value:#,0}");
    }

    /// <summary>A picture that could not be loaded changes nothing.</summary>
    public void ShowKeyItemImage(Texture? picture)
    {
        if (picture == null)
            return;
        SetTexture(KeyIcon, picture);
        SetActive(KeyIcon, true);
    }

    public void SetActiveStarBase(MapType mapType) => ShowBase(starnormalBase, starhardBase, mapType);

    public void SetActiveKeyBase(MapType mapType) => ShowBase(keynormalBase, keyhardBase, mapType);

    static void ShowBase(Node? normalBase, Node? hardBase, MapType mapType)
    {
        SetActive(normalBase, mapType == MapType.NORMAL);
        SetActive(hardBase, mapType == MapType.SECRET);
    }
}
