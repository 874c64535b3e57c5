namespace KITRA.SceneQuest.UI.Event.BoxGacha;

using KITRA.SceneBoxGacha.Modal.Detail;
using Cabinet = KITRA.Network.Response.BoxGacha.List;

/// <summary>The chooser of a cabinet's drawers, and how much of the chosen one was drawn.</summary>
public sealed class BoxGachaBottom : UIBase
{
    public required BoxSelect boxSelect;
    public required Text textTotalExecutionNum;

    /// <summary>Also hears of the drawer that is chosen at first.</summary>
    public Action<int>? OnSelectBox { get; set; }

    public void Init(Cabinet data, int boxId)
    {
        boxSelect.OnSelect = chosen =>
        {
            SetExecution(data, chosen);
            OnSelectBox?.Invoke(chosen);
        };
        boxSelect.Init(data, boxId);
    }

    void SetExecution(Cabinet data, int boxId)
    {
        data.GetBoxExecutionCount(boxId, out var drawn, out var total);
        textTotalExecutionNum.Value = LocalizeManager.Format("REWARD_CONFIRM_MODAL_BOXGACHA_EXECUTION_NUM", drawn, total);
    }
}
