namespace KITRA.Phone;

/// <summary>The ground of a list row: lit while it has news, tinted in its person's temper; template "Phone/Row".</summary>
public sealed class RowLook : UIBase
{
    public required Node goLit;
    public required Picture wash,
        emblem;

    /// <summary>By character number, from 1.</summary>
    public Sprite?[] emblems = [];
    public Color[] washes = [];

    public void SetLit(bool isLit) => goLit.Active = isLit;

    public void SetPerson(int charaNo)
    {
        var hasTemper = charaNo >= 1 && charaNo <= emblems.Length;
        wash.Node.Active = hasTemper;
        emblem.Node.Active = hasTemper;
        if (!hasTemper)
            return;
        emblem.Sprite = emblems[charaNo - 1];
        wash.Color = washes[charaNo - 1];
    }
}
