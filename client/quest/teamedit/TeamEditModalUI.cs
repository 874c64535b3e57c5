namespace KITRA.SceneQuest.UI.TeamEdit;

using System.Collections;
using Engine;
using KITRA.Common.Header;
using KITRA.Data;
using KITRA.Localize;
using KITRA.SceneHome.UI;
using KITRA.SceneHome.UI.NoticeWid;
using KITRA.Util.Sound;
using ModalManager = KITRA.Modal.ModalManager;

/// <summary>Where team editing was opened from, which decides how cards are rated and where their details lead.</summary>
public readonly record struct TeamEditContext(bool IsFromBattlePrepare, int BattleType, Action? GoTree);

/// <summary>The team editing screen: the team above, the player's cards below. A tap on a card fills the selected slot.</summary>
public sealed class TeamEditModalUI : QuestDialog
{
    const float DecisionSeconds = .35f;

    public TeamUI? teamUI;
    public CardListUI? cardListUI;
    public HeaderCommon? headerCommon;
    public TitleBase? titleBase;
    public FlyingCard? flyingCard;
    Action? closeEvent;
    bool toastsWereOn;

    public TeamEditContext Context { get; private set; }

    protected override PhoneUIManager.RenderType FrameRenderType => PhoneUIManager.RenderType.TypeModal;

    public void Initialize(
        TeamEditContext context,
        int editTeamNo,
        TeamEditCardUI.CardType selectCardType,
        int selectCardNum,
        Action closeEvent,
        Action? toHomeEvent
    )
    {
        Context = context;
        this.closeEvent = closeEvent;
        toastsWereOn = NoticeWidManager.EnableNoticeToast;
        NoticeWidManager.SetEnableNoticeToastImmediate(false, false);
        teamUI!.Initialize(this, editTeamNo, selectCardType, selectCardNum);
        cardListUI!.Initialize(this);

        titleBase!.SetTitle(LocalizeManager.Get("TEAM_EDIT_TEAM_TITLE"));
        SetButtonListener(titleBase.ButtonBackApp, GoBack);
        headerCommon!.SetCurrencyVisible(CurrencyType.Billing, true);
        headerCommon.SetCurrencyVisible(CurrencyType.Virtual, true);
        headerCommon.SetHomeButton(() => Leave(toHomeEvent), bOneShot: false, isAdd: false);
    }

    /// <summary>Puts a card of the list into the selected slot; null empties it.</summary>
    public void OnCardTap(CardDataManager.CardData? card, Node cell)
    {
        QuestSoundSystem.PlaySE(SeId.DecideSmall);
        var team = teamUI!.NowEditTeam;
        var slot = teamUI.GetSettingsDataFromTeam();
        if (card == null)
        {
            TeamEditRules.Remove(team, slot.cardType, slot.setNum);
            teamUI.UpdateTeamData();
            return;
        }
        if (card.CardID() == slot.cardID)
            return;

        var twin = card is CardDataManager.CharaCardData { master_charaCard: { } master }
            ? TeamEditRules.FindSameCharacter(team, slot.setNum, master.card_id, master.chara_id)
            : -1;
        if (twin < 0)
            Put();
        else
            CreateRemoveCharaCardConfirmModal(team, twin, Put);

        void Put()
        {
            TeamEditRules.Put(team, slot.cardType, slot.setNum, card.CardID());
            flyingCard!.Fly(card, cell, teamUI.SelectedSlot);
            teamUI.UpdateTeamData();
        }
    }

    public void CreateCardDetailsModal(CardDataManager.CardData card, Node from)
    {
        QuestSoundSystem.PlaySE(SeId.Select);
        SetActiveBlockTap(true);
        TeamCards.OpenDetails(
            card,
            () => SetActiveBlockTap(false),
            ReloadImage,
            Context.IsFromBattlePrepare,
            Context.GoTree,
            from
        );
    }

    public void ReloadImage()
    {
        teamUI!.NowEditTeam.Reset();
        teamUI.UpdateTeamData();
        cardListUI!.ReloadImage();
    }

    public IEnumerator PlayDecisionAnim()
    {
        teamUI!.ActiveDecisionEffect();
        yield return Wait.Seconds(DecisionSeconds);
    }

    protected override void OnBack()
    {
        QuestSoundSystem.PlaySE(SeId.Cancel);
        Leave(closeEvent);
    }

    protected override void OnUncovered() => ReloadImage();

    protected override void OnDestroy()
    {
        NoticeWidManager.EnableNoticeToast = toastsWereOn;
        base.OnDestroy();
    }

    /// <summary>Asks first if the team that is shown has no dancer.</summary>
    void Leave(Action? leave)
    {
        if (teamUI!.NowEditTeam.chara?.Any(card => card != null) == true)
            leave?.Invoke();
        else
            Confirm(LocalizeManager.Get("ATTENTION_CHARACARD_SHORTAGE_CONFIRM_TEXT"), leave);
    }

    static void Confirm(string question, Action? onYes)
    {
        var restorePhoneFrame = PhoneFrame.Switch();
        ModalManager.Open2ButtonM(
            LocalizeManager.Get("ATTENTION_MODAL_TITLE"),
            question,
            LocalizeManager.Get("ATTENTION_MODAL_CANCEL_BUTTON"),
            restorePhoneFrame,
            LocalizeManager.Get("ATTENTION_MODAL_OK_BUTTON"),
            restorePhoneFrame + onYes
        );
    }

    static void CreateRemoveCharaCardConfirmModal(TeamDataManager.TeamData team, int removeNum, Action onRemoved)
    {
        var cardName = team.chara![removeNum]!.master_charaCard!.card_name;
        Confirm(string.Format(LocalizeManager.Get("ATTENTION_REMOVE_CARD_CONFIRM_TEXT"), cardName), () =>
        {
            TeamEditRules.Remove(team, TeamEditCardUI.CardType.CHARA, removeNum);
            onRemoved();
        });
    }
}
