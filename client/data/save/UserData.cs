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

    [JsonInclude]
    LanguageId _languageId;

    [JsonInclude]
    string? _homeImageCode;

    [JsonInclude]
    string? _homeCostumeCode;

    [JsonInclude]
    string? _lastGreeting;

    [JsonInclude]
    bool _bFirstVictoryNews;

    [JsonInclude]
    bool _isMuteBGM;

    [JsonInclude]
    bool _isMuteSE;

    [JsonInclude]
    bool _isMuteVoice;

    [JsonInclude]
    float _volumeBGM = .5f;

    [JsonInclude]
    float _volumeSE = .5f;

    [JsonInclude]
    float _volumeVoice = .5f;

    [JsonInclude]
    bool _bNotificationNews = true;

    [JsonInclude]
    bool _bNotificationApRecv = true;

    [JsonInclude]
    bool _bNotificationJobFinished = true;

    [JsonInclude]
    bool _bNotificationPhoneChat = true;

    [JsonInclude]
    PerformanceType _performance = PerformanceType.High;

    [JsonInclude]
    bool _bStillOn = true;

    [JsonInclude]
    BattleSettingType _battleSetting;

    [JsonInclude]
    bool _bBattleEffect = true;

    [JsonInclude]
    bool _bEffect = true;

    [JsonInclude]
    string _movieSubLanguage = "";

    [JsonInclude]
    int _movieSoundVolume = 100;

    [JsonInclude]
    bool _bMovieSound = true;

    [JsonInclude]
    ZuderirirQuality _zuderirirQuality = ZuderirirQuality.Normal;

    [JsonInclude]
    int _homeLastPageNo;

    [JsonInclude]
    bool _bBattleSkillAnim = true;
    public bool bReviewFinished,
        bAutoSendAp = true;

    public LanguageId LanguageId
    {
        get => _languageId;
        set
        {
            if (_languageId == value)
                return;
            _languageId = value;
            PlayerLanguage.Follow();
        }
    }

    public bool IsMuteBGM
    {
        get => _isMuteBGM;
        set => _isMuteBGM = value;
    }
    public bool IsMuteSE
    {
        get => _isMuteSE;
        set => _isMuteSE = value;
    }
    public bool IsMuteVoice
    {
        get => _isMuteVoice;
        set => _isMuteVoice = value;
    }
    public float VolumeBGM
    {
        get => _volumeBGM;
        set => _volumeBGM = value;
    }
    public float VolumeSE
    {
        get => _volumeSE;
        set => _volumeSE = value;
    }
    public float VolumeVoice
    {
        get => _volumeVoice;
        set => _volumeVoice = value;
    }
    public bool IsNotificationNews
    {
        get => _bNotificationNews;
        set => _bNotificationNews = value;
    }
    public bool IsNotificationApRecv
    {
        get => _bNotificationApRecv;
        set => _bNotificationApRecv = value;
    }
    public bool IsNotificationJobFinished
    {
        get => _bNotificationJobFinished;
        set => _bNotificationJobFinished = value;
    }
    public bool IsNotificationPhoneChat
    {
        get => _bNotificationPhoneChat;
        set => _bNotificationPhoneChat = value;
    }
    public PerformanceType Performance
    {
        get => _performance;
        set => _performance = value;
    }
    public bool IsStillOn
    {
        get => _bStillOn;
        set => _bStillOn = value;
    }
    public BattleSettingType BattleSetting
    {
        get => _battleSetting;
        set => _battleSetting = value;
    }
    public bool IsBattleEffect
    {
        get => _bBattleEffect;
        set => _bBattleEffect = value;
    }
    public bool IsEffect
    {
        get => _bEffect;
        set => _bEffect = value;
    }
    public string MovieSubLanguage
    {
        get => _movieSubLanguage;
        set => _movieSubLanguage = value;
    }
    public int MovieSoundVolume
    {
        get => _movieSoundVolume;
        set => _movieSoundVolume = value;
    }
    public bool IsMovieSound
    {
        get => _bMovieSound;
        set => _bMovieSound = value;
    }
    public ZuderirirQuality ZuderirirMovieQuality
    {
        get => _zuderirirQuality;
        set => _zuderirirQuality = value;
    }
    public int HomeLastPageNo
    {
        get => _homeLastPageNo;
        set => _homeLastPageNo = value;
    }

    /// <summary>What the person at home said last on the player's arrival.</summary>
    public string LastGreeting
    {
        get => _lastGreeting ?? "";
        set => _lastGreeting = value;
    }

    /// <summary>Chapter 1 was won, and nobody at home has spoken of it yet.</summary>
    public bool IsFirstVictoryNews
    {
        get => _bFirstVictoryNews;
        set => _bFirstVictoryNews = value;
    }

    /// <summary>The room and the costume that home showed last, which the title preloads.</summary>
    public string HomeImageCode
    {
        get => _homeImageCode ?? "";
        set => _homeImageCode = value;
    }
    public string HomeCostumeCode
    {
        get => _homeCostumeCode ?? "";
        set => _homeCostumeCode = value;
    }
    public bool IsBattleSkillAnim
    {
        get => _bBattleSkillAnim;
        set => _bBattleSkillAnim = value;
    }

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
