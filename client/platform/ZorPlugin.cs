namespace VemraUtil.Pf;

/// <summary>The platform account of this installation.</summary>
public static class ZorPlugin
{
    static string _uuid = "";

    public static string AuthCode => Platform.Account.AuthCode;
    public static string TermId => Platform.Account.TermId;

    /// <summary>Names the device; without an identifier of its own it gets one for this run.</summary>
    public static string UUID =>
        _uuid != "" ? _uuid : _uuid = GetAndroidIdHash() is { Length: > 0 } hash ? hash : Guid.NewGuid().ToString();

    /// <summary>Such phones play movies from their address; here they are kept on the disk first.</summary>
    public static bool IsOverAndroidQ() => false;

    public static string GetAndroidIdHash() => Platform.Account.DeviceHash;

    /// <summary>0 when it was kept, else an error code.</summary>
    public static int SetTermIdRetry(string termId) => Platform.Account.SetTermId(termId);

    /// <inheritdoc cref="SetTermIdRetry"/>
    public static int SetAuthCodeRetry(string authCode) => Platform.Account.SetAuthCode(authCode);

    /// <summary>Forgets the account on this device.</summary>
    public static void Delete()
    {
        _uuid = "";
        Platform.Account.Delete();
    }
}
