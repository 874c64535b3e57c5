namespace GameServer;

/// <summary>The first calls of a client: where everything is, and which device this is.</summary>
static class Startup
{
    const int LongestDevice = 100;

    /// <summary>For so long a device may wait with its first login.</summary>
    static readonly TimeSpan unusedKept = TimeSpan.FromDays(7);

    public static void Add(Dictionary<string, Handler> routes)
    {
        routes["system/getUrl"] = GetUrl;
        routes["system/stepTutorial"] = _ => []; // the step travels in the header of every call
        routes["user/connectPf"] = ConnectPf;
        routes["meta/getData"] = call =>
        {
            var language = Language.Of((LanguageId)call.Read<MetaGetDataRequest>().language_id);
            return new() { Tables = call.Game.Tables.For(language) };
        };
        routes["cdn/setCdnVersion"] = _ => [];
    }

    static Answer GetUrl(Call call)
    {
        var api = call.BaseUrl;
        return new()
        {
            new Url
            {
                list =
                [
                    new() { id = (int)UrlId.Api, url = api },
                    new() { id = (int)UrlId.Asset, url = api + "content/" },
                    new() { id = (int)UrlId.CdnApi, url = api },
                    new() { id = (int)UrlId.ApiAsset, url = api + "content/" },
                ],
            },
            new Cdn { cdn_version = call.Game.Tables.Version },
        };
    }

    /// <summary>Takes back a device's codes when they are known, and gives out new ones otherwise.</summary>
    static Answer ConnectPf(Call call)
    {
        var request = call.Read<UserConnectPfRequest>();
        var (auth, term) = (request.auth_code, request.term_id);
        var known = auth == "" ? null : call.Database.One<string>("SELECT term FROM device WHERE auth = $1", Sessions.Hash(auth));
        if (known != Sessions.Hash(term))
        {
            var device = request.device_uuid;
            if (device.Length > LongestDevice)
                throw new Refusal(AppStatus.Ignore, "device_uuid is too long");
            // A game that tries one old code after another takes up one place, not one for each.
            var isAnotherTry =
                device != "" && call.Database.Run("DELETE FROM device WHERE player IS NULL AND uuid = $1", device) > 0;
            auth = Sessions.NewCode();
            if (!isAnotherTry && !call.Game.NewDevices.Take(call, auth))
                throw new Refusal(AppStatus.Retry, $"too many new devices from {call.Address}");
            term = Sessions.NewCode();
            call.Database.Run("DELETE FROM device WHERE player IS NULL AND made < $1", (call.Now - unusedKept).UtcTicks);
            call.Database.Run(
                "INSERT INTO device (auth, term, uuid, made) VALUES ($1, $2, $3, $4)",
                Sessions.Hash(auth),
                Sessions.Hash(term),
                device,
                call.Now.UtcTicks
            );
        }
        return new()
        {
            new PfUser
            {
                auth_code = auth,
                term_id = term,
                status = 1,
            },
        };
    }
}
