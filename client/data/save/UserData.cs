namespace KITRA.Data;

using System.Globalization;
using System.Text.Json.Serialization;
using KITRA.App;
using Sounds = Sound.Manager;

/// <summary>The player's settings on this device.</summary>
public class UserData
{
    public enum PerformanceType
    {
        Low,
        Middle,
        High,
    }

    public enum BattleSettingType
    {
        Full,
        Simple,
    }

    public enum ZuderirirQuality
    {
        Low,
        Normal,
        High,
    }

    [field: JsonInclude, JsonPropertyName("_languageId")]
    public LanguageId LanguageId
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            PlayerLanguage.Follow();
        }
    }

    [field: JsonInclude, JsonPropertyName("_isMuteBGM")]
    public bool IsMuteBGM { get; set; }

    [field: JsonInclude, JsonPropertyName("_isMuteSE")]
    public bool IsMuteSE { get; set; }

    [field: JsonInclude, JsonPropertyName("_isMuteVoice")]
    public bool IsMuteVoice { get; set; }

    [field: JsonInclude, JsonPropertyName("_volumeBGM")]
    public float VolumeBGM { get; set; } = .5f;

    [field: JsonInclude, JsonPropertyName("_volumeSE")]
    public float VolumeSE { get; set; } = .5f;

    [field: JsonInclude, JsonPropertyName("_volumeVoice")]
    public float VolumeVoice { get; set; } = .5f;

    [field: JsonInclude, JsonPropertyName("_bNotificationNews")]
    public bool IsNotificationNews { get; set; } = true;

    [field: JsonInclude, JsonPropertyName("_bNotificationApRecv")]
    public bool IsNotificationApRecv { get; set; } = true;

    [field: JsonInclude, JsonPropertyName("_bNotificationJobFinished")]
    public bool IsNotificationJobFinished { get; set; } = true;

    [field: JsonInclude, JsonPropertyName("_bNotificationPhoneChat")]
    public bool IsNotificationPhoneChat { get; set; } = true;

    [field: JsonInclude, JsonPropertyName("_performance")]
    public PerformanceType Performance { get; set; } = PerformanceType.High;

    [field: JsonInclude, JsonPropertyName("_bStillOn")]
    public bool IsStillOn { get; set; } = true;

    [field: JsonInclude, JsonPropertyName("_battleSetting")]
    public BattleSettingType BattleSetting { get; set; }

    [field: JsonInclude, JsonPropertyName("_bBattleEffect")]
    public bool IsBattleEffect { get; set; } = true;

    [field: JsonInclude, JsonPropertyName("_bEffect")]
    public bool IsEffect { get; set; } = true;

    [field: JsonInclude, JsonPropertyName("_movieSubLanguage")]
    public string MovieSubLanguage { get; set; } = "";

    [field: JsonInclude, JsonPropertyName("_movieSoundVolume")]
    public int MovieSoundVolume { get; set; } = 100;

    [field: JsonInclude, JsonPropertyName("_bMovieSound")]
    public bool IsMovieSound { get; set; } = true;

    [field: JsonInclude, JsonPropertyName("_zuderirirQuality")]
    public ZuderirirQuality ZuderirirMovieQuality { get; set; } = ZuderirirQuality.Normal;

    [field: JsonInclude, JsonPropertyName("_homeLastPageNo")]
    public int HomeLastPageNo { get; set; }

    [field: JsonInclude, JsonPropertyName("_bBattleSkillAnim")]
    public bool IsBattleSkillAnim { get; set; } = true;

    public bool bReviewFinished,
        bAutoSendAp = true;

    /// <summary>The room and the costume that home showed last, which the title preloads.</summary>
    [field: JsonInclude, JsonPropertyName("_homeImageCode")]
    public string HomeImageCode { get; set; } = "";

    [field: JsonInclude, JsonPropertyName("_homeCostumeCode")]
    public string HomeCostumeCode { get; set; } = "";

    /// <summary>What the person at home said last on the player's arrival.</summary>
    [field: JsonInclude, JsonPropertyName("_lastGreeting")]
    public string LastGreeting { get; set; } = "";

    /// <summary>Chapter 1 was won, and nobody at home has spoken of it yet.</summary>
    [field: JsonInclude, JsonPropertyName("_bFirstVictoryNews")]
    public bool IsFirstVictoryNews { get; set; }

    /// <summary>Gives a language that is not there the device's own; true when it did.</summary>
    public bool SetDefaultLanguageIfNeed()
    {
        if (Enum.IsDefined(LanguageId))
            return false;
        LanguageId = (Language.Find(CultureInfo.CurrentUICulture.TwoLetterISOLanguageName) ?? Language.Fallback).Id;
        return true;
    }

    public void ApplySoundSetting()
    {
        Sounds.IsMuteBGM = IsMuteBGM;
        Sounds.IsMuteSE = IsMuteSE;
        Sounds.IsMuteVoice = IsMuteVoice;
        Sounds.VolumeBGM = VolumeBGM;
        Sounds.VolumeSE = VolumeSE;
        Sounds.VolumeVoice = VolumeVoice;
    }

    public void ApplyPerformance()
    {
        if (!Enum.IsDefined(Performance))
            return;
        (var resolution, Host.FrameRate) = Performance switch
        {
            PerformanceType.Low => (.5f, 30),
            PerformanceType.Middle => (.75f, 30),
            _ => (1, 60),
        };
        DisplayResolution.ApplyResolution(resolution);
    }
}
