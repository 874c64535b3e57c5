namespace KITRA.SceneTouch.Sequence;

using KITRA.Common.Loading;
using KITRA.Network.Api;
using KITRA.SceneHome.UI.NoticeWid;
using KITRA.SceneTouch.ReAction;
using KITRA.SceneTouch.UI;
using VemraUtil.Scene;

/// <summary>Loads the tables and the character, and starts the visit on the server.</summary>
public sealed class BeginSequence : TouchSequenceBase
{
    const int LoadingSteps = 4;

    public override IEnumerator Execute()
    {
        if (SceneTouch.DebugStr != "")
        {
            Fail(SceneTouch.DebugStr);
            yield break;
        }
        NoticeWidManager.Enable = false;
        NoticeWidManager.SetEnableNoticeToastImmediate(false, false);
        Screen.SetActiveUI(TouchUINumber.MESSAGE_BOX, false);
        SetMenusShown(false);
        Screen.SetCurtain(SceneTouch.BattleCurtainTexture);
        yield return Wait.While(static () => SceneManager.IsLoading);
        yield return null;
        // The loading overlay still belongs to the caller's cameras, below the visit's dialogs.
        SceneManager.SetCamera();

        LoadingManager.SetProgressCurrent(0);
        LoadingManager.SetProgressMax(LoadingSteps);
        LoadingManager.SetSimpleLoading(true, false, true, true);
        TouchSoundSystem.PlayBGM();
        SetCaption("LOADING_TEXT_TOUCH_LOADCSV");
        yield return TouchSystem.CreateDatas();

        LoadingManager.AddProgressCount();
        var character = scene.StartRoutine(TouchSystem.InitializeCharacter(SceneTouch.CharaID));
        yield return CallApi();

        LoadingManager.AddProgressCount();
        SetCaption("LOADING_TEXT_TOUCH_LOADCHARA");
        yield return character;
        if (APIManager.IsRefused)
        {
            Next(SequenceType.END);
            yield break;
        }

        LoadingManager.AddProgressCount();
        TouchSystem.Initialize();
        scene.HideScenesBelow();
        SetMenusUsable(false);
        LoadingManager.SetSimpleLoading(false);
        // The caller may have switched input off for the change of scene.
        SetTouchEnable(true);
        yield return Screen.RaiseCurtain();
        Next(IsSkipIntro() ? SequenceType.INTRO_SKIP : SequenceType.INTRO);
    }

    void Fail(string reason)
    {
        LoadingManager.SetSimpleLoading(false);
        SetTouchEnable(true);
        scene.CreateErrorModal(reason);
    }

    static bool IsSkipIntro() => SuggestionSaveDataManager.Get().reaction_count > 0;

    IEnumerator CallApi()
    {
        SetCaption("LOADING_TEXT_TOUCH_API");
        yield return Wait.While(NetworkManager.ExistQueue<InfoGetHomeData>);
        yield return APIManager.TouchSuggestionStart(SceneTouch.SuggestionID);
        LoadingManager.AddProgressCount();
        scene.CallShopApi();
        LoadingManager.AddProgressCount();
    }
}

/// <summary>The character's opening words.</summary>
public sealed class IntroSequence : TouchSequenceBase
{
    public override IEnumerator Execute()
    {
        TouchSystem.IntroReaction();
        SetMenusShown(true);
        SetMenusUsable(false);
        yield return Talk();
        Next(SequenceType.MAIN);
    }
}

/// <summary>Takes an interrupted visit up where the server left it.</summary>
public sealed class IntroSkipSequence : TouchSequenceBase
{
    const string RestingMotionSet = "通常待機";

    public override IEnumerator Execute()
    {
        SetMenusShown(true);
        SetMenusUsable(false);
        var save = SuggestionSaveDataManager.Get();
        TouchSystem.Resume(save.lp, save.reaction_count);
        TouchSystem.HighTouchColliderControl();
        Screen.SetRimitCountMarks();
        ReActionSystem.UpdateCharacterReactionTable_Input();
        if (MotionPathManager.GetMotionPathFromCharaID(SceneTouch.CharaID, RestingMotionSet) is { } rest)
            TouchSystem.Character?.SetMotion([save.motion, rest.actionPath, rest.posturePath, rest.armPattern]);
        yield return null;
        Next(SequenceType.MAIN);
    }
}
