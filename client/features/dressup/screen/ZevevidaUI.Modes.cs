namespace KITRA.SceneZevevida.UI;

using KITRA.Common;
using KITRA.Common.Loading;
using KITRA.Emote;
using KITRA.Launcher;
using KITRA.SceneHome.UI;
using VemraUtil.Emote;
using CharacterView = KITRA.SceneZevevida.Character.Character;

public sealed partial class ZevevidaUI
{
    /// <summary>The layouts of the default screen, of full screen and of the vertical view.</summary>
    public required ClipPlayer animFullScreen1,
        animFullScreen2,
        animRotation;
    public required ClipPlayer animHeader;
    public required Button buttonOpenFullScreen,
        buttonCloseFullScreen,
        buttonFulltoRotation,
        buttonRotation,
        buttonEndRotation;

    /// <summary>The panels at both sides that leave a picture in portrait format.</summary>
    public required Node BG_Vertical;

    Routine? switching;

    /// <summary>A tap in full screen or the vertical view hides them, the next brings them back.</summary>
    bool areModeButtonsShown = true;

    public bool IsFullScreen => mode == screenMode.FullScreen;
    public bool IsRotationMode => mode == screenMode.VerticalScreen;

    /// <summary>Changes the mode with input held.</summary>
    void Switch(IEnumerator change, SeId sound) => RunAlone(Held(change), sound);

    /// <summary>Runs one change of mode or one share at a time.</summary>
    void RunAlone(IEnumerator passage, SeId sound)
    {
        if (switching is { IsRunning: true })
            return;
        SePlayer.PlaySE(sound, false);
        switching = StartRoutine(passage);
    }

    static IEnumerator Held(IEnumerator change)
    {
        using (new Hold(Off.Input))
            yield return change;
    }

    void EndFullScreenAction() => Switch(CloseFullScreen(), SeId.Cancel);

    void EndRotationAction() => Switch(LeaveVerticalView(resetsView: false), SeId.Cancel);

    IEnumerator OpenFullScreen()
    {
        CharacterView.PlayScaleUp();
        yield return ShowLayout(screenMode.FullScreen);
        BackButtonManager.SetBackAction(EndFullScreenAction);
    }

    IEnumerator CloseFullScreen()
    {
        LeaveFullScreen();
        yield return ShowLayout(screenMode.DefaultScreen);
    }

    void LeaveFullScreen()
    {
        if (!IsFullScreen)
            return;
        BackButtonManager.DelItemBackAction(EndFullScreenAction);
        CharacterView.PlayScaleDown();
    }

    IEnumerator EnterVerticalView()
    {
        yield return LoadVerticalCharacter();
        LeaveFullScreen();
        if (emotePlayer is not { IsInitialised: true })
        {
            ToastCommonManager.SetToastCommon(LocalizeManager.Get("ZEVEVIDA_COSTUME_FAILED"));
            yield return ShowLayout(screenMode.DefaultScreen);
            yield break;
        }
        yield return LetScreenSink();
        SetActive(character.emotePlayer, false);
        FitScrollContent();
        yield return ShowLayout(screenMode.VerticalScreen);
        BackButtonManager.SetBackAction(EndRotationAction);
        Input.MultiTouch = true;
    }

    /// <summary>The student stands elsewhere in the other view: the screen gets dark before it shows that, instead of a jump.</summary>
    static IEnumerator LetScreenSink()
    {
        yield return LoadingManager.SetScreenCaptureLoading();
        LoadingManager.SetSimpleLoading(false);
    }

    IEnumerator LoadVerticalCharacter()
    {
        EmotePlayerBase.UnLoadEmoteCharacterData(emotePlayer);
        EmotePlayerBase.RefleshTimelines(emotePlayer);
        if (ResponseCache.GetMasterCollection(character.costumeID) is not { } costume)
            yield break;
        yield return Loader.LoadCharacterByCollectionData(emotePlayer, character.charactorID, costume.collection_code, "");
    }

    /// <param name="resetsView">Otherwise zoom and position are found again on the next visit.</param>
    IEnumerator LeaveVerticalView(bool resetsView)
    {
        BackButtonManager.DelItemBackAction(EndRotationAction);
        Input.MultiTouch = false;
        ForgetFingers();
        yield return LetScreenSink();
        SetActive(character.emotePlayer, true);
        yield return ShowLayout(screenMode.DefaultScreen);
        if (resetsView)
            ResetZoom();
    }

    (ClipPlayer? Layout, string Entrance) LayoutOf(screenMode of) =>
        of switch
        {
            screenMode.FullScreen => (animFullScreen2, "Zevevida_02_In"),
            screenMode.VerticalScreen => (animRotation, "Zevevida_03_In"),
            _ => (animFullScreen1, "Zevevida_01_In"),
        };

    IEnumerator ShowLayout(screenMode next)
    {
        if (next == mode)
            yield break;
        var leaving = LayoutOf(mode).Layout;
        var (coming, entrance) = LayoutOf(next);
        // The large views show what a photo will show.
        if (next == screenMode.DefaultScreen)
            animHeader.Play("Header_In");
        else if (mode == screenMode.DefaultScreen)
            animHeader.Play("Header_Out");
        mode = next;
        HideMessage();
        characterSelectUI.Close();
        UpdatePhoneParts();
        scrollView.Node.Active = IsRotationMode;
        BG_Vertical.Active = IsRotationMode;
        ShowModeButtons(true);
        leaving?.Play("Zevevida_Out");
        SetActive(coming, true);
        coming?.Play(entrance);
        yield return Wait.While(() => leaving is { IsPlaying: true } || coming is { IsPlaying: true });
        SetActive(leaving, false);
    }

    /// <summary>Hides the phone's indicators and the launcher in the large views; an app that lay above has shown them.</summary>
    public static void UpdatePhoneParts()
    {
        var areShown = instance is null or { mode: screenMode.DefaultScreen };
        PhoneUIManager.Instance?.IsActiveUI = areShown;
        Launcher.Enable = areShown;
    }

    void ShowModeButtons(bool isShown)
    {
        areModeButtonsShown = isShown;
        foreach (var button in new[] { buttonCloseFullScreen, buttonShare, buttonEndRotation, buttonShareRotation })
            SetActive(button, isShown);
        buttonFulltoRotation.Node.Active = isShown && !ZevevidaSystem.IsMovieStill;
    }

    void onClick(PointerEvent e)
    {
        if (mode == screenMode.DefaultScreen)
            isTapScreen = true;
        else if (IsFullScreen || !e.IsDragging && !wasPinched)
        {
            TapSound.Ensure(SeId.Select);
            ShowModeButtons(!areModeButtonsShown);
        }
    }
}
