namespace KITRA.SceneQuest.UI;

using VemraUtil;

/// <summary>The team pages of battle preparation, and the glow stick pictures they share.</summary>
public sealed class AllUnitScrollViewController : TeamPager<UnitScrollViewControlUI>
{
    readonly Dictionary<int, Texture?> iconTexs = [];

    public static string CyalumeIconPath(int itemID) => ItemDataManager.Get(itemID)?.MasterData?.ItemIconPath ?? "";

    public void InitializeAllView(Action onStickChanged)
    {
        ListenToSwipes(OnSwipe);
        foreach (var view in views)
            view.Initialize(GetCyalumeTex, onStickChanged);
    }

    public void LoadAndCacheCyalumeTexture()
    {
        foreach (var stick in ResponseCache.MetaGetData?.master_support_item.list ?? [])
            LoadGeneralImg(texture => iconTexs[stick.item_id] = texture, stick.item_id);
    }

    /// <summary>Null while the picture is on its way, or if it could not be had.</summary>
    public Texture? GetCyalumeTex(int itemID) => iconTexs.GetValueOrDefault(itemID);

    protected override void EndTeamChange()
    {
        BattlePrepareModalSetting.SetIsNowTeamChange(false);
        BattlePrepareModalSetting.SetActiveBlockTap(false);
    }

    static void OnSwipe(int dir)
    {
        if (!BattlePrepareModalSetting.GetIsOpenCardInfoModal() && !BattlePrepareModalSetting.GetIsNowTeamChange())
            BattlePrepareModalSetting.ChangeWindow(dir);
    }

    static void LoadGeneralImg(Action<Texture?> onFinish, int itemID)
    {
        if (CyalumeIconPath(itemID) is { Length: > 0 } path)
            GeneralImageManager.Load(path, onFinish, GeneralImageManager.LoadType.LoadOrDownload, "", true, null);
    }
}
