namespace KITRA.Util.Ad.Placement;

using KITRA.Common.Loading;

/// <summary>What screens call to show an advertisement.</summary>
public static class Manager
{
    public static bool IsLastContentSucceed { get; private set; }

    public static IEnumerator Show(Kind kind)
    {
        IsLastContentSucceed = false;
        if (!AppLovinManager.HasVideo(kind))
        {
            LoadingManager.SetSimpleLoading(true);
            yield return AppLovinManager.Fetch(kind);
            LoadingManager.SetSimpleLoading(false);
        }
        yield return AppLovinManager.Show(kind);
        IsLastContentSucceed = AppLovinManager.IsLastContentSucceed;
    }
}
