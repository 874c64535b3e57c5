namespace KITRA.App;

/// <summary>Versions of this build.</summary>
public static partial class Settings
{
    public const string BundleVersion = "6.9.5";

    /// <summary>Version of the server protocol.</summary>
    public const int ApiVersion = 176;

    public const int VersionCode = 214;
}
