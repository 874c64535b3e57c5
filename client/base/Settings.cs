namespace KITRA.App;

/// <summary>Versions of this build.</summary>
public static partial class Settings
{
    public const string BundleVersion = "6.9.5";

    public const int ApiVersion = Network.Protocol.Version;

    public const int VersionCode = 214;

    // Identifiers at outside services; each deployment sets its own.
    public static string BundleId => Deployment.Get("services.bundleId");
    public static string FacebookAppId => Deployment.Get("services.facebookAppId");
    public static string FacebookClientToken => Deployment.Get("services.facebookClientToken");
    public static string FirebaseAppId => Deployment.Get("services.firebaseAppId");
    public static string RichFlyerSDKKey => Deployment.Get("services.richFlyerSdkKey");
    public static string RichFlyerGroupId => Deployment.Get("services.richFlyerGroupId");
    public static string AdMobAppId_Android => Deployment.Get("services.adMobAndroid");
    public static string AdMobAppId_iOS => Deployment.Get("services.adMobIos");

    /// <summary>Hides the mark in the video app's pictures.</summary>
    public static string ZuderirirWatermarkKey => Deployment.Key("watermark");
}
