namespace KITRA.SceneLoginBonus.Sequence;

using KITRA.SceneHome.App;
using KITRA.Util.Sequence;
using Bonus = KITRA.Network.Response.LoginBonus.List;

/// <summary>The steps of the login bonus app.</summary>
public enum Sequence
{
    Main,
    Invalid,
}

/// <summary>Runs the app's only step.</summary>
public sealed class SequenceManager : SequenceManagerBase<SceneLoginBonus>
{
    public SequenceManager() => seqs[(int)Sequence.Main] = typeof(LoginBonusMainSequence);
}

/// <summary>Plays today's bonuses one after another, then goes home.</summary>
public sealed class LoginBonusMainSequence : SequenceBase<SceneLoginBonus>
{
    static readonly LoginBonusType[][] Groups =
    [
        [LoginBonusType.Beginner, LoginBonusType.Comeback],
        [LoginBonusType.LimitedContinue, LoginBonusType.LimitedSum],
        [LoginBonusType.DailyLimited],
        [LoginBonusType.Normal],
        [LoginBonusType.Vip],
        [LoginBonusType.BirthDay],
    ];

    /// <summary>The bonuses that give something today, in the order in which they play.</summary>
    public static List<Bonus> InPlayOrder(Bonus[] bonuses) =>
        [
            .. Groups.SelectMany(types =>
                bonuses
                    .Where(bonus => bonus is { IsStart: true, IsGetToday: true } && types.Contains(TypeOf(bonus)))
                    .OrderBy(bonus => TypeOf(bonus) == LoginBonusType.BirthDay ? 0 : bonus.sort_no)
            ),
        ];

    public override IEnumerator Execute()
    {
        // Until then a picture of home covers the app.
        yield return Wait.While(static () => AppSceneManager.IsCovered);
        if (scene.Manager is { } player)
            foreach (var bonus in InPlayOrder(SceneLoginBonus.option.loginBonusData?.list ?? []))
                yield return TypeOf(bonus) switch
                {
                    LoginBonusType.Normal => player.ExecuteNormalLoginBonus(bonus),
                    LoginBonusType.DailyLimited => player.ExecuteDaySpecialLoginBonus(bonus),
                    LoginBonusType.Vip => player.ExecuteVipLoginBonus(bonus),
                    LoginBonusType.BirthDay => KITRA.LoginBonus.LoginBonusManager.ExecuteUserBirthDayLoingBonus(bonus),
                    _ => player.ExecutePeriodSpecialLoginBonus(bonus),
                };
        scene.BackHome();
    }

    public override void Exit() { }

    static LoginBonusType TypeOf(Bonus bonus) => (LoginBonusType)bonus.login_bonus_type;
}
