namespace KITRA.Network;

/// <summary>What game and server must agree on before they talk.</summary>
public static class Protocol
{
    /// <summary>
    /// Raise it with a change after which a game and a server of different builds would misunderstand each other: they then say so.
    /// A text's new placeholder is one, as the game takes its texts from the server.
    /// </summary>
    public const int Version = 179;

    static readonly HashSet<string> reading =
    [
        "card/get",
        "card/getExceed",
        "card/getLvInfo",
        "card/getTree",
        "cdn/getData",
        "character/getCardStory",
        "character/getChat",
        "character/getCollection",
        "character/getPhone",
        "event/getRevivalDetail",
        "event/getRevivalList",
        "gacha/getBoxList",
        "gacha/getList",
        "info/getHomeData",
        "info/getJobList",
        "info/getLoginBonusList",
        "info/getMissionList",
        "info/getMissionTabList",
        "info/getMovieInfo",
        "info/getMovieList",
        "info/getTargetAccess",
        "info/getTitleInfo",
        "meta/getData",
        "meta/getInfo",
        "quest/getBattleInfo",
        "quest/getChapter",
        "ranking/getList",
        "shop/getList",
        "system/getAssetPath",
        "system/getUrl",
        "user/getConfig",
        "user/getDebugUser",
        "user/getFriendList",
        "user/getIconList",
        "weekQuest/getList",
    ];

    /// <summary>
    /// The call changes nothing on the server, so the game may send it again at any time. Whatever is not entered here is
    /// sent once: "info/getPresent", for one, gives something that is then no longer there to be got.
    /// </summary>
    public static bool OnlyReads(string path) => reading.Contains(path);
}
