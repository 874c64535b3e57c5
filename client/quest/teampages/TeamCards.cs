namespace KITRA.SceneQuest.UI;

using KITRA.Common.Card;
using KITRA.Modal;
using KITRA.SceneContacts;
using KITRA.SceneHome.UI;
using static KITRA.Data.CardDataManager;
using Bundles = AssetBundles.Manager;

/// <summary>Shows character and memory cards alike in the slots and lists of teams.</summary>
static class TeamCards
{
    public static int CardID(this CardData? card) =>
        card switch
        {
            CharaCardData chara => chara.charaCard.card_id,
            MemoryCardData memory => memory.memoryCard.card_id,
            _ => 0,
        };

    /// <summary>The card's strong temper is one that the stage favours.</summary>
    public static bool Matches(this CardData card, int battleType) =>
        battleType > 0
        && TeamDataManager.IsMatchSin(card is CharaCardData chara ? chara.GoodSin() : ((MemoryCardData)card).GoodSin());

    public static void Show(this CardSUI icon, CardData card)
    {
        if (card is CharaCardData chara)
            icon.Init(chara.charaCard);
        else
            icon.Init(((MemoryCardData)card).memoryCard);
    }

    public static void Show(this CardMUI icon, CardData card)
    {
        if (card is CharaCardData chara)
            icon.Init(chara.charaCard);
        else
            icon.Init(((MemoryCardData)card).memoryCard);
    }

    /// <summary>Fetches the pictures of the cards that are likely to dance next, so that the troupe need not wait for them.</summary>
    public static IEnumerator FetchPictures()
    {
        const int Dancers = 8;
        const int Memories = 5;
        var dancers = chara.OrderByDescending(card => card.totalParam).Take(Dancers).Select(card => card.charaCard);
        var memories = memory.OrderByDescending(card => card.totalParam).Take(Memories).Select(card => card.memoryCard);
        (int Id, int Print)[] likely =
        [
            .. dancers.Select(card => (card.card_id, card.image_no)),
            .. memories.Select(card => (card.card_id, card.image_no)),
        ];
        foreach (var (id, print) in likely)
        {
            if (CardFace.Find(id) is not { IsKnown: true } face)
                continue;
            if (Bundles.IsNeedDownload(AssetBundle.Utility.GetCardAssetBundleName(face.Code)))
                yield return Wait.Until(() => Bundles.IsCalm);
            CardLoader.LoadCardSTextureWithCallback(face.Code, print, null);
        }
    }

    /// <summary>Chooses the card's level or its power as the number under it.</summary>
    public static void ShowNumber(this CardSUI icon, bool isPower, bool useTeamDataSin, bool isMatch)
    {
        icon.ViewSetting(
            isSin: true,
            isRare: true,
            isRank: true,
            isSkill: true,
            isLevel: !isPower,
            isParam: isPower,
            isGetTime: false,
            isTree: false,
            useTeamDataSin: isPower && useTeamDataSin,
            bMatchSin: isMatch,
            isMovieStillMark: false
        );
        icon.SetNewMark(false);
    }

    /// <summary>Opens the card's details; onClosing runs as they begin to go, when the card's print may have changed.</summary>
    public static CardInfoModal? OpenDetails(
        CardData card,
        Action? onClosed,
        Action onClosing,
        bool useTeamDataSin,
        Action<TreeGoal, Node>? goTree,
        Node? from
    )
    {
        if (Templates.Load<CardInfoModal>(KITRA.Modal.CardInfoModal.Template) is not { } dialog)
            return null;
        var closeEvent = PhoneFrame.Switch() + onClosed;
        if (card is CharaCardData chara)
            dialog.Init(chara, closeEvent, onClosing, false, useTeamDataSin, goTree, from);
        else
            dialog.Init((MemoryCardData)card, closeEvent, onClosing, false, useTeamDataSin, goTree, from);
        return dialog;
    }
}
