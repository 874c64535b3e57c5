/*
 * Starts the platform's advertisements, loads a rewarded one for each Kind and plays it on
 * request. Init must have called back before RequestAdsIfNeed or HasVideo do anything useful. The
 * state of each load is kept in loads, while the platform itself says whether a video is ready to
 * play. Show plays one, waits until it is closed and starts the next load; afterwards the caller
 * reads IsLastContentSucceed to learn whether the reward is due.
 */
namespace KITRA.Util.Ad.Placement;

using Hub = KITRA.Util.Ad.Event.Manager;
using Sounds = global::Sound.Manager;

/// <summary>What a rewarded advertisement gives back.</summary>
public enum Kind
{
    ApRecovery,
    ChallengeRecovery,
}

/// <summary>Loads rewarded advertisements and shows one at a time.</summary>
public static class AppLovinManager
{
    enum Load
    {
        /// <summary>
        /// Must keep the value zero: State gives it for a kind that has no entry in loads.
        /// </summary>
        None,
        Running,
        Done,
        Failed,
    }

    const string AgeRestrictedKey = "ads_age_restricted";

    static readonly Dictionary<Kind, Load> loads = [];

    public static bool IsInitialized { get; private set; }

    /// <summary>Whether the last one was watched to its end.</summary>
    public static bool IsLastContentSucceed { get; private set; }

    /// <summary>Whether the player is too young for some advertisements; null until asked. Kept on the device.</summary>
    public static bool? IsAgeRestrictedUser
    {
        get => Preferences.Has(AgeRestrictedKey) ? Preferences.GetInt(AgeRestrictedKey) == 1 : null;
        set
        {
            if (value is { } isRestricted)
                Preferences.SetInt(AgeRestrictedKey, isRestricted ? 1 : 0);
            else
                Preferences.Delete(AgeRestrictedKey);
            Preferences.Save();
        }
    }

    static string Unit(Kind kind) => kind.ToString();

    static Load State(Kind kind) => loads.GetValueOrDefault(kind);

    public static void Init(Action? didInitialized)
    {
        // A call after the start returns without invoking the callback, so Manager.Init waits for
        // IsInitialized instead.
        if (IsInitialized)
            return;
        Platform.Ads.Start(() =>
        {
            IsInitialized = true;
            didInitialized?.Invoke();
        });
    }

    public static void SetUserId(string userId) => Platform.Ads.UserId = userId;

    /// <summary>Whether the last load has ended, well or not.</summary>
    public static bool IsLoaded(Kind kind) => State(kind) is Load.Done or Load.Failed;

    public static bool HasVideo(Kind kind) => IsInitialized && Platform.Ads.IsReady(Unit(kind));

    /// <summary>
    /// A finished load alone is not enough; the platform must still have the video.
    /// </summary>
    public static bool IsLoadSucceedVideo(Kind kind) => State(kind) == Load.Done && HasVideo(kind);

    public static void RequestAdsIfNeed()
    {
        if (!IsInitialized)
            return;
        // A kind whose load failed is tried again here, while one that is still loading is left
        // alone.
        foreach (var kind in Enum.GetValues<Kind>())
            if (!HasVideo(kind) && State(kind) != Load.Running)
                LoadAd(kind);
    }

    static void LoadAd(Kind kind)
    {
        // Set before the call, so that an answer given during Load is not overwritten by Running.
        loads[kind] = Load.Running;
        Platform.Ads.Load(Unit(kind), error =>
        {
            loads[kind] = error == "" ? Load.Done : Load.Failed;
            if (error != "")
                Hub.CrashlyticsLogException(
                    new InvalidOperationException($"[AppLovinManager.LoadAd] load Failed kind={kind} error={error}")
                );
        });
    }

    /// <summary>Loads one unless there is one; ends whether or not that worked.</summary>
    public static IEnumerator Fetch(Kind kind)
    {
        if (HasVideo(kind))
            yield break;
        // Joins a load that is already under way instead of starting a second one.
        if (State(kind) != Load.Running)
            LoadAd(kind);
        yield return Wait.Until(() => IsLoaded(kind));
    }

    /// <summary>Ends when it is closed; music is silent meanwhile.</summary>
    public static IEnumerator Show(Kind kind)
    {
        // Cleared first, so that leaving early for want of a video counts as not watched.
        IsLastContentSucceed = false;
        if (!HasVideo(kind))
            yield break;
        bool isRewarded = false,
            isHidden = false;
        var wasMuted = Sounds.IsMuteBGM;
        Sounds.IsMuteBGM = true;
        try
        {
            // Reward and closing are reported separately: only closing ends the wait, and a video
            // closed without a reward leaves isRewarded false.
            Platform.Ads.Show(Unit(kind), () => isRewarded = true, () => isHidden = true);
            yield return Wait.Until(() => isHidden);
        }
        finally
        {
            // Puts back the earlier setting rather than false, so music that was already mute
            // stays mute, even if showing throws.
            Sounds.IsMuteBGM = wasMuted;
        }
        LoadAd(kind);
        IsLastContentSucceed = isRewarded;
        if (!isRewarded)
            Hub.CrashlyticsLog($"[AppLovinManager.Show] play Failed kind={kind}");
    }

    /// <summary>Before each test.</summary>
    internal static void Forget()
    {
        IsInitialized = false;
        IsLastContentSucceed = false;
        loads.Clear();
    }
}
