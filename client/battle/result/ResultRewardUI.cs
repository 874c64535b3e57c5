namespace KITRA.SceneBattle.UI;

using System.Numerics;
using KITRA.Common.Card;
using KITRA.Common.Item;
using Reward = KITRA.Network.Response.BattleResult.List.Reward;

/// <summary>What the battle dropped, with the marks of what raised it. An event's items come last.</summary>
public sealed class ResultRewardUI : UIBase
{
    readonly record struct RewardData(ItemDataManager.ItemData itemData, int count, int cardBoostNum)
    {
        public ItemType Type => (ItemType)itemData.ItemType;
    }

    const float TokensWidth = 108,
        RowWidth = 702,
        RowPadding = 12;

    public required Text titleText;
    public required Node parentTrans;
    public required ResultRewardBarUI cloneObj;
    public required ItemSUI iconPrefab;
    public required CardPartsSUI cardPartsPrefab;

    /// <summary>Says that nothing was dropped, and after a lost duel why it was lost.</summary>
    public required Text emptyObj;

    readonly List<ResultRewardBarUI> rewardBars = [];

    public IReadOnlyList<ResultRewardBarUI> RewardBars => rewardBars;

    /// <param name="rewards">As the server listed them.</param>
    /// <param name="huntBoostRate">The event's rate in percent; 100 is none.</param>
    /// <param name="isDropBoost">A campaign raises item drops.</param>
    /// <param name="isVozedBoost">A campaign raises the free currency.</param>
    public void Init(IEnumerable<Reward?>? rewards, float huntBoostRate, bool isDropBoost, bool isVozedBoost)
    {
        titleText.Value = LocalizeManager.Get("BATTLE_RESULT_REWARD");
        var known = new List<RewardData>();
        foreach (var reward in rewards ?? [])
            if (reward != null && ItemDataManager.Get(reward.id) is { MasterData: not null } item)
                known.Add(new(item, reward.count, reward.special_drop_count));

        SetupRewards(known.OrderBy(reward => reward.Type == ItemType.Hunt), huntBoostRate, isDropBoost, isVozedBoost);
        var isLost = !BattleSystem.IsWin();
        emptyObj.Node.Active = isLost || rewardBars.Count == 0;
        if (isLost && rewardBars.Count == 0)
            emptyObj.Value = $"{WhyLost()}\n{emptyObj.Value}";
        else if (isLost)
        {
            emptyObj.Value = WhyLost();
            // Right of the tokens, which are all that a lost duel brings.
            emptyObj.Node.OffsetMin += new Vector2(TokensWidth, 0);
        }
    }

    /// <summary>Names the higher of the two marks that had to be reached: the first star or the rivals' score.</summary>
    static string WhyLost()
    {
        var ours = ScoreController.player;
        var theirs = ScoreController.enemy;
        if (theirs.totalScore >= ours.firstThreshold)
            return LocalizeManager.Format("BATTLE_RESULT_LOST_BEHIND", theirs.totalScore - ours.totalScore);
        var hasLed = ours.totalScore > theirs.totalScore;
        return LocalizeManager.Format(
            hasLed ? "BATTLE_RESULT_LOST_LEADING" : "BATTLE_RESULT_LOST_SHORT",
            ours.firstThreshold - ours.totalScore
        );
    }

    void SetupRewards(IEnumerable<RewardData> data, float huntBoostRate, bool isDropBoost, bool isVozedBoost)
    {
        foreach (var reward in data)
        {
            var isBoost = reward.Type switch
            {
                ItemType.Hunt => isDropBoost || huntBoostRate > 100,
                ItemType.Virtual => isVozedBoost,
                _ => isDropBoost,
            };
            AddBar(reward, isBoost);
        }
        // A long row is made smaller, so that no reward lies out of view.
        parentTrans.Scale = new(Math.Min(1, RowWidth / (RowPadding + rewardBars.Count * TokensWidth)));
    }

    void AddBar(RewardData reward, bool isBoost)
    {
        if (Instantiate(cloneObj, parentTrans) is not { } bar)
            return;
        SetActive(bar, true);
        var isRaised = isBoost || reward.cardBoostNum > 0;
        if (reward.Type == ItemType.CardFragment)
        {
            var icon = Instantiate(cardPartsPrefab, bar.CardPartsParent);
            SetActive(icon, true);
            icon?.Init(reward.itemData.ItemId, getCount: reward.count, isBoost: isRaised);
            icon?.SetDetailViewEnabled(true);
        }
        else
        {
            var icon = Instantiate(iconPrefab, bar.ItemParent);
            SetActive(icon, true);
            icon?.Init(reward.itemData, reward.count, isBoost: isRaised);
        }
        bar.Init(isBoost, reward.cardBoostNum);
        rewardBars.Add(bar);
    }

    public void Skip() => rewardBars.ForEach(bar => bar.Skip());
}
