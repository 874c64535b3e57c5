namespace KITRA.SceneMission;

using KITRA.Modal;
using KITRA.Network.Response;

/// <summary>Presents one final reward that is no card until the player taps.</summary>
public sealed class MissionPrizeModal : ClosableModal
{
    public required MissionRewardItemUI item;
    public required Text nameText;

    /// <summary>Ends when the dialog is gone.</summary>
    public static IEnumerator Open(MissionResult.List result) =>
        Templates.Load<MissionPrizeModal>("Mission/Modal_Prize")!.OpenView(result);

    IEnumerator OpenView(MissionResult.List result)
    {
        SePlayer.PlaySE(SeId.MissionCard, false);
        nameText.Value = LocalizeManager.Format("MISSION_RECEIVE_ITEM", SceneMission.NameOf(result) ?? "");
        if (result.item_id > 0)
            item.Set(new() { item_id = result.item_id, count = result.get_count });
        else
            item.SetCollection(result.collection_id);
        yield return Wait.While(() => this.Exists());
    }
}
