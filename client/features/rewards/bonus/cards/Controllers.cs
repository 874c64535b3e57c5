namespace KITRA.LoginBonus;

using KITRA.Common;
using KITRA.LoginBonus.Animation;
using KITRA.LoginBonus.UI;
using VemraUtil.Animation;
using Bonus = KITRA.Network.Response.LoginBonus.List;

/// <summary>The weekly card, whose coming in and whose stamp can be skipped.</summary>
public sealed class LoginBonusNormalController : LoginBonusController<LoginBonusNormalView>
{
    protected override void CreateIcons(Bonus data, Bonus.Reward[] rewards) => FillRow(view.parentTrans, data, rewards);

    protected override IEnumerator ComeIn() => WithSkip(base.ComeIn(), SkipInProcess);

    protected override IEnumerator Stamp(Bonus data) => WithSkip(base.Stamp(data), () => SkipStampProcess(data.get_no));

    IEnumerator WithSkip(IEnumerator step, Action skip)
    {
        UIBase.SetButtonListener(view.buttonSkip, skip, true);
        view.buttonSkip.Node.Active = true;
        yield return step;
        view.buttonSkip.Node.Active = false;
    }

    void SkipInProcess()
    {
        coInProcess?.Stop();
        view.animInOut.Stop();
        view.animInOut.In(bImmediate: true);
        foreach (var icon in loginBonusIcons.Values)
            icon.EndPop();
    }

    void SkipStampProcess(int getNo)
    {
        coStampProcess?.Stop();
        if (!loginBonusIcons.TryGetValue(getNo, out var today))
            return;
        view.cat.Finish(today.Node);
        ShowStamp(today.anim);
    }
}

/// <summary>A card of some days: it shows its dates and marks tomorrow.</summary>
public sealed class LoginBonusPeriodSpecialController : LoginBonusController<LoginBonusPeriodSpecialView>
{
    protected override void Setup(Bonus data)
    {
        base.Setup(data);
        var hasPeriod = data.release != "" && data.close != "";
        view.textPeriod.Node.Active = hasPeriod;
        if (!hasPeriod)
            return;
        LoginBonusIcon.SetTextColor(view.textPeriod, data.text_period_color);
        view.textPeriod.Value = LocalizeManager.Format(
            "LOGINBONUS_PERIOD",
            TimeText.DayAndTime(data.Release),
            TimeText.DayAndTime(data.Close)
        );
    }

    protected override void CreateIcons(Bonus data, Bonus.Reward[] rewards) =>
        FillSet(view.itemSets.ElementAtOrDefault(rewards.Length), data, rewards, true);

    protected override IEnumerator StampProcess(Bonus data)
    {
        yield return base.StampProcess(data);
        if (HasTomorrow(data) && loginBonusIcons.TryGetValue(data.get_no + 1, out var tomorrow))
            yield return LoginBonusIconAnimationPlayer.PlayLoginBonusIconNext(tomorrow.anim, data.reward.Length);
    }

    /// <summary>Whether the card is still open when the next game day begins.</summary>
    static bool HasTomorrow(Bonus data) =>
        data.close == "" || data.Close > ResponseCache.InfoGetLoginBonusList?.server_time.LoginBaseTime;
}

/// <summary>A card of one day, on which every icon is stamped at once.</summary>
public sealed class LoginBonusDaySpecialController : LoginBonusController<LoginBonusDaySpecialView>
{
    protected override void CreateIcons(Bonus data, Bonus.Reward[] rewards)
    {
        var set = rewards.Length switch
        {
            <= 1 => view.item01Set,
            <= 3 => view.item03Set,
            <= 5 => view.item05Set,
            <= 7 => view.item07Set,
            _ => null,
        };
        FillSet(set, data, rewards, false);
    }

    protected override IEnumerator StampProcess(Bonus data)
    {
        if (loginBonusIcons.Count == 0)
            yield break;
        yield return view.cat.Stamp(loginBonusIcons.Values.ElementAt(loginBonusIcons.Count / 2).Node);
        SePlayer.PlaySE(SeId.LoginBonusStamp, false);
        var stamps = loginBonusIcons.Values.Select(icon => PlayStamp(icon.anim)).ToList();
        yield return stamps[0];
    }
}

/// <summary>The members' card: a curtain parts before it, and its stamp is a seal.</summary>
public sealed class LoginBonusVipController : LoginBonusController<LoginBonusVipView>
{
    Routine? coVipCurtainProcess;

    protected override Operation? PlayStamp(AnimationBase? anim) =>
        LoginBonusIconAnimationPlayer.PlayLoginBonusVipGetAlreadyIn(anim);

    protected override void ShowStamp(AnimationBase? anim) => LoginBonusIconAnimationPlayer.SkipLoginBonusVipGetAlreadyIn(anim);

    public override void Cleanup()
    {
        coVipCurtainProcess?.Stop();
        base.Cleanup();
    }

    protected override void CreateIcons(Bonus data, Bonus.Reward[] rewards) => FillRow(view.parentTrans, data, rewards);

    protected override void ShowPattern(Texture? texture)
    {
        base.ShowPattern(texture);
        view.lightObj.Active = texture == null;
    }

    protected override IEnumerator ComeIn()
    {
        coVipCurtainProcess = Start(CurtainProcess());
        yield return base.ComeIn();
        yield return WaitFor(coVipCurtainProcess);
    }

    IEnumerator CurtainProcess()
    {
        yield return view.vipCurtain.Play();
    }
}
