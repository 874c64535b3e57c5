namespace KITRA.Phone;

using Engine;

/// <summary>The ground of a list row: lit while it has news, tinted in its person's temper; template "Phone/Row".</summary>
public sealed class RowLook : UIBase
{
    public Node? goLit;
    public Picture? wash,
        emblem;

    /// <summary>By character number, from 1.</summary>
    public Sprite?[] emblems = [];
    public Color[] washes = [];

    public void SetLit(bool isLit) => SetActive(goLit, isLit);

    public void SetPerson(int charaNo)
    {
        var hasTemper = charaNo >= 1 && charaNo <= emblems.Length;
        SetActive(wash, hasTemper);
        SetActive(emblem, hasTemper);
        if (!hasTemper)
            return;
        SetSprite(emblem, emblems[charaNo - 1]);
        SetColor(wash, washes[charaNo - 1]);
    }
}
