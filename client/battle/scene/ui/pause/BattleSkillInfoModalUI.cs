namespace KITRA.SceneBattle.UI;

using KITRA.Common.Tab;
using VemraUtil.Animation;
using static KITRA.Data.CardDataManager;
using ModalBlur = global::Common.Modal.ModalBlur;
using ModalManager = KITRA.Modal.ModalManager;
using TeamData = KITRA.Data.TeamDataManager.TeamData;

/// <summary>Lists the skills of a team card by card; with both teams, a tab for each.</summary>
public sealed class BattleSkillInfoModalUI : UIBase
{
    public required Text titleText;
    public required Node tabsObj;

    /// <summary>Ours first, then the rivals'.</summary>
    public List<TabToggle> teamTab = [];
    public required Button CloseBtn;
    public required Button backGroundButton;
    public required Node root;
    public required ScrollView scrollRect;
    public required AnimationInOut anim;
    public required ModalBlur blur;
    public required BattleSkillInfoTitleUI titleUI;
    public required BattleSkillInfoCardRootUI skillInfo;

    TeamData? myTeamData;
    TeamData? enemyTeamData;
    Action? endAction;
    bool isClosing;

    public static BattleSkillInfoModalUI? Open(bool isPlayer, TeamData? myTeamData, TeamData? enemyTeamData, Action? closeAction)
    {
        var dialog = Templates.Load<BattleSkillInfoModalUI>("Battle/SkillInfo");
        dialog?.Init(isPlayer, myTeamData, enemyTeamData, closeAction);
        return dialog;
    }

    public void Init(bool isPlayer, TeamData? myTeamData, TeamData? enemyTeamData, Action? closeAction)
    {
        this.myTeamData = myTeamData;
        this.enemyTeamData = enemyTeamData;
        endAction = closeAction;
        SetButtonListener(CloseBtn, this.closeAction);
        SetButtonListener(backGroundButton, this.closeAction);
        var hasBoth = myTeamData != null && enemyTeamData != null;
        titleText.Value = LocalizeManager.Get(isPlayer ? "BATTLE_SKILL_LIST_PLAYER" : "BATTLE_SKILL_LIST_ENEMY");
        titleText.Node.Active = !hasBoth;
        teamTab[isPlayer ? 0 : 1].SetOn(true, true);
        teamTab[0].OnToggleChange = MyTeamView;
        teamTab[1].OnToggleChange = EnemyTeamView;
        tabsObj.Active = hasBoth;
        TeamView(isPlayer);
    }

    void MyTeamView(bool value)
    {
        if (value)
            TeamView(true);
    }

    void EnemyTeamView(bool value)
    {
        if (value)
            TeamView(false);
    }

    public void TeamView(bool isPlayer)
    {
        while (root.Child(0) is { } row)
            row.Destroy();
        if ((isPlayer ? myTeamData : enemyTeamData) is not { } team)
            return;
        AddHeading("BATTLE_SKILL_LIST_CHARA");
        foreach (var card in team.sortedChara.OfType<CharaCardData>())
            if (card.master_charaCard != null && (card.active != null || card.passive?.passiveSkill != null))
                Instantiate(skillInfo, root)!.Init(isPlayer, card);
        var memories = (team.memory ?? []).OfType<MemoryCardData>().Where(card => card.master_memoryCard != null).ToList();
        if (memories.Count > 0)
            AddHeading("BATTLE_SKILL_LIST_MEMORY");
        foreach (var card in memories)
            Instantiate(skillInfo, root)!.Init(isPlayer, card);
        scrollRect.StopMovement();
        scrollRect.VerticalPosition = 1;
    }

    void AddHeading(string key) => Instantiate(titleUI, root)!.Init(LocalizeManager.Get(key));

    protected override void OnEnable() => BackButtonManager.SetBackAction(closeAction);

    public void closeAction()
    {
        if (!isClosing)
            ModalManager.StartCoroutineByInstance(Close());
    }

    public IEnumerator Close()
    {
        isClosing = true;
        SePlayer.PlaySE(SeId.Cancel, false);
        blur.Close();
        yield return anim.Out();
        Node.Destroy();
        endAction?.Invoke();
    }
}

/// <summary>The heading over the dancers' or the memories' skills.</summary>
public sealed class BattleSkillInfoTitleUI : UIBase
{
    public required Text titleText;

    public void Init(string title)
    {
        titleText.Value = title;
        SetActive(this, true);
    }
}
