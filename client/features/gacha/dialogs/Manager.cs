/*
 * Loads each dialog from its template and hangs it below the given node, or below this singleton's
 * own node when that is null. The getters return a dialog that still has to be filled by the
 * caller. OpenCardInfo does both steps for a card.
 */
namespace KITRA.Gacha.Modal;

using KITRA.Modal;

/// <summary>Makes the app's dialogs, below the given node or its own.</summary>
public sealed class Manager : BehaviourSingleton<Manager>
{
    /// <summary>
    /// Counts the children of the singleton's own node, so a dialog hung below another parent
    /// doesn't count. IsExistInstance comes first so that Instance is read only when there is one.
    /// </summary>
    public static bool IsAnyOpen => IsExistInstance && Instance.Node.Children.Count > 0;

    public static ModalGachaConfirm GetModalConfirm(Node? parent) => Make<ModalGachaConfirm>("Gacha/Modal_Confirm", parent);

    public static ModalCardList GetCardListModal(Node? parent) => Make<ModalCardList>("Gacha/Modal_CardList", parent);

    public static ModalHistory GetHistoryModal(Node? parent) => Make<ModalHistory>("Gacha/Modal_History", parent);

    public static ModalLot GetLotModal(Node? parent) => Make<ModalLot>("Gacha/Modal_Lot", parent);

    public static ModalBonus GetBonusModal(Node? parent) => Make<ModalBonus>("Gacha/Modal_Bonus", parent);

    public static CardInfoModal GetCardInfoModal(Node? parent) => Make<CardInfoModal>(CardInfoModal.Template, parent);

    /// <summary>The details of a card as a prize.</summary>
    public static void OpenCardInfo(CardDataManager.CardData? card, Action? closeBeginEvent = null)
    {
        // Without a card there is neither a sound nor a dialog.
        if (card == null)
            return;
        SePlayer.PlaySE(SeId.Select, false);
        GetCardInfoModal(null).Init(card, closeBeginEvent: closeBeginEvent, isRewardInfo: true);
    }

    static T Make<T>(string template, Node? parent)
        where T : Component => Templates.Load<T>(template, parent ?? Instance.Node)!;
}
