namespace KITRA.SceneJOBS.UI.OutSideShop;

using System.Numerics;
using KITRA.SceneJOBS.UI.MemberList;

/// <summary>Shows at the screen's edges who works at shops that are scrolled out of view.</summary>
public sealed class OutSideShopInfoManager : UIBase
{
    public enum CreatePoint
    {
        Invalid = -1,
        Left,
        Right,
    }

    public required OutSideShopInfo rootLeft,
        rootRight;

    readonly Dictionary<int, CreatePoint> charaInfos = [];

    public static OutSideShopInfoManager? Instance => MapViewManager.Instance?.outSide;

    public void RegistInfo(int chara_id, CreatePoint point)
    {
        if (!charaInfos.ContainsKey(chara_id) && Panel(point)?.Add(chara_id) == true)
            charaInfos[chara_id] = point;
    }

    public void ChangeWorkingStatus(int chara_id, bool is_working) => PanelOf(chara_id)?.SetWorking(chara_id, is_working);

    public void UnRegistInfo(int chara_id)
    {
        PanelOf(chara_id)?.Remove(chara_id);
        charaInfos.Remove(chara_id);
    }

    OutSideShopInfo? PanelOf(int chara_id) => Panel(charaInfos.GetValueOrDefault(chara_id, CreatePoint.Invalid));

    OutSideShopInfo? Panel(CreatePoint point) =>
        point switch
        {
            CreatePoint.Left => rootLeft,
            CreatePoint.Right => rootRight,
            _ => null,
        };
}

/// <summary>The faces at one edge; a tap on one leads to its shop.</summary>
public sealed class OutSideShopInfo : UIBase
{
    /// <summary>As many as have room below the shops.</summary>
    const int Rows = 2;

    public required Node rootCharacter;
    public required MemberIcon iconTemplate;

    /// <summary>From one column of faces to the next, towards the middle of the screen, and from one row to the next.</summary>
    public Vector2 step;

    readonly List<MemberIcon> charas = [];

    /// <summary>False for a character who is in no work column.</summary>
    public bool Add(int chara_id)
    {
        if (JobDataManager.GetColumnByWorkingCharaID(chara_id) is not { } column || CreateIcon() is not { } icon)
            return false;
        icon.Initialize(column.ColumnNo, true);
        icon.buttonActionChara = icon.ScrollToShop;
        UpdateInfo();
        return true;
    }

    public void SetWorking(int chara_id, bool is_working) => Find(chara_id)?.IsFinished = !is_working;

    public void Remove(int chara_id)
    {
        if (Find(chara_id) is not { } icon)
            return;
        charas.Remove(icon);
        icon.Node.Destroy();
        UpdateInfo();
    }

    MemberIcon? Find(int chara_id) => charas.Find(icon => icon.CharaID == chara_id);

    MemberIcon? CreateIcon()
    {
        if (Instantiate(iconTemplate, rootCharacter) is not { } icon)
            return null;
        charas.Add(icon);
        rootCharacter.Active = true;
        SetActive(icon, true);
        return icon;
    }

    void UpdateInfo()
    {
        rootCharacter.Active = charas.Count > 0;
        // The farthest shop comes first, so that a face that comes or goes while the street is dragged moves no other.
        foreach (var (i, icon) in charas.OrderBy(icon => icon.JobID * Math.Sign(step.X)).Index())
            icon.Node.AnchoredPosition = step * new Vector2(i / Rows, i % Rows);
    }
}
