namespace KITRA.SceneWeekQuest.QuestSelect.OrderModal;

using KITRA.Common;
using KITRA.Common.Item;
using KITRA.Network.Response;
using WeekQuest = KITRA.Network.Response.WeekQuestMap.Week.Location.WeekQuest;

/// <summary>One order: its postcard, who asks, and what it can bring.</summary>
public sealed class OrderObj : UIBase
{
    public required Text textOrderName,
        textCharaName;
    public required RawPicture imageIconChara,
        imageIconOrder;
    public required ClipPlayer animCard;
    public required ScrollView scrollReward;
    public required OrderReward rewardTemplate;

    readonly List<OrderReward> rewards = [];

    public void Init(WeekQuest order)
    {
        SetOrder(order.order_id);
        SetCharacter(order.character_id);
        SetReward(order);
        animCard.Stop();
        animCard.Play("Swing");
    }

    void SetOrder(int orderId)
    {
        var master = ResponseCache.MetaGetData?.GetOrder(orderId);
        SetText(textOrderName, master?.title);
        if (master != null)
            PictureRequest.Load(master.IconPathL_Normal, imageIconOrder);
    }

    void SetCharacter(int charaId)
    {
        var master = ResponseCache.GetMasterCharacterFromId(charaId);
        SetText(textCharaName, master?.title);
        if (master != null)
            PictureRequest.Load(master.LittleIconPath, imageIconChara);
    }

    void SetReward(WeekQuest order)
    {
        rewards.ForEach(reward => reward.Node.Destroy());
        rewards.Clear();
        foreach (var entry in order.reward)
        {
            var reward = Instantiate(rewardTemplate, scrollReward.Content)!;
            SetActive(reward, true);
            reward.Init(entry.item_id);
            rewards.Add(reward);
        }
        scrollReward.VerticalPosition = 1;
    }
}

/// <summary>An item that an order can bring, with how many the player has.</summary>
public sealed class OrderReward : UIBase
{
    public required ItemSUI itemS;
    public required Text textNum;
    public required Node goBoost;

    protected override void OnEnable() => StartRoutine(ViewBoost());

    IEnumerator ViewBoost() => WeekPeriod.Boost.Follow(isOpen => goBoost.Active = isOpen);

    public void Init(int itemId)
    {
        itemS.Init(itemId, -1);
        var owned = ItemDataManager.Get(itemId)?.TotalCount ?? 0;
        textNum.Value = LocalizeManager.Format("WEEKQUEST_ORDERMODAL_REWARD_HAVE", $"{owned:#,0}");
    }
}

/// <summary>One condition of a locked place, ticked when it is met.</summary>
public sealed class UnlockCondition : UIBase
{
    public required Node mark;
    public required Text text;

    public void Init(bool bClear, string condition)
    {
        mark.Active = bClear;
        text.Value = condition;
    }
}

/// <summary>The tab of an order, named after who asks.</summary>
public sealed class CharaNameTab : UIBase
{
    public required Toggle toggle;
    public required Text textTabName;
    public required RawPicture imageChara;

    public void Init(MasterCharacter.List person, bool isOn, Action onChosen)
    {
        textTabName.Value = person.title;
        PictureRequest.Load(person.LittleIconPath, imageChara);
        SetToggleValue(toggle, isOn);
        SetToggleListener(toggle, on =>
        {
            if (!on)
                return;
            SePlayer.PlaySE(SeId.Select, false);
            onChosen();
        });
    }
}
