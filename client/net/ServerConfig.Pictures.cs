namespace KITRA.Network;

using VemraUtil;

public static partial class ServerConfig
{
    static partial void VersionChanged(string v) => GeneralImageManager.Version = v;
}
