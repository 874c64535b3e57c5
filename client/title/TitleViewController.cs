namespace KITRA.SceneTitle;

using KITRA.App;
using Sound;
using UI;
using VemraUtil.Animation;

/// <summary>What the player sees of the title: the logo's entrance, the start and the buttons at the side.</summary>
public sealed partial class TitleViewController : UIBase
{
    const int Characters = 12;

    /// <summary>What each character calls, by number.</summary>
    public List<AudioClip?> titleCalls = [];
    public required KITRA.Modal.Button buttonGameStart;
    public required TextButton buttonInherit,
        buttonNews,
        buttonSupport,
        buttonMovie;
    public string modalSupportPrefab = "",
        modalNotificationListPrefab = "",
        modalTermsOfServicePrefab = "",
        modalCodePrefab = "",
        modalTakeoverPrefab = "",
        modalPerformancePrefab = "",
        modalLanguagePrefab = "",
        movieRoot = "",
        runningUiPrefab = "";
    public required Node transPrefabIn;
    public required Text textTouchScreen,
        textVersion,
        textCopyRight;
    public required Group canvasGroup;

    [Runtime]
    public Action? OnStart;
    int charaId;
    SceneTitle scene = null!;
    bool bPlayedBgm;

    /// <summary>The login has ended: the buttons may come.</summary>
    public bool IsEnableButtons { get; set; }

    /// <summary>The language was changed here: the master data must follow before the game goes on.</summary>
    public bool IsChangeLangage { get; private set; }

    /// <summary>The first start asks for the language too.</summary>
    public bool IsNeedLanguageSetting { get; set; }

    protected override void OnCreate()
    {
        charaId = Luck.Range(0, Characters);
        if (canvasGroup.Exists())
            canvasGroup.Alpha = 0;
    }

    public void Init(AudioClip? music, SceneTitle title)
    {
        scene = title;
        IsEnableButtons = false;
        bPlayedBgm = false;
        ResetText();
        if (buttonGameStart.Exists())
            buttonGameStart.SeId = SeId.DecideBig;
        buttonGameStart.SetButtonListener(() => StartRoutine(GameStart()), false);
        LetEnterPress(buttonGameStart);
        buttonInherit.SetButtonListener(() => OpenIfServed(OpenInherit));
        buttonNews.SetButtonListener(() => OpenIfServed(OpenNews));
        buttonSupport.SetButtonListener(() => StartRoutine(OpenSupport()));

        if (charaId < titleCalls.Count && titleCalls[charaId] is { } call)
            Manager.PlayVoice(call.Name, call, false);
        var entrance = Templates.Make($"Title/Title_{charaId + 1:00}_Anim", transPrefabIn);
        if (entrance?.GetBelow<AnimationFinishListener>() is { } listener && canvasGroup.Exists())
            listener.AddEventListener(() =>
            {
                StartRoutine(PlayBgm(music));
                StartRoutine(ShowButtons());
            });
    }

    /// <summary>A dialog of the title; null if there is none.</summary>
    static T? Make<T>(string prefab)
        where T : Component => prefab == "" ? null : Templates.Load<T>(prefab);

    public void ResetText()
    {
        PlayerLanguage.Follow();
        textTouchScreen.Value = LocalizeManager.Get("TITLE_TOUCHSCREEN");
        textVersion.Value = LocalizeManager.Format(
            "TITLE_VERSION",
            $"{Settings.BundleVersion}.{Settings.ApiVersion}.{Settings.VersionCode}"
        );
        textCopyRight.Value = LocalizeManager.Get("COPYRIGHT");
        buttonInherit.SetText(LocalizeManager.Get("TITLE_INHERIT"));
        buttonNews.SetText(LocalizeManager.Get("TITLE_NEWS"));
        buttonSupport.SetText(LocalizeManager.Get("TITLE_SUPPORT"));
        buttonMovie.SetText(LocalizeManager.Get("TITLE_MOVIE"));
    }

    /// <summary>Starts the music once no voice is playing.</summary>
    IEnumerator PlayBgm(AudioClip? music)
    {
        yield return Wait.While(Manager.isPlayVoice);
        if (music != null)
            Manager.PlayBGM(music.Name, music, BgmFadeType.CutInOut, 0, true);
        yield return null;
        bPlayedBgm = true;
    }

    IEnumerator ShowButtons()
    {
        yield return Wait.Until(() => IsEnableButtons);
        SetUpMovie();
        yield return Tween.Fade(canvasGroup.Node, 1, .5f);
        canvasGroup.Alpha = 1;
    }

    /// <summary>Leaves the harbour alone, on which the loading is shown.</summary>
    public void HideButtons() => canvasGroup.Node.Active = false;
}
