namespace KITRA.LoginBonus.Animation;

using VemraUtil.Animation;

/// <summary>The clips of a day's field.</summary>
public static class LoginBonusIconAnimationPlayer
{
    public const string loginIconNextClipName = "Login_icon_Next",
        loginIconNext9_15ClipName = "Login_icon_Next_9-15",
        loginIconGetAlreadyInClipName = "Login_icon_sumi",
        loginIconVipGetAlreadyInClipName = "Login_icon_sumi_VIP";

    /// <summary>A card with more days has small fields, which need a larger mark.</summary>
    const int MostLargeFields = 8;

    public static Operation? PlayLoginBonusIconNext(AnimationBase? anim, int rewardNum) =>
        anim?.Play(rewardNum <= MostLargeFields ? loginIconNextClipName : loginIconNext9_15ClipName);
}
