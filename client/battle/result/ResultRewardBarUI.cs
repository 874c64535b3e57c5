namespace KITRA.SceneBattle.UI;

using Engine;
using KITRA.Localize;

/// <summary>One reward on the result screen. It stays invisible until its clip has brought it in.</summary>
public sealed class ResultRewardBarUI : UIBase
{
    public ClipPlayer? anim;
    public Node? parentTrans;
    public Node? cardPartsTrans;

    /// <summary>The extra drops that the cards earned.</summary>
    public Node? cardBoostObj;
    public Text? textCardBoost;

    /// <summary>The mark of a campaign or an event.</summary>
    public Node? eventBoost;

    public Node? ItemParent => parentTrans;
    public Node? CardPartsParent => cardPartsTrans;

    public void Init(bool isBoost, int cardBoostNum)
    {
        SetActive(eventBoost, isBoost);
        SetActive(cardBoostObj, cardBoostNum > 0);
        SetText(textCardBoost, LocalizeManager.Format("BATTLE_RESULT_CARD_BOOST_NUM", cardBoostNum));
        anim?.Sample();
    }

    public void PlayRewardAnim() => anim?.Replay();

    public void Skip() => anim?.JumpToEnd();
}

/// <summary>The labels of an event's boost: what is raised, a multiplication sign, and by how much.</summary>
public sealed class EventBoostInfoUI : UIBase
{
    public Text? textInfo;
    public Text? textBoostNum;
    public Text? textKakeru;

    protected override void OnCreate() => SetText(textKakeru, LocalizeManager.Get("BATTLE_RESULT_REWARD_BOOST_KAKERU"));
}
