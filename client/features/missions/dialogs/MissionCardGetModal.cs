namespace KITRA.SceneMission;

using KITRA.Common.Card;
using KITRA.Common.Item;
using KITRA.Modal;
using KITRA.Network.Response;

/// <summary>Presents one final reward until the player taps.</summary>
public sealed class MissionCardGetModal : ClosableModal
{
    public required ClipPlayer anim;
    public required CardLUI cardL;
    public required MissionRewardItemUI item;
    public required Text nameText;

    /// <summary>Ends when the dialog is gone.</summary>
    public static IEnumerator Open(MissionResult.List result) =>
        Templates.Load<MissionCardGetModal>("Mission/Modal_CardGet")!.OpenView(result);

    public IEnumerator OpenView(MissionResult.List result)
    {
        var card = result.card_result;
        var isCard = result.item_id < 1 && card.card_id > 0;
        SePlayer.PlaySE(SeId.MissionCard, false);
        cardL.Node.Active = isCard;
        item.Node.Active = !isCard;
        nameText.Value = card.item is [var spare, ..]
            ? LocalizeManager.Format("CONTACTS_ITEM_CHANGE_INFO", CountText.Title(spare.id, spare.count), $"{spare.count:#,0}")
            : LocalizeManager.Format("MISSION_RECEIVE_ITEM", SceneMission.NameOf(result) ?? "");
        if (isCard)
            cardL.Init(
                card.card_type == (int)CardType.Character ? CardLUI.Type.CharacterNoUser : CardLUI.Type.MemoryNoUser,
                card.card_id,
                isMoveStill: false
            );
        else if (result.item_id > 0)
            item.Set(new() { item_id = result.item_id, count = result.get_count });
        else
            item.SetCollection(result.collection_id);
        anim.Play(isCard ? "Mission_CardGet" : "Mission_ItemGet");
        yield return Wait.While(() => this.Exists());
    }
}
