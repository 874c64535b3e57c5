namespace KITRA.SceneBattle.UI;

using KITRA.SceneBattle.Loader;
using VemraUtil.Animation;
using ModalBlur = global::Common.Modal.ModalBlur;
using ModalButton = KITRA.Modal.Button;

/// <summary>The interval: what acts on both troupes right now, their skills, and the choice to leave or dance on.</summary>
public sealed class BattlePauseModalUI : UIBase
{
    // Ours first, then the rivals'.
    public List<Node> rootObj = [];
    public List<Node> noBuffText = [];
    public List<ModalButton> skillBtn = [];

    public required BattlePauseTitleCharaUI charaTitle;
    public required BattlePauseBuffUI buff;
    public required ModalButton resetBtn;
    public required ModalButton playBtn;
    public required AnimationInOut anim;
    public required ModalBlur blur;

    Action? closeAction;

    public void View(Action resetAction, Action playAction)
    {
        closeAction = () =>
        {
            SePlayer.PlaySE(SeId.DecideSmall, false);
            playAction();
        };
        BackButtonManager.SetBackAction(closeAction);
        playBtn.SetButtonListener(playAction, false);
        resetBtn.SetButtonListener(resetAction, false);
        resetBtn.ButtonInteractable = !BattleTutorialController.instance.IsUnableRetire;
        skillBtn[0].SetButtonListener(CreateMySkillInfo, false);
        skillBtn[1].SetButtonListener(CreateEnemySkillInfo, false);
        Fill(0, true);
        Fill(1, false);
    }

    public IEnumerator Finish()
    {
        OnDisable();
        Get<Group>()!.BlocksTouches = false;
        blur.Close();
        yield return anim.Out();
        Node.Destroy();
    }

    protected override void OnDisable()
    {
        if (closeAction != null)
            BackButtonManager.DelItemBackAction(closeAction);
    }

    static void CreateMySkillInfo() => BattleSkillInfoModalUI.Open(true, BattleCards.Team(true), BattleCards.Team(false), null);

    static void CreateEnemySkillInfo() =>
        BattleSkillInfoModalUI.Open(false, BattleCards.Team(true), BattleCards.Team(false), null);

    void Fill(int side, bool isPlayer)
    {
        var root = rootObj[side];
        for (var slot = PassiveSkillController.WholeTeam; slot < CharacterDataStorage.Slots; slot++)
        {
            var effects = PassiveSkillController.instance.GetBuffByTarget(isPlayer, slot);
            var card = BattleCards.At(isPlayer, slot);
            if (effects.Count == 0 || slot >= 0 && card == null)
                continue;
            Instantiate(charaTitle, root)!.Init(isPlayer, card);
            foreach (var ((category, number), count) in effects.CountBy(icon => (icon[0], icon[1])))
                Instantiate(buff, root)!.Init(category, number, count);
        }
        SetActive(noBuffText[side], root.Children.Count == 0);
    }
}

/// <summary>Says whom the effects below it are on.</summary>
public sealed class BattlePauseTitleCharaUI : UIBase
{
    const float Spacing = 12;

    public required Text titleText;
    public required RawPicture image;

    /// <summary>Fills the rest of the row.</summary>
    public required Node rule;

    /// <summary>One dancer, or the whole troupe for null.</summary>
    public void Init(bool isPlayer, CardDataManager.CharaCardData? card)
    {
        SetActive(this, true);
        var face = card == null ? null : BattleLoader.GetCharaIconResource(BattleCards.CharaId(isPlayer, card));
        image.Texture = face;
        image.Node.Active = face != null;
        titleText.Value = card == null ? LocalizeManager.Get("BATTLE_PAUSE_TEAM_TITLE") : BattleCards.Name(card);
        var used = titleText.PreferredWidth + Spacing + (face == null ? 0 : image.Node.Width + Spacing);
        rule.Width = Math.Max(0, Node.Width - used);
    }
}

/// <summary>One effect with its name and what it does.</summary>
public sealed class BattlePauseBuffUI : UIBase
{
    public required Text nameText;
    public required Text infoText;
    public required Picture buffImage;

    public void Init(int categoryNo, int skillNo, int count)
    {
        buffImage.Sprite = BattleCards.SkillIcon(categoryNo, skillNo);
        var name = PassiveSkillController.GetPassiveSkillEffectName(categoryNo, skillNo);
        nameText.Value = count > 1 ? $"{name} <color=#F2B65A>×{count}</color>" : name;
        infoText.Value = LocalizeManager.Get($"BATTLE_PASSIVE_INFO_{categoryNo:00}_{skillNo:000}");
        SetActive(this, true);
    }
}
