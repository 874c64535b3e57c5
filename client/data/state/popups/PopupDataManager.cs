namespace KITRA.Data;

using KITRA.App;
using KITRA.Network.Response;

/// <summary>What opens by itself over the home screen.</summary>
public static class PopupDataManager
{
    static readonly List<PopupData> popups = [];

    /// <summary>While set, answers do not change this store; home applies the latest one itself when it is ready.</summary>
    public static bool IsNoCache { get; set; }

    public static void Set(Popup? popup)
    {
        if (IsNoCache)
            return;
        popups.Clear();
        popups.AddRange((popup?.list ?? []).Select(row => new PopupData { Data = row }));
    }

    public static void Reset()
    {
        IsNoCache = false;
        popups.Clear();
    }

    public static PopupData? Get(int popup_id) => popups.Find(x => x.PopupID == popup_id);

    /// <summary>Those to open now; null when there is no popup at all.</summary>
    public static List<PopupData>? GetPopupByAutoPopups() =>
        popups.Count == 0 ? null : popups.FindAll(x => x.IsPopup && x.IsInPeriod);

    /// <summary>One popup.</summary>
    public sealed class PopupData : Entry<Popup.List>
    {
        public int PopupID => Data?.id ?? 0;
        public int PopupType => Data?.type ?? 0;
        public int TargetID => Data?.target_id ?? 0;
        public string Url => Data?.url ?? "";
        public string UrlButtonText => Data?.url_button_text ?? "";
        public string ImagePath => Data?.PopupImagePath ?? "";
        public string ExplainImage => Data?.explain_image ?? "";
        public AppealCard? AppealCard => Data?.appeal_card;
        public int EventTargetType => Data?.event_target_type ?? 0;
        public int EventTargetId => Data?.event_target_id ?? 0;
        public int ChapterNo => Data?.chapter_no ?? 0;
        public int ModeType => Data?.mode_type ?? 1;
        public int MovieId => Data?.movie_id ?? 0;

        // Whole seconds, unlike those of promotion talks.
        public float MovieStartSec => (Data?.movie_start_msec ?? 0) / 1000;
        public float MovieEndSec => (Data?.movie_end_msec ?? 0) / 1000;

        public bool IsOnce => Data is { is_once: 1 };
        public bool IsEndLess => Data is { end: "" };
        public DateTime EndTime => Data?.End ?? DateTime.MinValue;
        public bool IsInPeriod => Data != null && Period.IsOpen(Data.start, Data.end, GameTimer.Now);

        /// <summary>It opens by itself.</summary>
        public bool IsPopup
        {
            get => Data is { is_pop: 1 };
            set
            {
                if (Data != null)
                    Data.is_pop = value ? 1 : 0;
            }
        }
    }
}
