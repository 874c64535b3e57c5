namespace KITRA.SceneBattle.UI;

using KITRA.Common.Card;
using static KITRA.Data.CardDataManager;
using CardStatusData = Result.ResultSystem.CardStatusData;

/// <summary>The result's panel of character cards, or of memory cards: one bar for each card that took part.</summary>
public sealed class ResultCardUI : UIBase
{
    public required Text titleTxt;
    public required Node parentTrans;
    public required ResultCardBarUI cloneObj;
    public required CardSUI cardSPrefab;

    /// <summary>Shown while the panel has no bar.</summary>
    public required Node emptyObj;

    readonly List<ResultCardBarUI> cardBars = [];

    public IReadOnlyList<ResultCardBarUI> CardBars => cardBars;

    public void Init(
        CharaCardData?[]? prevTeamCharacters,
        CharaCardData?[]? nextTeamCharacters,
        List<CardStatusData> prevStatus,
        int exp
    )
    {
        titleTxt.Value = LocalizeManager.Get("BATTLE_RESULT_CHARA");
        foreach (var card in nextTeamCharacters ?? [])
        {
            if (
                card is not { master_charaCard: not null, charaCard: var row }
                || prevTeamCharacters?.Any(old => old?.charaCard.id == row.id) != true
            )
                continue;
            var after = new CardStatusData(row.card_id, row.level, card.maxLevel, row.exp, row.next_need_exp);
            AddBar(prevStatus, after, exp, (icon, level) => icon.Init(row, level));
        }
    }

    public void Init(
        MemoryCardData?[]? prevTeamMemories,
        MemoryCardData?[]? nextTeamMemories,
        List<CardStatusData> prevStatus,
        int exp
    )
    {
        titleTxt.Value = LocalizeManager.Get("BATTLE_RESULT_MEMORY");
        foreach (var card in nextTeamMemories ?? [])
        {
            if (card is not { memoryCard: var row } || prevTeamMemories?.Any(old => old?.memoryCard.id == row.id) != true)
                continue;
            var after = new CardStatusData(row.card_id, row.level, card.maxLevel, row.exp, row.next_need_exp);
            AddBar(prevStatus, after, exp, (icon, level) => icon.Init(row, level));
        }
    }

    void AddBar(List<CardStatusData> prevStatus, CardStatusData after, int exp, Action<CardSUI, int> fillIcon)
    {
        if (Instantiate(cloneObj, parentTrans) is not { } bar)
            return;
        var before = prevStatus.Find(status => status.CardId == after.CardId);
        SetActive(bar, true);
        if (Instantiate(cardSPrefab, bar.CardParent) is { } icon)
        {
            SetActive(icon, true);
            fillIcon(icon, before.Level);
            icon.SetNewMark(false);
            icon.SetRankMark(false);
        }
        bar.Init(before, after, exp);
        cardBars.Add(bar);
        emptyObj.Active = false;
    }

    public bool IsExpProcFinished() => cardBars.TrueForAll(bar => bar.IsExpEnd);

    public void Skip() => cardBars.ForEach(bar => bar.Skip());
}
