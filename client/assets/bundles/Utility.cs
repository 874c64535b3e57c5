namespace AssetBundles
{
    /// <summary>Names the folder of bundles on the content server.</summary>
    public static class Utility
    {
        /// <summary>Bundles are the same on all systems, so one name serves them all.</summary>
        public static string GetPlatformName() => "Android";
    }
}

namespace KITRA.AssetBundle
{
    /// <summary>The names of bundles by what they hold; they are their paths on the server and in the cache too.</summary>
    public static class Utility
    {
        static string Join(string start, string? name) => start + name?.ToLowerInvariant();

        public static string GetBattleCharaAssetBundleName(string? name) => Join("battle/chara/", name);

        public static string GetBattleCharaSkillChangeAssetBundleName(string? name) => Join("battle/abnormal/", name);

        public static string GetBattleCutinCardAssetBundleName(string? name) => Join("battle/cutin/card/", name);

        public static string GetBattleCutinCharaAssetBundleName(string? name) => Join("battle/cutin/chara/", name);

        public static string GetBgmAssetBundleName(string? name) => Join("sound/bgm/", name);

        public static string GetSeAssetBundleName(string? name) => Join("sound/se/", name);

        public static string GetVoiceAssetBundleName(string? name) => Join("sound/voice/", name);

        public static string GetEmoteAssetBundleName(string? name) => Join("emote/", name);

        public static string GetLocalizeAssetBundleName(string? name) => Join("localize/", name);

        public static string GetScriptAssetBundleName(string? name) => Join("script/", name);

        public static string GetBgAssetBundleName(string? bgId) => Join("adv/bg/", bgId);

        public static string GetCardAssetBundleName(string? name) => Join("card/", name);

        public static string GetCardStoryAssetBundleName(string? name) => Join("cardstory/", name);

        public static string GetEnhanceTreeAssetBundleName(string? name) => Join("csv/enhance_tree/", name);

        public static string GetQuestMapAssetBundleName(string? name) => Join("questmap/", name);

        public static string GetHomeCsvAssetBundleName(string? name) => Join("csv/home/", name);

        public static string GetMotionPathCsvAssetBundleName() => "csv/motion_path";

        public static string GetVoicePathCsvAssetBundleName() => "csv/voice_path2";

        public static string GetTouchCsvAssetBundleName() => "csv/touch";

        public static string GetUserBirthdayCsvAssetBundleName() => "csv/user_birthday";

        /// <summary>The only one that keeps its case.</summary>
        public static string GetAdvCsvAssetBundleName(string? assetName) => "csv/adv/" + assetName;

        public static string GetUserIconAssetBundleName(string? name) => Join("usericon/", name);

        public static string GetUserIconFrameAssetBundleName(string? name) => Join("usericon_frame/", name);

        public static string GetCollectionBgAssetBundleName(string? name) => Join("collection/bg/", name);

        public static string GetSplashScreenAssetBundleName(string? name) => Join("splash/", name);

        public static string GetZevevidaBgAssetBundleName(string? name) => Join("zevevida/bg/", name);

        public static string GetStillAssetBundleName(string? cardCodeAndImageNo) => Join("still/", cardCodeAndImageNo);

        public static string GetStillAssetBundleName(string? cardCode, int imageNo) => Join("still/", cardCode) + $"_{imageNo}";

        public static string GetCollectionStillAssetBundleName(string? name) => Join("zevevida/still/", name);
    }
}
