namespace KITRA.SceneBirthday;

using KITRA.SceneBirthday.EmoteChara;
using KITRA.SceneBirthday.Loader;
using KITRA.SceneBirthday.UI;
using KITRA.SceneHome;
using KITRA.SceneHome.UI.NoticeWid;
using VemraUtil;
using CharacterManager = KITRA.SceneBirthday.EmoteChara.CharacterManager;
using Launcher = KITRA.Launcher.Launcher;
using Sounds = Sound.Manager;

/// <summary>The player's birthday: a cake, a board of letters, a film, and the seven with their congratulations.</summary>
public sealed class SceneBirthday : AppSceneBase
{
    public required HeaderUI headerUI;
    public required BirthdayUI birthdayUI;
    public required CharacterManager characters;

    /// <summary>Everything visible. Another app in front makes it transparent: hiding the nodes would stop the congratulations.</summary>
    public required Group canvasGroup_2D;

    bool isFirstIntro = true;

    public override string LocalizeLabel => "HOME_APP_USER_BIRTHDAY";
    public override SceneId SceneID => SceneId.SceneBirthday;
    public override string BgmPath => "bgm012";

    public override IEnumerator Prepare()
    {
        Sounds.StopBGM(0, false);
        if (UserBirthdayEventDataManager.IsOpenUserBirthdayEvent)
            Util.Ad.Event.Manager.Event_OpenUserBirthday(UserBirthdayEventDataManager.EventID);
        var table = new UserBirthdayCSVLoader();
        yield return table.Load();
        yield return characters.LoadCharacter(new CharaActionDataManager(table.CSVData, SaveData.Language));
        headerUI.Init(ReturnPrevApp, ReturnHome, characters);
        birthdayUI.Init(characters);
        characters.Init(birthdayUI);
    }

    public override IEnumerator Intro()
    {
        NoticeWidManager.EnableNoticeToast = true;
        Launcher.Enable = true;
        EventSystemInstance.Enabled = true;
        if (isFirstIntro)
        {
            birthdayUI.LightCandles();
            characters.StartPlayCharaActionAndWords();
        }
        isFirstIntro = false;
        return base.Intro();
    }

    public override IEnumerator Interrput()
    {
        characters.StopPlayCharaActionAndWords();
        SetActiveAndInteractableCanvasGroup(false);
        return base.Interrput();
    }

    public override IEnumerator Resume()
    {
        SetActiveAndInteractableCanvasGroup(true);
        birthdayUI.SetActiveGetMark();
        characters.StartPlayCharaActionAndWords();
        return base.Resume();
    }

    void SetActiveAndInteractableCanvasGroup(bool active)
    {
        canvasGroup_2D.Alpha = active ? 1 : 0;
        canvasGroup_2D.Interactable = active;
        canvasGroup_2D.BlocksTouches = active;
    }

    void ReturnPrevApp()
    {
        EventSystemInstance.Enabled = false;
        SetReturnPrevApp();
    }

    void ReturnHome()
    {
        EventSystemInstance.Enabled = false;
        SetReturnHome();
    }

    protected override void OnDestroy()
    {
        if (Sounds.IsExistInstance)
            Sounds.StopVoice();
        base.OnDestroy();
    }
}
