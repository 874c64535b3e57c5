namespace KITRA.ScenePost.UI;

using KITRA.App;
using KITRA.Common;
using KITRA.Common.Card;
using KITRA.Common.Item;
using KITRA.Network.Response;
using VemraUtil.Animation;
using PresentData = KITRA.Data.PresentDataManager.PresentData;

/// <summary>The row of one present.</summary>
public sealed class PresentBar : UIBase
{
    /// <summary>The length of the clip in which a claimed row is stamped and leaves; then the rows below close the gap.</summary>
    public const float LeaveSeconds = .44f;

    [Runtime]
    public Action<PresentBar>? OnReceive;
    public required CardSUI prefabCardS;
    public required CardPartsSUI prefabCardPartsS;
    public required ItemSUI prefabItemS;
    public required Node cardUIRoot,
        iconItem,
        lightStamp;
    public required Text textNameItem,
        textTitle,
        textLimitSate;
    public required KITRA.Modal.Button buttonReceive;
    public required AnimationBase anim;
    public Color urgentColor;

    DateTime? limit;
    (string Key, int Count) shownLimit;

    public PresentData Present { get; private set; } = null!;

    /// <summary>What its reward flies from.</summary>
    public Node Tile => cardUIRoot is { Children.Count: > 0 } cards ? cards : iconItem;

    public void Initialize(PresentData present)
    {
        Present = present;
        limit = present.IsInDefinitely ? null : present.LimitTime;
    }

    protected override void OnCreate()
    {
        buttonReceive.Init(LocalizeManager.Get("POST_BUTTON_RECEIVE_ITEM"), () => OnReceive?.Invoke(this), false);
        if (Present?.Data is not { } data)
            return;
        SetText(textNameItem, ShowReward(data));
        textTitle.Value = data.message;
        SetLimitTimeText();
    }

    protected override void OnFrame() => SetLimitTimeText();

    public void MoveTo(float y, float seconds) =>
        Tween.Move(
            Node,
            new(Node.AnchoredPosition.X, y),
            Node.Active ? seconds : 0,
            Curve.Names["out"],
            Node.Active ? LeaveSeconds : 0
        );

    /// <summary>Stamped lightly while the server has not answered yet.</summary>
    public void ShowAsked(bool isAsked)
    {
        lightStamp.Active = isAsked;
        buttonReceive.ButtonInteractable = !isAsked;
    }

    /// <summary>Gets its stamp, slides out and is destroyed.</summary>
    public void Leave() => anim.Play("Leave", Node.Destroy);

    /// <summary>Makes the icon and returns the reward's name.</summary>
    string? ShowReward(Present.List data)
    {
        if (data.card_id != 0)
        {
            RewardCards.Show(Instantiate(prefabCardS, cardUIRoot), data.card_id, data.card_type, data.card_lv);
            return RewardCards.NameOf(data.card_id, data.card_type);
        }
        if (data.reward_collection is [{ collection_id: not 0 and var collectionId }, ..])
        {
            Instantiate(prefabItemS, iconItem)?.Init(collectionId);
            return ResponseCache.GetMasterCollection(collectionId)?.title;
        }
        if (data.reward_item is not [var item, ..] || ResponseCache.GetMasterItem(item.item_id) is not { } master)
            return null;
        if (master.item_type == (int)ItemType.CardFragment)
            Instantiate(prefabCardPartsS, cardUIRoot)?.Init(item.item_id);
        else
            Instantiate(prefabItemS, iconItem)?.Init(item.item_id, 0);
        return master.title + LocalizeManager.Format("ITEM_GET_TEXT", item.count);
    }

    /// <summary>The text key and number for a time left; 59 minutes and more read as one hour.</summary>
    public static (string Key, int Count) DescribeLimit(TimeSpan? left) =>
        left switch
        {
            null => ("POST_RIMIT_INDEFINITELY", 0),
            { Days: >= 1 } span => ("POST_RIMIT_DAYS_RECEIVE_ITEM", span.Days),
            { TotalMinutes: >= 59 } span => ("POST_RIMIT_HOUR_RECEIVE_ITEM", Math.Max(1, span.Hours)),
            { } span => ("POST_RIMIT_MINUTE_RECEIVE_ITEM", span < TimeSpan.Zero ? 0 : span.Minutes + 1),
        };

    void SetLimitTimeText()
    {
        var left = limit - GameTimer.Now;
        var now = DescribeLimit(left);
        if (now == shownLimit)
            return;
        shownLimit = now;
        textLimitSate.Value = left == null ? LocalizeManager.Get(now.Key) : LocalizeManager.FormatPlural(now.Key, now.Count);
        if (left is { Days: < 1 })
            textLimitSate.Color = urgentColor;
    }
}
