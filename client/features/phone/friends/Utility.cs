namespace KITRA.Friend;

using System.Globalization;
using KITRA.App;
using KITRA.Common;
using KITRA.Common.Loading;
using KITRA.Modal;
using KITRA.Network.Response;
using KITRA.Tutorial;
using VemraUtil.Scene;

/// <summary>What the friend pages share.</summary>
public static class Utility
{
    const int MostLettersShown = 120;

    /// <summary>Where the how-to-get dialog of an icon opens.</summary>
    public static Node? TransModalParent { get; set; }

    /// <summary>The placeholder shows until the icon has come; a view takes only the icon it asked for last.</summary>
    public static void LoadUserIconSmallTexture(int setIconCollectionId, RawPicture? image, Node? placeholder) =>
        UserIconLoader.Load(UserIconLoader.IconType.Small, setIconCollectionId, image, placeholder);

    public static void OpenHowToGetReward(int collectionId, TargetAccess targetAccess) =>
        SceneManager.StartCoroutineByInstance(
            KITRA.Modal.ModalManager.OpenHowToGetReward(collectionId, targetAccess, TransModalParent)
        );

    public static bool TryToLocalizeLastLoginTime(string? lastLoginTimeString, out string result)
    {
        result = "";
        if (
            !DateTimeOffset.TryParseExact(
                lastLoginTimeString,
                "yyyy-MM-dd HH:mm:ss zzz",
                CultureInfo.InvariantCulture,
                DateTimeStyles.None,
                out var login
            )
        )
            return false;
        var span = GameTimer.Now.ToUniversalTime() - login.UtcDateTime;
        result =
            span.TotalHours < 1 ? LocalizeManager.Get("FRIEND_LAST_LOGIN_TIME_NOW")
            : span.TotalDays < 1 ? LocalizeManager.Format("FRIEND_LAST_LOGIN_TIME_HOURS", (int)span.TotalHours)
            : LocalizeManager.Format("FRIEND_LAST_LOGIN_TIME_DAYS", (int)span.TotalDays);
        return true;
    }

    /// <summary>Shows what another player wrote as plain text in one line, cut between whole signs where it is too long.</summary>
    public static void ShowUserText(Text? label, string text)
    {
        if (!label.Exists())
            return;
        var line = string.Concat(
            text.Take(MostLettersShown).Select(sign => char.IsControl(sign) || char.IsSeparator(sign) ? ' ' : sign)
        );
        label.Rich = false;
        bool Fits(string trial)
        {
            label.Value = trial;
            return label.PreferredWidth <= label.Node.Width;
        }
        if (text.Length <= MostLettersShown && Fits(line))
            return;
        var starts = StringInfo.ParseCombiningCharacters(line);
        var fitting = 0;
        for (var tooLong = starts.Length; tooLong - fitting > 1; )
        {
            var middle = (fitting + tooLong) / 2;
            if (Fits(line[..starts[middle]] + "..."))
                fitting = middle;
            else
                tooLong = middle;
        }
        label.Value = line[..starts[fitting]] + "...";
    }

    /// <summary>When a friend page is shown: the introduction the first time, then the overlay until the page has its answer.</summary>
    public static IEnumerator EnterPage(Func<bool> isReady)
    {
        yield return TutorialManager.IntroduceOnce(TutorialType.Friend);
        if (isReady())
            yield break;
        LoadingManager.SetSimpleLoading(true);
        try
        {
            yield return Wait.Until(isReady);
        }
        finally
        {
            if (!LoadingManager.IsScreenCapVisible)
                LoadingManager.SetSimpleLoading(false);
        }
    }
}
