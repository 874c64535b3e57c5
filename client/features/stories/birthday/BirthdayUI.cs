namespace KITRA.SceneBirthday.UI;

using KITRA.Common;
using KITRA.Network.Response;
using KITRA.SceneHome.App;
using KITRA.SceneHome.UI;
using KITRA.SceneTouch.UI;

/// <summary>The birthday screen: the card with its three buttons, the cake and the message box.</summary>
public sealed class BirthdayUI : UIBase
{
    const int messageLineMax = 2;
    const float ReadingSeconds = 3;

    public required KITRA.Modal.Button gachaButton,
        movieButton,
        bonusButton;
    public required BirthdayBonusModalUI birthdayBonusModal;
    public required RawPicture eventIconImage;
    public required Node getMark,
        canvasModal;
    public required TouchMessageBoxUI messageBox;
    public required Picture namePlate;
    public Sprite?[] namePlates = [];
    public required ClipPlayer party;

    EmoteChara.CharacterManager characters = null!;
    Routine? pause;

    public void Init(EmoteChara.CharacterManager guests)
    {
        characters = guests;
        AppIconCreator.SetTexture(eventIconImage, UserBirthdayEventDataManager.EventID, null);
        gachaButton.SetButtonListener(OnGachaButton, false);
        movieButton.SetButtonListener(OnMovieButton, false);
        bonusButton.SetButtonListener(OnBonusButton, false);
        birthdayBonusModal.Init();
        messageBox.Initialize();
        messageBox.IsPlayMessageSound = false;
        messageBox.IsPlayTapSound = false;
        messageBox.MessageLineCount = messageLineMax;
        SetEndVoiceNextMessage(true);
        SetAutoNextMessage(true, ReadingSeconds);
        messageBox.Node.Active = false;
        SetActiveGetMark();
    }

    /// <summary>The box asks it whether a tap has come to finish or turn its page.</summary>
    public void SetIsTouch(Func<bool> isTouch) => messageBox.IsTouch = isTouch;

    /// <summary>Lines advance automatically; only the change to the next guest waits for a tap.</summary>
    void SetAutoNextMessage(bool isAuto, float waitTime)
    {
        messageBox.IsAutoNextMessage = isAuto;
        messageBox.WaitTimeToAutoNextMessage = waitTime;
    }

    /// <summary>The next line waits until the voice of the one before has ended.</summary>
    void SetEndVoiceNextMessage(bool isEndVoice) => messageBox.IsEndVoiceNextMessage = isEndVoice;

    public void SetIsStopDrawMessageCoroutine(bool isStopped) => messageBox.IsStopDrawMessageCoroutine = isStopped;

    public void LightCandles() => party.Play("Party");

    public void SetActiveGetMark() => getMark.Active = UserBirthdayEventDataManager.Get()?.gacha_count > 0;

    // The characters pause when the board comes over this app.
    static void OnGachaButton() =>
        SceneGacha.SceneGacha.PlayGachaScene(UserBirthdayEventDataManager.GachaID, AppSceneManager.LoadOption.None);

    void OnMovieButton() => PauseFor(PlayMovie());

    void OnBonusButton() => PauseFor(birthdayBonusModal.Open());

    void PauseFor(IEnumerator overlay)
    {
        if (pause is not { IsRunning: true })
            pause = StartRoutine(Paused(overlay));
    }

    IEnumerator Paused(IEnumerator overlay)
    {
        characters.StopPlayCharaActionAndWords();
        SePlayer.PlaySE(SeId.Select, false);
        var restorePhoneFrame = PhoneFrame.Switch();
        yield return overlay;
        restorePhoneFrame();
        characters.StartPlayCharaActionAndWords();
    }

    IEnumerator PlayMovie()
    {
        var viewer = Templates.Load<FullScreenViewMediaController>("ui/MediaViewer", canvasModal)!;
        var file = $"UserBirthdayEvent_{SaveData.Language}.mp4";
        using (new Hold(Off.Overlays))
            yield return viewer.PlayWhole($"{ServerConfig.AssetUrl}movie/{file}", file);
    }

    /// <summary>Shows the box and ends when the last page has been typed.</summary>
    public IEnumerator DrawMessageProc(MasterCharacter.List? speaker, string[] words, List<Action?> msgBeginEvent)
    {
        messageBox.Node.Active = true;
        messageBox.ResetDrawMessages();
        messageBox.DrawName = speaker?.title;
        messageBox.DrawMessages = words;
        if (namePlates.ElementAtOrDefault(speaker?.no - 1 ?? 0) is { } plate)
            namePlate.Sprite = plate;
        StartRoutine(messageBox.FadeInMessageBox(1));
        yield return null;
        yield return messageBox.DrawMessageProc(true, msgBeginEvent);
    }

    public IEnumerator PlayMessageBoxFadeOut()
    {
        yield return messageBox.FadeOutMessageBox(1);
        messageBox.Node.Active = false;
    }
}
