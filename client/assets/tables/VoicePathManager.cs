namespace KITRA.Voice;

using KITRA.AssetBundle;
using KITRA.Common;
using KITRA.Loader;

/// <summary>One spoken line: who says it, what is read meanwhile and how the speaker moves.</summary>
public sealed class VoicePathData
{
    /// <summary>Names the sound too.</summary>
    public string voiceID = "";

    /// <summary>The speaker's id in the master data, as text.</summary>
    public string charaID = "";
    public Dictionary<LanguageId, string> texts = [];
    public string setMotionID = "";
}

/// <summary>All lines that people speak outside of stories.</summary>
public static class VoicePathManager
{
    const string fileName = "voice_path2";

    static readonly Dictionary<string, VoicePathData> voicePaths = [];
    static bool isLoaded;

    /// <summary>Reads the table once; after a failure the next call tries again.</summary>
    public static IEnumerator Load()
    {
        if (isLoaded)
            yield break;
        yield return CSVLoader.LoadCsvFromAssetBundle(
            Utility.GetVoicePathCsvAssetBundleName(),
            fileName,
            LoadTagGenerator.TagNameHome,
            true,
            false,
            false,
            true
        );
        foreach (var row in CSVLoader.LoadedStrings)
            if (row.Length > 2)
                voicePaths.TryAdd(row[0], Read(row));
        isLoaded = voicePaths.Count > 0;
    }

    /// <summary>Null for an id that no line has.</summary>
    public static VoicePathData? GetVoiceData(string? voice_id) => voicePaths.GetValueOrDefault(voice_id ?? "");

    // Id, speaker, the text in each language in the order of their numbers, motions.
    static VoicePathData Read(string[] row)
    {
        var line = new VoicePathData
        {
            voiceID = row[0],
            charaID = row[1],
            setMotionID = row[^1],
        };
        for (var i = 2; i < row.Length - 1; i++)
            line.texts[(LanguageId)(i - 1)] = row[i];
        return line;
    }

    /// <summary>Before each test.</summary>
    internal static void Forget()
    {
        voicePaths.Clear();
        isLoaded = false;
    }
}
