namespace GameServer;

/// <summary>
/// The editions of the terms and of the privacy page that a player has agreed to. The present ones are the values of
/// the pages' rows in setting.json: raised, they are shown to everybody again.
/// </summary>
static class Terms
{
    public static void Agree(Call call)
    {
        var user = call.Player.Get<User>();
        user.is_term_view = EditionOf(ServerSettingType.TermsOfServiceURL, call);
        user.is_privacy_policy_view = EditionOf(ServerSettingType.PrivacyPolicyURL, call);
    }

    /// <summary>An older edition counts as none.</summary>
    public static void AskAnew(Call call)
    {
        var user = call.Player.Get<User>();
        if (user.is_term_view < EditionOf(ServerSettingType.TermsOfServiceURL, call))
            user.is_term_view = 0;
        if (user.is_privacy_policy_view < EditionOf(ServerSettingType.PrivacyPolicyURL, call))
            user.is_privacy_policy_view = 0;
    }

    static int EditionOf(ServerSettingType page, Call call) => Math.Max(1, call.Game.Rules.Setting(page));
}
