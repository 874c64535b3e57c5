namespace KITRA.Gacha;

using KITRA.App;
using Response = KITRA.Network.Response;

/// <summary>The free draws that come back at a known time, for the notifications that the device plans.</summary>
public sealed class FreeGachaNoticeManager : BehaviourSingleton<FreeGachaNoticeManager>
{
    readonly List<FreeModeData> freeModes = [];

    public static List<FreeModeData> FreeModes => Instance.freeModes;

    public static void Set(Response.Gacha? gacha)
    {
        Clear();
        foreach (var row in (gacha?.list ?? []).SelectMany(x => x.type_gacha).Where(x => !x.IsEnd))
            FreeModes.AddRange(row.mode.Where(x => x.IsFreeRecoverying).Select(x => new FreeModeData(row.id, x)));
    }

    public static void Clear() => FreeModes.Clear();

    protected override void OnFrame()
    {
        if (freeModes.Count == 0)
            return;
        freeModes.RemoveAll(x => x.IsRecoveried);
        foreach (var mode in freeModes)
            mode.Check();
    }

    /// <summary>A used free draw and when it comes back.</summary>
    public sealed class FreeModeData(int gachaId, Response.Gacha.List.TypeGacha.Mode mode)
    {
        public int gachaId = gachaId;
        public bool IsRecoveried { get; private set; }
        public DateTime EndTime { get; } = mode.End;

        internal void Check() => IsRecoveried |= GameTimer.Now >= EndTime;
    }
}
