namespace KITRA.Common;

using System.Numerics;
using global::Common.Modal;
using KITRA.Common.Loading;
using VemraUtil.Scene;

/// <summary>
/// Where messages, gained bonds and notices stand, one at a time and in this order: on the screen's title. A screen without
/// a title has this component on a node in its template, whose upper left corner is theirs. In a dialog they always stand at
/// the top, as it may have prices at that place.
/// </summary>
public sealed class BarPlace : Component
{
    static readonly Vector2 onTitle = new(132, -16);

    /// <summary>A screen that has been shown for so long stays.</summary>
    const float SettleSeconds = .7f;

    public static void Put(Node bar)
    {
        var own = InFront.Count > 0 ? null : Scenes.Active.Roots.SelectMany(root => root.GetAll<BarPlace>()).FirstOrDefault();
        bar.AnchoredPosition = own?.Node.AnchoredPosition ?? onTitle;
    }

    /// <summary>No loading hides the screen.</summary>
    public static bool IsScreenShown =>
        !SceneManager.IsLoading && !SceneManager.IsCovered() && !LoadingManager.IsSplash && !LoadingManager.IsScreenCapVisible;

    /// <summary>A dialog is open, or something else that wants the player's whole attention.</summary>
    public static bool IsBelowDialog => InFront.Top is not (null or BlurBelow) || SeriesVeil.IsShown || Hold.Has(Off.Notices);

    /// <summary>Whether bonds and notices may come. Messages may in dialogs, too.</summary>
    public static bool IsFree => MayStay && !LoadingManager.IsViewSimple;

    /// <summary>Whether what stands may stay: most calls are over before it would be gone.</summary>
    public static bool MayStay => IsScreenShown && !IsBelowDialog && !ToastCommonManager.IsToastNow;

    /// <summary>Ends once this has been true for a moment.</summary>
    public static IEnumerator Settle(Func<bool> isFree)
    {
        for (var stood = 0f; stood < SettleSeconds; stood += Clock.UnscaledDelta)
        {
            yield return null;
            if (!isFree())
                stood = 0;
        }
    }
}
