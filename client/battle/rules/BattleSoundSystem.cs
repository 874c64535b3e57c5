namespace KITRA.SceneBattle;

using KITRA.App;
using Sounds = Sound.Manager;

/// <summary>The battle's music, sound effects and voices. As a component of the scene it ends the music with it.</summary>
public sealed class BattleSoundSystem : BehaviourBase
{
    /// <summary>The kinds of voice lines, named after their files.</summary>
    public enum BattleVoiceId
    {
        /// <summary>The battle starts.</summary>
        battle001,

        // A turn: missed or bad, nice, great, excellent.
        battle002,
        battle003,
        battle004,
        battle005,

        // A skill's line: first, counter, second, third; then its cut-in.
        battle006,
        battle007,
        battle008,
        battle009,
        battle010,

        // An exchange: won, lost, drawn.
        battle011,
        battle012,
        battle013,

        /// <summary>A boss changes the stage.</summary>
        battle014,

        // The result: three, two, one star, lost.
        battle015,
        battle016,
        battle017,
        battle018,
        battle019,
    }

    /// <summary>While a simulation sets this, it gets the name of each sound and nothing is loaded or played.</summary>
    internal static Action<string>? Recorder { get; set; }

    static bool IsRecorded(string name)
    {
        Recorder?.Invoke(name);
        return Recorder != null;
    }

    public static void Initialize() => Sounds.Initialize();

    /// <summary>The music of an attribute's stage.</summary>
    public static void PlayBGM(int stageId) => PlayLoop($"stage{stageId:0000}");

    public static void PlayResultBGM() => PlayLoop("bgm010");

    static void PlayLoop(string name)
    {
        if (!IsRecorded(name))
            Sounds.PlayBGM(name, Sound.BgmFadeType.FadeInOut, 0, true, "");
    }

    public static void StopBGM(float fadeTime, bool bDestroy) => Sounds.StopBGM(fadeTime, bDestroy);

    public static void PlaySE(SeId seId, bool isLoop = false)
    {
        if (!IsRecorded(SePlayer.SoundId(seId) ?? ""))
            SePlayer.PlaySE(seId, isLoop);
    }

    /// <summary>The house falls silent after cheering for the glow sticks.</summary>
    public static void StopCyalumesSE()
    {
        const float calmSeconds = .5f;
        foreach (var cheering in new[] { SeId.BattleCheering1, SeId.BattleCheering2, SeId.BattleCheering3 })
            Sounds.FadeOutSE(SePlayer.SoundId(cheering)!, calmSeconds);
    }

    public static void PlayVoice(string fileName, bool isOverlap)
    {
        if (!IsRecorded(fileName))
            Sounds.PlayVoice(fileName, isOverlap);
    }

    /// <summary>Plays a character's line; variant -1 draws one.</summary>
    public static void PlayVoice(BattleVoiceId fileID, int chara, int randNo, bool isOverlap) =>
        PlayVoice(VoiceName(fileID, chara, randNo), isOverlap);

    internal static string VoiceName(BattleVoiceId kind, int chara, int variant)
    {
        var variants = kind switch
        {
            >= BattleVoiceId.battle003 and <= BattleVoiceId.battle005 => 2,
            >= BattleVoiceId.battle006 and <= BattleVoiceId.battle012 => 3,
            _ => 0,
        };
        if (variants == 0)
            return $"vo{chara:D3}_{kind}";
        return $"vo{chara:D3}_{kind}_{(variant == -1 ? Luck.Range(1, variants + 1) : variant):D2}";
    }

    public static bool isPlayVoice() => Sounds.isPlayVoice();

    public static void StopVoice() => Sounds.StopVoice();

    protected override void OnDestroy()
    {
        if (Sounds.IsExistInstance)
            StopBGM(0, true);
        base.OnDestroy();
    }
}
