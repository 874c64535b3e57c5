namespace KITRA.SceneMission;

using KITRA.Common;

/// <summary>Today's orders, under the lanterns that light with the number received.</summary>
public sealed class MissionScreenToDailyUI : MissionScreenUIBase
{
    const float GaugeSeconds = .6f;

    /// <summary>Where the gauge stands at 0 and at each counter order.</summary>
    static readonly float[] rateValueList = [0, .33f, .66f, 1, 1];

    public required Text infoText,
        ToatalNumText;
    public required Slider gauge;
    public List<DailyLantern> lanterns = [];
    public required MissionListItemUIBase panelPrefab;
    public required ClipPlayer hostAnim;

    float share;
    int shownCount;

    /// <summary>The gauge's share for so many received orders; the thresholds are ascending.</summary>
    public static float GaugeShare(int received, IReadOnlyList<long> thresholds)
    {
        for (var i = 0; i < Math.Min(thresholds.Count, rateValueList.Length - 1); i++)
        {
            var before = i == 0 ? 0 : thresholds[i - 1];
            if (received < thresholds[i])
                return float.Lerp(rateValueList[i], rateValueList[i + 1], (float)(received - before) / (thresholds[i] - before));
        }
        return 1;
    }

    public override void CreateView()
    {
        base.CreateView();
        if (missionDataList == null)
            return;
        var orders = missionDataList.missionDatas.FindAll(order => !order.master_mission.IsCounter());
        var counters = missionDataList.missionDatas.Except(orders).OrderBy(order => order.master_mission.need_value).ToList();
        FillRows(panelPrefab, orders);
        foreach (var (index, lantern) in lanterns.Index())
            lantern.Show(counters.ElementAtOrDefault(index));

        var received = orders.Count(order => order.Status == MissionStatus.Received);
        var thresholds = counters.ConvertAll(order => order.master_mission.need_value);
        var total = thresholds.Count > 0 ? thresholds[^1] : orders.Count;
        share = thresholds.Count > 0 ? GaugeShare(received, thresholds) : (float)received / Math.Max(1, total);
        ToatalNumText.Value = MissionText.Rate(Math.Min(received, total), total);
        infoText.Value = LocalizeManager.Format("MISSION_DAILY_INFO", TimeText.Clock(missionData.LoginBaseTime));
        var afterClaim = received + orders.Count(order => order.IsClaimable);
        OfferClaimAll(
            orders,
            counters.Where(order =>
                order.Status != MissionStatus.Received && !order.IsAsked && order.master_mission.need_value <= afterClaim
            )
        );
        if (Node.ActiveInTree)
        {
            GrowGauge();
            if (received > shownCount)
                hostAnim.Play("Hop");
        }
        shownCount = received;
        tabBadgeAct?.Invoke();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        SetSliderValue(gauge, 0);
        GrowGauge();
    }

    void GrowGauge()
    {
        var from = gauge.Value;
        Tween.Run(gauge.Node, part => gauge.Value = float.Lerp(from, share, part), GaugeSeconds, Curve.Names["out"]);
    }
}
