/*
 * Fills one row from a video's record and master data; both must be present. Rows are reused, so
 * Init sets every mark anew, shown or not, and starts the preview for the first row only. Each
 * frame SetLimit then compares the game time with the withdrawal dates and shows or hides the
 * countdown.
 */
namespace KITRA.SceneZuderIrir;

using KITRA.App;
using KITRA.Common;
using MovieData = KITRA.Data.MovieDataManager.MovieData;

/// <summary>One video in the list: its picture, marks, how much was watched and how long it stays.</summary>
public sealed partial class MovieBar : UIBase
{
    const int NoticeDays = 30,
        CountdownHours = 48;

    [Runtime]
    public Action<MovieData>? OnSelect;
    public required Button button;
    public required RawPicture imageThumbnail;
    public required Node goDefaultImage,
        goMarkVip,
        goLockVip,
        goFrameNormal,
        goFrameVip,
        goMarkNew,
        goMarkHot,
        goPublicLimitRoot;
    public required Text textEpisodeTitle,
        textCategory,
        textPublicLimit;
    public required Slider sliderSeek;

    MovieData movieData = null!;

    /// <summary>When the countdown begins and ends; null for a video that stays.</summary>
    (DateTime Notice, DateTime End)? withdrawal;
    /// <summary>
    /// The seconds last written to the countdown; Init sets -1, which no remaining time equals, so
    /// a reused row writes its own text.
    /// </summary>
    long shownSeconds;

    public static bool IsLocked(MovieData movie) => movie.Data is { IsVip: true } && !UserManager.IsVipUser();

    public void Init(MovieData movie, bool bFirst)
    {
        movieData = movie;
        var record = movie.Data!;
        var master = movie.Master!;
        SetButtonListener(button, () =>
        {
            SePlayer.PlaySE(SeId.Select, false);
            OnSelect?.Invoke(movie);
        });
        goFrameNormal.Active = !record.IsVip;
        goFrameVip.Active = record.IsVip;
        goMarkVip.Active = record.IsVip;
        goLockVip.Active = IsLocked(movie);
        goMarkNew.Active = master.IsNew;
        goMarkHot.Active = master.IsRecommended;
        // Non-breaking spaces keep the title from wrapping between words.
        textEpisodeTitle.SetShortened(master.title.Replace(' ', '\u00A0'));
        SetText(textCategory, movie.Category?.title);
        sliderSeek.Node.Active = record.progress > 0;
        // Progress is in percent: 45 puts the slider at .45.
        SetSliderValue(sliderSeek, record.progress / 100f);
        withdrawal = master.end_notice == "" || master.end == "" ? null : (master.EndNotice, master.End);
        shownSeconds = -1;
        SetLimit();
        LoadThumbnail();
        if (bFirst)
            coLoop = StartRoutine(Preview());
    }

    void LoadThumbnail() => PictureRequest.Load(movieData.Master!.ThumbnailImagePath, imageThumbnail, goDefaultImage);

    protected override void OnFrame() => SetLimit();

    void SetLimit()
    {
        // Without a withdrawal this is zero, and the comparison with a null date below is false,
        // so the limit stays hidden. After the end it stays at zero.
        var left = TimeSpan.FromSeconds(Math.Max(0, (long)((withdrawal?.End - GameTimer.Now)?.TotalSeconds ?? 0)));
        var isShown = GameTimer.Now >= withdrawal?.Notice && left.Days < NoticeDays;
        goPublicLimitRoot.Active = isShown;
        // Called each frame, but the text changes at most once for each second left.
        if (!isShown || shownSeconds == (long)left.TotalSeconds)
            return;
        shownSeconds = (long)left.TotalSeconds;
        var hours = (int)left.TotalHours;
        // With 50 hours left the text gives 2 days; from 47:59:59 down it is a clock. The hours
        // are total hours, so they may pass 24.
        textPublicLimit.Value =
            hours >= CountdownHours
                ? LocalizeManager.FormatPlural("ZUDERIRIR_PUBLICLIMIT_DAYS", left.Days)
                : LocalizeManager.Format("ZUDERIRIR_PUBLICLIMIT_TIME", $"{hours:00}:{left.Minutes:00}:{left.Seconds:00}");
    }
}
