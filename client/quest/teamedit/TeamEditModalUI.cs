/*
 * Joins the team view, the card list and the header, which reach one another through this dialog.
 * A tapped card goes through OnCardTap to TeamEditRules, which changes the team data, and teamUI
 * then redraws from that data. Questions and card details lie over the dialog, with taps blocked
 * where a second one would interfere. Nothing is sent from here: leaving goes through headerUI to
 * Control, which saves.
 */
namespace KITRA.SceneQuest.UI.TeamEdit;

using KITRA.Modal;
using KITRA.SceneContacts;
using KITRA.SceneHome.UI;
using ModalManager = KITRA.Modal.ModalManager;

/// <summary>Where team editing was opened from, which decides how cards are rated and where their details lead.</summary>
public readonly record struct TeamEditContext(bool IsFromBattlePrepare, int BattleType, Action<TreeGoal, Node>? GoTree);

/// <summary>The team editing screen: the team above, the player's cards below. A tap on a card fills the selected slot.</summary>
public sealed class TeamEditModalUI : QuestDialog
{
    public const int AllCards = -1;
    /// <summary>
    /// How long PlayDecisionAnim holds back the closing of the dialog after a successful save.
    /// </summary>
    const float DecisionSeconds = .35f;

    public required TeamUI teamUI;
    public required CardListUI cardListUI;
    public required HeaderUI headerUI;
    public required FlyingCard flyingCard;
    ModalCommon? modalCommon;
    /// <summary>
    /// Set by Confirm and run by CloseModalCommon, after either answer.
    /// </summary>
    Action? restoreFrameAfterQuestion;
    Hold? holdsNotices;

    public TeamEditContext Context { get; private set; }
    public TeamEditControlUI Control { get; private set; } = null!;

    protected override PhoneUIManager.RenderType FrameRenderType => PhoneUIManager.RenderType.TypeModal;

    public void Initialize(
        TeamEditControlUI control,
        TeamEditContext context,
        int editTeamNo,
        TeamEditCardUI.CardType selectCardType,
        int selectCardNum,
        Action? toHomeEvent
    )
    {
        // Context must be set before teamUI.Initialize, which reads IsFromBattlePrepare while it
        // builds and first draws the team.
        Context = context;
        Control = control;
        holdsNotices = new Hold(Off.Notices);
        teamUI.Initialize(this, editTeamNo, selectCardType, selectCardNum);
        cardListUI.Initialize(this);
        headerUI.Initialize(this, control.CloseTeamEditModal, toHomeEvent);
    }

    public TeamDataManager.TeamData GetNowTeamData() => teamUI.NowEditTeam;

    public TeamEditCardUI.SettingsData GetSettingsDataFromTeam() => teamUI.GetSettingsDataFromTeam();

    public CardListUI.ChangeDisplayType GetNowChangeDisplayType() => cardListUI.NowChangeDisplayType;

    public bool GetIsFromBattlePrepare() => Context.IsFromBattlePrepare;

    /// <summary>The selected slot does not give under the finger, as tapping it again does nothing.</summary>
    public void SetAllEnabledAnimator_TeamCard() => teamUI.SetAllEnabledAnimator();

    /// <summary>Nor does its card in the list.</summary>
    public void SetAllEnabledAnimator_ListCard() => cardListUI.SetAllEnabledAnimator();

    /// <summary>Puts a card of the list into the selected slot; null empties it.</summary>
    public void OnCardTap(CardDataManager.CardData? card, Node cell)
    {
        QuestSoundSystem.PlaySE(SeId.DecideSmall);
        var team = GetNowTeamData();
        var slot = teamUI.GetSettingsDataFromTeam();
        if (card == null)
        {
            // Called for an empty slot as well: the id then stays as it is, but a dancer slot's
            // glow stick is still set to 0.
            TeamEditRules.Remove(team, slot.cardType, slot.setNum);
            // slot is a copy taken before the removal, so its cardID still tells whether there was
            // a card to take out.
            if (slot.cardID > 0)
                QuestSoundSystem.PlaySE(SeId.CardLeaves);
            teamUI.UpdateTeamData();
            return;
        }
        if (card.CardID() == slot.cardID)
            return;

        // Finds a different card of the same character elsewhere in the team. The very same card
        // in another slot is no twin, so Put swaps the two slots without asking. Memories do not
        // match the pattern and give -1.
        var twin = card is CardDataManager.CharaCardData { master_charaCard: { } master }
            ? TeamEditRules.FindSameCharacter(team, slot.setNum, master.card_id, master.chara_id)
            : -1;
        if (twin < 0)
            Put();
        else
            CreateRemoveCharaCardConfirmModal(team, twin, Put);

        // Runs at once, or after the question has been accepted, with the team and slot noted at
        // the tap.
        void Put()
        {
            TeamEditRules.Put(team, slot.cardType, slot.setNum, card.CardID());
            flyingCard.Fly(card, cell, teamUI.SelectedSlot);
            teamUI.UpdateTeamData();
        }
    }

    public void CreateCardDetailsModal(CardDataManager.CardData card, Node from, SeId sound)
    {
        QuestSoundSystem.PlaySE(sound);
        // Stays blocked until the details run their first callback.
        SetActiveBlockTap(true);
        TeamCards.OpenDetails(
            card,
            () => SetActiveBlockTap(false),
            () => ReloadImage(card.CardID()),
            GetIsFromBattlePrepare(),
            Context.GoTree,
            from
        );
    }

    /// <summary>Draws one card anew, or all of them.</summary>
    public void ReloadImage(int cardId = AllCards)
    {
        // The team above is redrawn in full either way; cardId narrows the redraw of the list
        // alone.
        teamUI.NowEditTeam.Reset();
        teamUI.UpdateTeamData();
        cardListUI.ReloadImage(cardId);
    }

    /// <summary>Asks a question over the dialog; onYes runs once it has gone.</summary>
    public void Confirm(string question, Action? onYes)
    {
        restoreFrameAfterQuestion = PhoneFrame.Switch();
        modalCommon = ModalManager.Open2ButtonM(
            LocalizeManager.Get("ATTENTION_MODAL_TITLE"),
            question,
            LocalizeManager.Get("ATTENTION_MODAL_CANCEL_BUTTON"),
            () => StartRoutine(CloseModalCommon(null)),
            LocalizeManager.Get("ATTENTION_MODAL_OK_BUTTON"),
            () => StartRoutine(CloseModalCommon(onYes))
        );
    }

    public IEnumerator PlayDecisionAnim()
    {
        teamUI.ActiveDecisionEffect();
        yield return Wait.Seconds(DecisionSeconds);
    }

    protected override void OnBack() => headerUI.OnCloseButton();

    protected override void OnUncovered() => ReloadImage();

    protected override void OnDestroy()
    {
        OnDestroyEvent();
        base.OnDestroy();
    }

    void OnDestroyEvent()
    {
        holdsNotices?.Dispose();
        // Control is null until Initialize has run, and the dialog may be destroyed before that.
        Control?.UnRegistOnPressIconEventToLauncher();
    }

    IEnumerator CloseModalCommon(Action? onFinish)
    {
        SetActiveBlockTap(true);
        yield return Wait.While(() => modalCommon.Exists());
        restoreFrameAfterQuestion?.Invoke();
        SetActiveBlockTap(false);
        // Must stay last: when the answer leads to closing, onFinish starts Save, which blocks
        // taps again, and unblocking after it would lift that block during the save.
        onFinish?.Invoke();
    }

    void CreateRemoveCharaCardConfirmModal(TeamDataManager.TeamData team, int removeNum, Action onRemoved)
    {
        // Read before the card is removed. FindSameCharacter returns an index only where
        // master_charaCard is present, so nothing here is null.
        var cardName = team.chara![removeNum]!.master_charaCard!.card_name;
        Confirm(LocalizeManager.Format("ATTENTION_REMOVE_CARD_CONFIRM_TEXT", cardName), () =>
        {
            // The twin goes first, as Put does not look for one. With card 31 meant for slot 0 and
            // its twin 12 in slot 2, slot 2 becomes -1 and then slot 0 becomes 31.
            TeamEditRules.Remove(team, TeamEditCardUI.CardType.CHARA, removeNum);
            onRemoved();
        });
    }
}
