namespace KITRA.LoginBonus.Animation;

using VemraUtil.Animation;

/// <summary>The clips of a day's field.</summary>
public static class LoginBonusIconAnimationPlayer
{
    const string loginIconNextClipName = "Login_icon_Next",
        loginIconNext9_15ClipName = "Login_icon_Next_9-15",
        loginIconGetAlreadyInClipName = "Login_icon_sumi",
        loginIconVipGetAlreadyInClipName = "Login_icon_sumi_VIP";

    /// <summary>A card with more days has small fields, which need a larger mark.</summary>
    const int MostLargeFields = 8;

    public static Operation? PlayLoginBonusGetAlreadyIn(AnimationBase? anim) => anim?.Play(loginIconGetAlreadyInClipName);

    public static Operation? PlayLoginBonusVipGetAlreadyIn(AnimationBase? anim) => anim?.Play(loginIconVipGetAlreadyInClipName);

    public static void SkipLoginBonusGetAlreadyIn(AnimationBase? anim) => ShowEnd(anim, loginIconGetAlreadyInClipName);

    public static void SkipLoginBonusVipGetAlreadyIn(AnimationBase? anim) => ShowEnd(anim, loginIconVipGetAlreadyInClipName);

    public static Operation? PlayLoginBonusIconNext(AnimationBase? anim, int rewardNum) =>
        anim?.Play(rewardNum <= MostLargeFields ? loginIconNextClipName : loginIconNext9_15ClipName);

    static void ShowEnd(AnimationBase? anim, string clip)
    {
        anim?.cachedAnm?.Stop();
        anim?.Skip(clip);
    }
}
