namespace KITRA.Notice;

using KITRA.Network.Api;
using KITRA.Network.Response;
using KITRA.Tutorial;

/// <summary>Tells the player of free draws: one notice of each kind a frame, however many gachas have one.</summary>
public sealed class GachaNoticeManager : BehaviourSingleton<GachaNoticeManager>
{
    static readonly List<GachaNoticeData> noticeDatas = [];
    static bool isPublishedNoticeInFrame,
        isPublishedNoticeInFrameForCountGacha;

    public static void Set(EntryList<GachaDataManager.GachaData> gachaes)
    {
        _ = Instance;
        // A free draw of a gacha that is no longer on offer must not be announced.
        noticeDatas.RemoveAll(x => gachaes.Get(x.Data.GachaId) != x.Data);
        foreach (var gacha in gachaes)
            if (!noticeDatas.Exists(x => x.Data == gacha))
                noticeDatas.Add(new GachaNoticeData(gacha));
    }

    public static void Reset() => noticeDatas.Clear();

    protected override void OnFrame() => Watch();

    static void Watch()
    {
        if (noticeDatas.Count == 0 || Notices.MustWait())
            return;
        isPublishedNoticeInFrame = false;
        isPublishedNoticeInFrameForCountGacha = false;
        foreach (var data in noticeDatas)
            data.Update();
    }

    static void PublishNotice(int gacha_id, int max_count)
    {
        if (max_count < 1)
        {
            if (!isPublishedNoticeInFrame)
                Notices.Raise(ToastType.FreeGacha, gacha_id);
            isPublishedNoticeInFrame = true;
            return;
        }
        if (!isPublishedNoticeInFrameForCountGacha)
            Notices.Raise(ToastType.CountGacha, gacha_id, max_count);
        isPublishedNoticeInFrameForCountGacha = true;
        new GachaView { post_data = { gacha_id = gacha_id } }.Send(QueueType.Less);
    }

    /// <summary>Whether the free draw of one gacha was announced; it is again when the next one comes.</summary>
    sealed class GachaNoticeData(GachaDataManager.GachaData data)
    {
        static List<int> Told => SaveData.Instance.noticeMng.toldFreeGachas;

        bool IsPublishedNotice
        {
            get;
            set
            {
                if (field != value)
                    InGameNoticeManager.SetTold(Told, data.GachaId, value);
                field = value;
            }
        } = Told.Contains(data.GachaId);

        public GachaDataManager.GachaData Data => data;

        public void Update()
        {
            if (
                data.Data is not { is_display: not 0, IsEnd: false } row
                || data.MasterData is not { } master
                || master.Is(GachaType.Tutorial)
            )
                return;
            if (!row.IsFreeContains())
            {
                IsPublishedNotice = false;
                return;
            }
            if (IsPublishedNotice && !row.mode.Any(IsReleased))
                return;
            var isAll = TutorialManager.IsQuestFinished;
            if (master.Is(GachaType.Event) && !isAll)
                return;
            if (isAll && row.mode.Any(IsReleased))
            {
                var count = row.mode.Where(IsReleased).Max(mode => master.GetMode(mode.id)?.max_count ?? 0);
                foreach (var mode in row.mode.Where(IsReleased))
                    mode.is_view = 1;
                IsPublishedNotice = true;
                PublishNotice(data.GachaId, count);
            }
            else if (!IsPublishedNotice)
            {
                IsPublishedNotice = true;
                // A number of free draws was told as such, perhaps before the game's last start.
                if (!isAll || row.mode.Any(mode => mode is { IsFree: true, IsCountFree: false }))
                    PublishNotice(data.GachaId, 0);
            }
        }

        /// <summary>A number of draws has become free, of which the player has not been told.</summary>
        static bool IsReleased(Gacha.List.TypeGacha.Mode mode) => mode is { is_view: 0, IsCountFree: true, IsFree: true };
    }
}
