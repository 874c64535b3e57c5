namespace KITRA.SceneBoxGacha.Modal.Detail;

using KITRA.Common;
using KITRA.Network.Response;

/// <summary>What each drawer of a cabinet holds, and how much of it was taken.</summary>
public sealed class ModalDetail : KITRA.Gacha.Modal.ModalBase
{
    public required Picture imageTag;
    public required BoxGachaInfo rowTemplate;
    public required BoxSelect boxSelect;
    public required KITRA.Modal.Button buttonNext;
    public required Node goMarkEnd;
    public required Text textTotalExecutionTime,
        textPoint;
    public required RawPicture imageHuntIcon;
    public required ScrollView scrollView;

    readonly List<Node> items = [];
    BoxGacha.List data = null!;

    public void Open(BoxGacha.List cabinet, Sprite? tag, Action onSkip)
    {
        data = cabinet;
        imageTag.Sprite = tag;
        textPoint.Value = $"{data.point:#,0}";
        BoxGachaRoot.ShowHuntIcon(data, imageHuntIcon);
        buttonNext.SetButtonListener(() =>
        {
            if (Finish())
                onSkip();
        });
        boxSelect.OnSelect = OnSelectBox;
        boxSelect.Init(data, 0);
        StartRoutine(EventEndProc());
    }

    void OnSelectBox(int boxId)
    {
        items.ForEach(row => row.Destroy());
        items.Clear();
        foreach (var reward in data.GetBox(boxId)?.reward ?? [])
        {
            if (data.Master?.GetReward(reward.reward_id) is not { } master)
                continue;
            var row = Instantiate(rowTemplate, rowTemplate.Node.Parent)!;
            ListEntrance.Show(row.Node, items.Count);
            row.Init(reward, master);
            items.Add(row.Node);
        }
        scrollView.VerticalPosition = 1;
        data.GetBoxExecutionCount(boxId, out var drawn, out var total);
        textTotalExecutionTime.Value = LocalizeManager.Format("BOXGACHA_DETAIL_INFO_COUNT_NUM", drawn, total);
        goMarkEnd.Active = drawn >= total;
        var skip = new BoxOffer(data).SkipState;
        buttonNext.Node.Active = skip != BoxGachaRoot.SkipButtonState.Disable;
        buttonNext.ButtonInteractable = skip == BoxGachaRoot.SkipButtonState.Active && boxId == data.box_id;
    }

    IEnumerator EventEndProc()
    {
        while (data.IsInPeriod)
            yield return Wait.Seconds(.5f);
        buttonNext.ButtonInteractable = false;
    }
}
