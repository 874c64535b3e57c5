namespace KITRA.SceneBattle.UI;

using KITRA.Network.Response;
using KITRA.SceneHome;
using VemraUtil.Animation;
using QuestScene = KITRA.SceneQuest.SceneQuest;

/// <summary>After a lost duel: tips that lead to the cards, the letters or the same duel, and the choice to dance again or go to the map.</summary>
public sealed class BattleGameoverUI : UIBase
{
    public required AnimationInOut animInOut;
    public required Button giveupBtn;
    public required Button playBtn;
    public required Node rootObj;
    public required BattleGameoverTipsUI tipsUI;

    readonly List<BattleGameoverTipsUI> tipsUIs = [];
    bool hasChosen;

    /// <summary>The player has chosen, and the screen has gone.</summary>
    public bool isEnd { get; private set; }

    /// <summary>The player dances the same duel again.</summary>
    public bool IsReplay { get; private set; }

    /// <summary>The app chosen through a tip; <see cref="SceneId.Max"/> for none.</summary>
    public SceneId NextSceneId { get; set; } = SceneId.Max;

    /// <summary>What the tip was about, on which that app opens.</summary>
    public AppOpening? NextOpening { get; private set; }

    protected override void OnEnable() => BackButtonManager.SetBackAction(Giveup);

    public void Init(Tips.List[]? tips)
    {
        SetButtonListener(giveupBtn, Giveup);
        SetButtonListener(playBtn, RePlay);
        foreach (var tip in tips ?? [])
            AddTip(tip);
        // A weaker team is not urged to spend its AP the same way again.
        playBtn.Node.Active = Power(true) >= Power(false);
    }

    static int Power(bool isPlayer) => BattleCards.Team(isPlayer)?.param?.Sum() ?? 0;

    void AddTip(Tips.List tip)
    {
        (string Key, string Icon, Action Action)? button = (TipTarget)tip.target_type switch
        {
            TipTarget.Cards => ("BATTLE_GAMEOVER_ENHANCE", "icons/app-card", () => OpenApp(SceneId.SceneContacts, tip.target_id)),
            TipTarget.Gacha => ("BATTLE_GAMEOVER_GACHA", "icons/app-gacha", () => OpenApp(SceneId.SceneGacha, tip.target_id)),
            TipTarget.Duel => ("BATTLE_GAMEOVER_PLAY", "icons/app-quest", () => RePlayWith(tip.target_id)),
            _ => null,
        };
        var row = Instantiate(tipsUI, rootObj)!;
        row.Init(tip.message, button == null ? "" : LocalizeManager.Get(button.Value.Key), button?.Action);
        if (button != null)
            row.SetIcon(button.Value.Icon);
        tipsUIs.Add(row);
    }

    public void Giveup() => Choose(null);

    public void RePlay() =>
        Choose(() =>
        {
            IsReplay = true;
            QuestScene.Option.isOpenBattlePrepareModal = true;
        });

    /// <summary>The preparation shows this troupe first; 0 is the best match.</summary>
    void RePlayWith(int troupe)
    {
        QuestScene.Option.useTeamNo = troupe;
        RePlay();
    }

    void OpenApp(SceneId app, int id) =>
        Choose(() =>
        {
            QuestScene.Option.InitWishItemInfo();
            NextSceneId = app;
            NextOpening = new(id);
            SceneBattle.Option.isBackBtnQuest = true;
        });

    void Choose(Action? choice)
    {
        if (hasChosen)
            return;
        hasChosen = true;
        choice?.Invoke();
        ButtonsEnabled(false);
        animInOut.Out(() =>
        {
            isEnd = true;
            SetActive(this, false);
        });
    }

    public void ButtonsEnabled(bool enable)
    {
        giveupBtn.Enabled = enable;
        playBtn.Enabled = enable;
        foreach (var row in tipsUIs)
            row.ButtonEnabled(enable);
    }
}

/// <summary>One tip, with the button that follows it.</summary>
public sealed class BattleGameoverTipsUI : UIBase
{
    public required Text tipsText;
    public required Text BtnText;
    public required Button btn;
    public required Picture icon;

    /// <summary>Without an action the tip has no button.</summary>
    public void Init(string tips, string btnText, Action? action)
    {
        tipsText.Value = tips;
        BtnText.Value = btnText;
        SetButtonListener(btn, action);
        btn.Node.Active = action != null;
    }

    public void SetIcon(string sprite) => icon.Sprite = Assets.Sprite(sprite);

    public void ButtonEnabled(bool enable) => btn.Enabled = enable;
}
