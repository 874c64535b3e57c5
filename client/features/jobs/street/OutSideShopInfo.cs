namespace KITRA.SceneJOBS.UI.OutSideShop;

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
    public required Node rootCharacter;
    public required MemberIcon iconTemplate;

    readonly List<MemberIcon> charas = [];

    /// <summary>False for a character who is in no work column.</summary>
    public bool Add(int chara_id)
    {
        if (JobDataManager.GetColumnByWorkingCharaID(chara_id) is not { } column || CreateIcon() is not { } icon)
            return false;
        icon.Initialize(column.ColumnNo, true);
        icon.buttonActionChara = icon.ScrollToShop;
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
        UpdateInfo();
        SetActive(icon, true);
        return icon;
    }

    void UpdateInfo()
    {
        rootCharacter.Active = charas.Count > 0;
        if (charas.Count < 2)
            return;
        // Many move closer together, as they stand between the street's arrow and the bottom of the screen.
        const float widest = 8;
        var room = Node.Size.Y - charas.Count * charas[0].Node.Size.Y;
        rootCharacter.Get<VerticalGroup>()!.Spacing = Math.Min(widest, room / (charas.Count - 1));
    }
}
