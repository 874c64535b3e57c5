namespace KITRA.Data;

using KITRA.Network.Api;
using KITRA.Network.Response;
using VemraUtil.Pf;

/// <summary>The settings by which the server tunes the client.</summary>
public static class ServerSettingManager
{
    static readonly EntryList<ServerSetting.List> serverSettings = new(x => x.id);

    /// <summary>The game's page in the store.</summary>
    public static string StoreUrl { get; set; } = "";

    public static void Set(ServerSetting? serverSetting) => serverSettings.PutAll(serverSetting?.list);

    public static ServerSetting.List? Get(ServerSettingType serverSettingType) => serverSettings.Get((int)serverSettingType);

    public static string GetTextValue(ServerSettingType serverSettingType) => Get(serverSettingType)?.text_value ?? "";

    /// <summary>An address, with the player's code put in where the server asks for it: never log it.</summary>
    public static string GetUrl(ServerSettingType serverSettingType) =>
        GetTextValue(serverSettingType) is var url && url.Contains("<auth_code>")
            ? url.Replace("<auth_code>", ZorPlugin.AuthCode)
            : url;

    public static bool GetDateTime(ServerSettingType serverSettingType, out DateTime dateTime)
    {
        var row = Get(serverSettingType);
        var isSet = row is { datetime_value: not "" };
        dateTime = isSet ? row!.DatetimeValue : DateTime.MinValue;
        return isSet;
    }

    public static void SetStoreUrl(ApiResponseBase.StoreUrl response)
    {
        if (response.GetUrl(StorePlatfromId.Google) is { Length: > 0 } url)
            StoreUrl = url;
    }

    public static void Reset()
    {
        serverSettings.Clear();
        StoreUrl = "";
    }
}
