namespace KITRA.Data;

using KITRA.App;
using KITRA.Network.Response;
using KITRA.Notice;

/// <summary>The gachas on offer.</summary>
public static class GachaDataManager
{
    public static readonly EntryList<GachaData> gachaes = new(x => x.GachaId);

    /// <summary>A gacha that stays on offer keeps its entry and its place.</summary>
    public static void Set(Gacha? gacha)
    {
        if (gacha?.list == null)
            return;
        Gacha.List.TypeGacha[] rows = [.. gacha.list.SelectMany(x => x.type_gacha)];
        var ids = rows.Select(x => x.id).ToHashSet();
        gachaes.RemoveAll(x => !ids.Contains(x.GachaId));
        foreach (var row in rows)
            gachaes.Take(row.id, row);
        GachaNoticeManager.Set(gachaes);
    }

    public static void Reset() => gachaes.Clear();

    public static GachaData? Get(int gachaId, bool nonDisplay) =>
        gachaes.Get(gachaId) is { } gacha && (nonDisplay || gacha.IsDisplay) ? gacha : null;

    public static GachaData? Get(GachaType type, bool nonDisplay) =>
        gachaes.Find(x => x.MasterData?.Is(type) == true && (nonDisplay || x.IsDisplay));

    public static GachaData? Get(string gachaCode, bool nonDisplay) =>
        gachaes.Find(x => x.MasterData?.gacha_code == gachaCode && (nonDisplay || x.IsDisplay));

    public static List<GachaData> GetRevivals() => gachaes.FindAll(x => x is { IsDisplay: true, Data.IsRevival: true });

    // ---- free draws

    /// <summary>For the badge of the gacha app. Revivals count only after their release date.</summary>
    public static void GetFreeGachaCount(out int count)
    {
        var isHeldBack =
            ServerSettingManager.GetDateTime(ServerSettingType.RevivalRelease, out var release) && GameTimer.Now < release;
        count = gachaes.Count(x => x.IsFree && !(isHeldBack && x.Data!.IsRevival));
    }

    /// <summary>The same while the quest tutorial runs, which knows no events.</summary>
    public static void GetQuestTutorialFreeGachaCount(out int count) =>
        count = gachaes.Count(x => x.IsFree && !x.Data!.IsRevival && !x.MasterData!.Is(GachaType.Event));

    /// <summary>A number of draws is free until a deadline.</summary>
    public static bool HasCountedFree =>
        gachaes.Any(x => x.IsFree && x.Data!.mode.Any(mode => mode is { IsCountFree: true, IsFree: true }));

    /// <summary>One gacha.</summary>
    public sealed class GachaData : Entry<Gacha.List.TypeGacha>
    {
        public int GachaId => Data?.id ?? -1;
        public int SortNo => Data?.sort_no ?? -1;
        public bool IsDisplay => Data is { IsDisplay: true };
        public MasterGacha.List? MasterData => ResponseCache.GetMasterGacha(GachaId);

        internal bool IsFree =>
            Data is { is_display: not 0, IsEnd: false }
            && MasterData is { } master
            && !master.Is(GachaType.Tutorial)
            && Data.IsFreeContains();
    }
}
