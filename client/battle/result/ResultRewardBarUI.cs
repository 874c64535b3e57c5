namespace KITRA.SceneBattle.UI;

/// <summary>One reward on the result screen. It stays invisible until its clip has brought it in.</summary>
public sealed class ResultRewardBarUI : UIBase
{
    public required ClipPlayer anim;
    public required Node parentTrans;
    public required Node cardPartsTrans;

    /// <summary>The extra drops that the cards earned.</summary>
    public required Node cardBoostObj;
    public required Text textCardBoost;

    /// <summary>The mark of a campaign or an event.</summary>
    public required Node eventBoost;

    public Node? ItemParent => parentTrans;
    public Node? CardPartsParent => cardPartsTrans;

    public void Init(bool isBoost, int cardBoostNum)
    {
        eventBoost.Active = isBoost;
        cardBoostObj.Active = cardBoostNum > 0;
        textCardBoost.Value = LocalizeManager.Format("BATTLE_RESULT_CARD_BOOST_NUM", cardBoostNum);
        anim.Sample();
    }

    public void PlayRewardAnim() => anim.Replay();

    public void Skip() => anim.JumpToEnd();
}

/// <summary>The labels of an event's boost: what is raised, and by how much.</summary>
public sealed class EventBoostInfoUI : UIBase
{
    public required Text textInfo;
    public required Text textBoostNum;
}
