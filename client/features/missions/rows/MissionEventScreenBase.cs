/*
 * Gives a mission screen its banner, logo, background, effect and period texts, and closes it when
 * the time to play runs out. CreateView fixes the order: the subclass shows its orders, the
 * pictures are loaded if the mission has changed, then playEnd is read and ShowPeriod decides
 * between open and closed. After that TimeCheck compares playEnd with the clock and calls
 * ShowPeriod once it has passed.
 */
namespace KITRA.SceneMission;

using KITRA.App;
using KITRA.Common;
using KITRA.Network.Response;
using Analytics = KITRA.Util.Ad.Event.Manager;

/// <summary>A screen under a banner, whose mission may end while it is open.</summary>
public abstract class MissionEventScreenBase : MissionScreenUIBase
{
    public required RawPicture bgImage,
        onePictureBgImage,
        banner,
        logoIcon;
    public required Text periodText,
        getPeriodText;
    public required Node endMark;
    public required Button rewardDetailsBtn;

    DateTime playEnd = DateTime.MaxValue;
    /// <summary>
    /// The mission whose pictures are showing, so that a refresh of the same mission neither loads
    /// them again nor restarts the effect.
    /// </summary>
    int picturedMissionId = -1;

    protected bool IsClosed { get; private set; }

    public override void Init(
        MissionDataController missionData,
        int tabId,
        int missionId,
        Action? tabBadgeAct,
        Action? returnHomeAct
    )
    {
        base.Init(missionData, tabId, missionId, tabBadgeAct, returnHomeAct);
        // Read after base.Init, because the CreateView that it runs is what sets missionDataList.
        var kind = missionDataList?.master_mission?.event_mission_type;
        if (kind == EventMissionType.Charge)
            Analytics.Event_OpenDiamondCharge(getMissionId);
        else if (kind == EventMissionType.Use)
            Analytics.Event_OpenDiamondUse(getMissionId);
    }

    public sealed override void CreateView()
    {
        base.CreateView();
        if (missionDataList == null)
            return;
        // Comes before master is read, because ShowOrders may pick another mission and replace
        // missionDataList.
        ShowOrders();
        var master = missionDataList.master_mission!;
        if (picturedMissionId != master.mission_id)
        {
            picturedMissionId = master.mission_id;
            SetBannerAndLogo(master.mission_code);
            SetBg(master);
            SetEffect(master.effect_type, master.texture);
        }
        playEnd = missionDataList.missionList!.PlayEnd();
        ShowPeriod();
        tabBadgeAct?.Invoke();
    }

    protected abstract void ShowOrders();

    protected virtual void SetBannerAndLogo(string missionCode)
    {
        MissionPictures.Show(banner, MissionPictures.Banner(missionCode));
        MissionPictures.Show(logoIcon, MissionPictures.Logo(missionCode));
    }

    /// <summary>Locks what is still in progress; finished orders stay claimable.</summary>
    protected virtual void LockMove() => rows.ForEach(row => row.LockMove());

    protected virtual (string Play, string Receive) PeriodTexts(Mission.List entry) =>
        (MissionText.Period("MISSION_PANEL_PERIOD", entry.Close), MissionText.Period("MISSION_GET_PERIOD", entry.RewardClose));

    protected override void OnFrame() => TimeCheck();

    void SetBg(MasterMission.Tab.Mission master)
    {
        // Both views are hidden first, as at most one is shown again; otherwise a change from a
        // pattern to a single picture would leave both visible.
        foreach (var view in new[] { bgImage, onePictureBgImage })
        {
            PictureRequest.Begin(view);
            SetActive(view, false);
        }
        if (MissionPictures.Background(master) is { } path)
            MissionPictures.Show(master.background_type == MissionPictures.Pattern ? bgImage : onePictureBgImage, path);
    }

    void TimeCheck()
    {
        if (!IsClosed && playEnd <= GameTimer.Now && missionDataList != null)
            ShowPeriod();
    }

    void ShowPeriod()
    {
        var entry = missionDataList!.missionList!;
        var (play, receive) = PeriodTexts(entry);
        // The end itself counts as closed: with a playEnd of 12:00:00 this is true from 12:00:00
        // on. A refresh that shows a mission still running sets it back to false.
        IsClosed = playEnd <= GameTimer.Now;
        periodText.Node.Active = !IsClosed && entry.close != "";
        periodText.Value = play;
        getPeriodText.Node.Active = IsClosed && entry.reward_close != "";
        getPeriodText.Value = receive;
        endMark.Active = IsClosed;
        // Needed after each refresh as well, since filling a row hides its missionEndObj and sets
        // its buttons anew.
        if (IsClosed)
            LockMove();
    }
}
