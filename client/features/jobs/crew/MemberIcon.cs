namespace KITRA.SceneJOBS.UI.MemberList;

using KITRA.SceneJOBS.UI.ShopMark;

/// <summary>One work column: locked, empty, or with a worker who may have finished.</summary>
public sealed class MemberIcon : UIBase
{
    public required Button buttonChara;
    public required CharacterIcon iconCharacter;
    public required Node iconNone,
        iconLock,
        iconFinish;

    [Runtime]
    public Action? buttonActionChara;

    int columnNo;

    /// <summary>Show the column as open even if it is locked, as the markers at the screen's edges do.</summary>
    bool skipCheckOpen;

    public JobDataManager.JobColumnData? ColumnData => JobDataManager.GetColumn(columnNo);
    public int JobID { get; private set; }
    public int CharaID { get; private set; }
    public bool IsOpen { get; private set; }
    public bool IsVip => ColumnData?.IsVip == true;

    public bool IsFinished
    {
        set
        {
            var isFinished = value && IsOpen && CharaID != 0;
            iconCharacter.Initialize(CharaID, !isFinished);
            iconFinish.Active = isFinished;
        }
    }

    public bool ButtonInteractable
    {
        set => SetButtonInteractable(buttonChara, value);
    }

    protected override void OnCreate() => SetButtonListener(buttonChara, () =>
        {
            SePlayer.PlaySE(SeId.DecideSmall, false);
            buttonActionChara?.Invoke();
        });

    public void Initialize(int no, bool skip_check_open)
    {
        columnNo = no;
        Node.Name = $"Member{no}";
        skipCheckOpen = skip_check_open;
        UpdateInfo();
    }

    public void UpdateInfo()
    {
        if (ColumnData is not { } column)
            return;
        var job = JobDataManager.GetJobBySetCharaID(column.SetCharaID, true, true);
        JobID = job?.JobID ?? 0;
        CharaID = job == null ? 0 : column.SetCharaID;
        IsOpen = skipCheckOpen || column.IsOpen;
        iconCharacter.Node.Active = IsOpen;
        iconLock.Active = !IsOpen;
        iconNone.Active = IsOpen && CharaID == 0;
        IsFinished = job?.IsEnd == true;
    }

    public void ScrollToShop()
    {
        if (CharaID != 0 && MapViewManager.Instance is { } map)
            map.MoveScrollByShop(map.GetShopByJobID(JobID), true);
    }
}
