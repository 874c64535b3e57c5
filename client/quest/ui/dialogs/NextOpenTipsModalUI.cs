namespace KITRA.SceneQuest.UI;

using global::Common.Modal;
using KITRA.Network.Response;
using KITRA.SceneBattle.UI;
using KITRA.SceneHome.App;
using KITRA.SceneShop;
using VemraUtil.Animation;
using static KITRA.SceneQuest.SceneQuest;
using SceneGacha = KITRA.SceneGacha.SceneGacha;

/// <summary>Advice on how to win more stars; each tip leads to the app that helps.</summary>
public sealed class NextOpenTipsModalUI : UIBase
{
    public required Canvas canvas;
    public required Button blackBase;
    public required ModalBlur blur;
    public required AnimationInOut animInOut;
    public required Node rootObj;
    public required Button closeButton;
    public required BattleGameoverTipsUI tipsUI;

    readonly List<BattleGameoverTipsUI> tipsUIs = [];
    bool isLeaving;

    public void Init(Tips.List[]? tips)
    {
        canvas.SetCanvasCamera();
        SetButtonListener(closeButton, OnClose);
        SetButtonListener(blackBase, OnClose);
        foreach (var tip in tips ?? [])
        {
            if (Instantiate(tipsUI, rootObj) is not { } row)
                continue;
            tipsUIs.Add(row);
            SetActive(row, true);
            var (label, icon, open) = WayOf(tip);
            row.Init(tip.message, open == null ? "" : LocalizeManager.Get(label), open == null ? null : () => LeaveFor(open));
            row.SetIcon(icon);
        }
    }

    static (string Label, string Icon, Action? Open) WayOf(Tips.List tip) =>
        (TipTarget)tip.target_type switch
        {
            TipTarget.Cards => ("QUEST_TIPS_MODAL_ENHANCE", "icons/app-card", () =>
                AppSceneManager.LoadAppScene(SceneId.SceneContacts, null, opening: new(tip.target_id))
            ),
            TipTarget.Gacha => ("QUEST_TIPS_MODAL_GACHA", "icons/app-gacha", () =>
                SceneGacha.PlayGachaScene(tip.target_id, AppSceneManager.LoadOption.None)
            ),
            TipTarget.Duel => ("QUEST_TIPS_MODAL_SHOP", "icons/app-shop", ToSceneShop),
            _ => ("", "icons/app-quest", null),
        };

    static void ToSceneShop() => SceneShop.PlayShopScene(ItemType.Cheering);

    void LeaveFor(Action open)
    {
        BackButtonManager.DelItemBackAction(OnClose);
        Option.InitWishItemInfo();
        ButtonsEnabled(false);
        NextOpenRequireModalSetting.StartCoroutineByInstance(NextOpenRequireModalSetting.CloseAllModal(open));
    }

    public void ButtonsEnabled(bool flag)
    {
        foreach (var row in tipsUIs)
            row.ButtonEnabled(flag);
        closeButton.Enabled = flag;
        blackBase.Enabled = flag;
    }

    void OnClose()
    {
        QuestSoundSystem.PlaySE(SeId.Cancel);
        ButtonsEnabled(false);
        StartRoutine(CloseModal());
    }

    public IEnumerator CloseModal()
    {
        if (isLeaving)
            yield break;
        isLeaving = true;
        blur.Close();
        if (animInOut.Exists())
            yield return animInOut.Out();
        Node.Destroy();
    }

    protected override void OnEnable() => BackButtonManager.SetBackAction(OnClose);
}
