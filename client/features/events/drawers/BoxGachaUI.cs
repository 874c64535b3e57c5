/*
 * Fills the event page's box gacha tab from the server's response: a tab for each cabinet, the
 * chooser of its drawers and the scrolling list of prizes. CreateContents picks the starting
 * cabinet and hands it to OnChangeGacha, as a later tap on a tab does. From there the chooser
 * leads: each drawer it reports goes to AddItems, which refills the one pooled list. That list is
 * made on first use and released in OnDestroy.
 */
namespace KITRA.SceneQuest.UI.Event.BoxGacha;

using KITRA.Common;
using KITRA.Common.Tab;
using KITRA.SceneBoxGacha.Modal.Detail;
using Cabinet = KITRA.Network.Response.BoxGacha.List;

/// <summary>What each drawer of an event holds, and how much of it was drawn.</summary>
public sealed class BoxGachaUI : UIBase
{
    const float RowSpacing = 8;

    public required ScrollView scrollRect;
    public required BoxGachaInfo rowTemplate;
    public required TabViewController toggleBoxGachas;
    public required BoxGachaBottom boxGachaBottom;

    PooledList<BoxGachaInfo>? list;

    /// <summary>Shows the cabinet that the player used last. True if there are several, whose tabs take the title's place.</summary>
    public bool CreateContents(Network.Response.BoxGacha? data)
    {
        var cabinets = data?.list ?? [];
        toggleBoxGachas.Node.Active = cabinets.Length > 1;
        if (cabinets.Length == 0)
            return false;
        for (var i = 0; i < toggleBoxGachas.TabCount; i++)
        {
            SetActive(toggleBoxGachas.toggles[i], i < cabinets.Length);
            toggleBoxGachas.SetTabText(i, LocalizeManager.Get($"BOXGACHA_TYPE_{i}"));
        }
        var current = Math.Max(0, Array.FindIndex(cabinets, cabinet => cabinet.box_gacha_id == data!.box_gacha_id));
        // Detached so that SetSelect cannot run a handler left by an earlier call, which would
        // still hold the old cabinets. The starting cabinet is then shown by the direct call
        // below.
        toggleBoxGachas.OnSelect = null;
        toggleBoxGachas.SetSelect(current, true);
        toggleBoxGachas.OnSelect = index => OnChangeGacha(cabinets[index]);
        OnChangeGacha(cabinets[current]);
        return cabinets.Length > 1;
    }

    protected override void OnDestroy()
    {
        list?.Dispose();
        base.OnDestroy();
    }

    void OnChangeGacha(Cabinet cabinet)
    {
        // Set before Init, which already reports the first drawer; that report is what fills the
        // list.
        boxGachaBottom.OnSelectBox = boxId => AddItems(cabinet, boxId);
        boxGachaBottom.Init(cabinet, cabinet.box_id);
    }

    void AddItems(Cabinet cabinet, int boxId)
    {
        // Rewards without a master row are dropped here, so the row count and the indexes below
        // belong to the filtered list.
        var prizes = (cabinet.GetBox(boxId)?.reward ?? [])
            .Select(reward => (Reward: reward, Master: cabinet.Master?.GetReward(reward.reward_id)))
            .Where(prize => prize.Master != null)
            .ToList();
        list ??= new(scrollRect, rowTemplate, RowSpacing);
        list.Show(prizes.Count, (row, i) => row.Init(prizes[i].Reward, prizes[i].Master!));
    }
}
