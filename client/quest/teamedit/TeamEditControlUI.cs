namespace KITRA.SceneQuest.UI.TeamEdit;

using KITRA.SceneContacts;
using VemraUtil.Scene;
using Launcher = KITRA.Launcher.Launcher;

/// <summary>Opens team editing and saves what was changed. Put one on a plain node of every scene that offers it.</summary>
public sealed partial class TeamEditControlUI : UIBase
{
    static readonly List<TeamEditControlUI> instances = [];

    TeamEditModalUI? teamEditModalUI;
    Action? closeEvent;

    /// <summary>The one of the scene in front, or null.</summary>
    public static TeamEditControlUI? Instance => instances.Find(control => control.Node.Scene == Scenes.Active);

    /// <summary>Ends once the dialog has come in. selectCardNum counts from 1; -1 selects the first dancer.</summary>
    public IEnumerator CreateTeamEditModal(
        Action? toHomeEvent,
        Action? closeEvent,
        bool isFromBattlePrepare,
        int editTeamNo,
        TeamEditCardUI.CardType selectCardType,
        int selectCardNum,
        int battleType,
        Action<TreeGoal, Node>? goTree
    )
    {
        if (teamEditModalUI.Exists())
            yield break;
        this.closeEvent = closeEvent;
        Launcher.Enable = true;
        teamEditModalUI = Templates.Load<TeamEditModalUI>("Quest/TeamEdit", Node);
        if (teamEditModalUI is not { } dialog)
            yield break;
        dialog.Initialize(
            this,
            new(isFromBattlePrepare, battleType, goTree),
            editTeamNo,
            selectCardType,
            selectCardNum,
            toHomeEvent
        );
        // Before it comes in, as it may be closed meanwhile.
        RegistOnPressIconEventToLauncher();
        yield return dialog.In();
    }

    public void CloseTeamEditModal() => StartRoutine(SaveAndClose());

    /// <summary>Home fetches the teams from the server, so changes in an open dialog must be there first.</summary>
    public void LeaveForHome(Action? toHomeEvent) => StartRoutine(SaveAndLeave(toHomeEvent));

    /// <summary>The team that the dialog shows, or null.</summary>
    public TeamDataManager.TeamData? GetNowTeamData() => teamEditModalUI.Exists() ? teamEditModalUI.GetNowTeamData() : null;

    /// <summary>Hides the dialog while something else takes its place, and shows it again.</summary>
    public void ShowDialog(bool isShown) => SetActive(teamEditModalUI, isShown);

    /// <summary>Draws the cards anew, for when they have grown or changed their print.</summary>
    public void ReloadImage()
    {
        if (teamEditModalUI.Exists())
            teamEditModalUI.ReloadImage();
    }

    protected override void OnCreate() => instances.Add(this);

    protected override void OnDestroy()
    {
        instances.Remove(this);
        UnRegistOnPressIconEventToLauncher();
        base.OnDestroy();
    }

    /// <summary>The player leaves for another app through the launcher. The shop only lies over the dialog, which saves later.</summary>
    void ExecuteTeamEditAPI()
    {
        if (teamEditModalUI.Exists() && !SceneManager.IsLoaded(SceneId.SceneShop))
            SceneManager.StartCoroutineByInstance(ApiManager.QuestSetTeam(teamEditModalUI.teamUI.GetEditedTeamDatas()));
    }

    IEnumerator SaveAndClose()
    {
        var dialog = teamEditModalUI!;
        var save = Save(dialog);
        yield return save;
        closeEvent?.Invoke();
        if (save.Result<bool>())
            yield return dialog.PlayDecisionAnim();
        dialog.Close();
    }

    IEnumerator SaveAndLeave(Action? toHomeEvent)
    {
        if (teamEditModalUI.Exists())
            yield return Save(teamEditModalUI);
        toHomeEvent?.Invoke();
    }

    /// <summary>False if the server refused the teams.</summary>
    IEnumerator Save(TeamEditModalUI dialog)
    {
        UnRegistOnPressIconEventToLauncher();
        dialog.SetActiveBlockTap(true);
        var call = ApiManager.QuestSetTeam(dialog.teamUI.GetEditedTeamDatas());
        yield return call;
        var isSaved = call.Result<Status>() == Status.Success;
        // The server fights with the teams it has, so the screen must not show others.
        if (!isSaved)
            dialog.teamUI.RestoreTeams();
        yield return isSaved ? Outcome.True : Outcome.False;
    }

    void RegistOnPressIconEventToLauncher() =>
        Launcher.RegistOnPressIconEvent(ExecuteTeamEditAPI, isPlayOneShot: false, sceneLoadedOnly: true);

    public void UnRegistOnPressIconEventToLauncher() => Launcher.UnRegistOnPressIconEvent(ExecuteTeamEditAPI);
}
