namespace KITRA.Localize;

using VemraUtil.Scene;
using Bundles = AssetBundles.Manager;

/// <summary>Every text the player reads, by key, in the player's language.</summary>
public static partial class LocalizeManager
{
    static LocalizeData? data,
        builtIn;

    static LanguageId Language => SaveData.Instance.userData.LanguageId;

    public static bool IsLoaded => data != null;

    /// <summary>Takes the texts that came with the program; they are read once.</summary>
    public static void LoadFromResources()
    {
        if (builtIn is not { keys.Count: > 0 })
            builtIn = LocalizeData.FromTables(
                Assets
                    .Names("texts/", AssetKind.Text)
                    .Where(name => name != "texts/plurals")
                    .Select(name => Assets.Text(name) ?? ""),
                Assets.Text("texts/plurals") ?? ""
            );
        data = builtIn;
    }

    /// <summary>Takes the newer texts of the content server, then calls back. Without them there are none until the built-in ones are loaded.</summary>
    public static void Load(Action? callback) => SceneManager.StartCoroutineByInstance(_Load(callback));

    static IEnumerator _Load(Action? callback)
    {
        var bundle = AssetBundle.Utility.GetLocalizeAssetBundleName("localize");
        var load = Bundles.LoadAsset(bundle, "localize", typeof(LocalizeData), "");
        yield return load;
        data = load.GetAsset<LocalizeData>();
        Bundles.UnloadAsset(bundle, false);
        if (data != null)
            TextKeys.Refresh();
        callback?.Invoke();
    }

    /// <summary>The built-in texts are then read anew too.</summary>
    public static void Unload()
    {
        data = null;
        builtIn = null;
    }

    /// <summary>To ask first where a text may also be none of ours.</summary>
    public static bool Has(string key) => TableOf(key)?.Has(key) ?? false;

    /// <summary>A server that is older than the game lacks some texts.</summary>
    static LocalizeData? TableOf(string key) => data?.Has(key) == false && builtIn?.Has(key) == true ? builtIn : data;

    public static string Get(string key, bool bPlural = false)
    {
        if (TableOf(key) is not { } table)
            return "";
        // A lesson skips the steps that it has no words for.
        if (!table.Has(key) && !key.StartsWith("TUTORIAL_MESSAGE_", StringComparison.Ordinal))
            Log.Once($"there is no text {key}");
        var text = table.Get(key, Language.ToString());
        if (bPlural)
            return ReplacePlural(text, Language);
        // Japanese breaks anywhere but at its spaces.
        return Language == LanguageId.Japanese ? text.Replace(' ', '\u00A0') : text;
    }

    /// <summary>Fills the text's {0}, {1}…</summary>
    public static string Format(string key, params object?[] values) => string.Format(Get(key), values);

    /// <summary>A text with a number in it: "{0} ticket" becomes "2 tickets".</summary>
    public static string FormatPlural(string key, int count) => string.Format(Get(key, count is 0 or > 1), count);

    /// <summary>Only English writes a blank between a number and what is counted.</summary>
    public static string WithUnit(string number, string unit) =>
        Language == LanguageId.English ? $"{number} {unit}" : number + unit;

    /// <summary>Puts the word after the last placeholder into its plural.</summary>
    public static string ReplacePlural(string text, LanguageId languageId)
    {
        if (languageId == LanguageId.Japanese)
            return text.Replace(' ', '\u00A0');
        var tail = text.LastIndexOf('}') + 1;
        return text[..tail] + (data?.Pluralise(text[tail..]) ?? text[tail..]);
    }

    public static List<string> GetKeys(string pattern) => data?.GetKeys(pattern) ?? [];
}
