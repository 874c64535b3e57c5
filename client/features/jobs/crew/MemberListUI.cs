namespace KITRA.SceneJOBS.UI.MemberList;

using KITRA.Common;
using KITRA.Modal;
using KITRA.Network.Response;

/// <summary>The crew row: an icon for each work column, with who is in it.</summary>
public sealed class MemberListUI : UIBase
{
    public required Node rootVip,
        layoutMember,
        layoutVipMember;
    public required MemberIcon iconTemplate;

    readonly List<MemberIcon> membarIcons = [];

    public static MemberListUI? Instance => JobsUI.Current?.memberList;

    public bool EnableIconButton
    {
        set => membarIcons.ForEach(icon => icon.ButtonInteractable = value);
    }

    public void Initialize()
    {
        ClearMemberIcons();
        CreateMemberIcons();
        rootVip.Active = membarIcons.Exists(icon => icon.IsVip);
    }

    public void UpdateInfo() => membarIcons.ForEach(icon => icon.UpdateInfo());

    public void SetFinishJobCharacter(int chara_id) => membarIcons.Find(icon => icon.CharaID == chara_id)?.IsFinished = true;

    void ClearMemberIcons()
    {
        membarIcons.ForEach(icon => icon.Node.Destroy());
        membarIcons.Clear();
    }

    void CreateMemberIcons()
    {
        foreach (var column in JobDataManager.JobColmunDatas)
        {
            if (column.MasterColmun == null || column.IsVip && !ModalManager.ShowsVip)
                continue;
            var icon = Instantiate(iconTemplate, column.IsVip ? layoutVipMember : layoutMember)!;
            SetActive(icon, true);
            icon.Initialize(column.ColumnNo, false);
            icon.buttonActionChara = () => OnPressMemberIcon(icon);
            membarIcons.Add(icon);
        }
    }

    static void OnPressMemberIcon(MemberIcon icon)
    {
        if (icon.IsOpen)
            icon.ScrollToShop();
        else if (icon.IsVip)
            SceneJOBS.Instance?.OpenVipModal();
        else if (icon.ColumnData?.MasterColmun is { } row)
            ToastCommonManager.SetToastCommon(NeedOf(row));
    }

    /// <summary>Names only what is still missing.</summary>
    static string NeedOf(MasterJob.Columns row)
    {
        var done = JobDataManager.JobDatas.Sum(job => job.JobCount);
        if (done >= row.need_count)
            return LocalizeManager.Format("JOBS_AVALIABLE_JOBCHARACTER_UNLOCK_TERMS", row.need_lv);
        return UserManager.GetCurrentUser()?.level >= row.need_lv
            ? LocalizeManager.Format("JOBS_AVALIABLE_JOBCHARACTER_UNLOCK_TERMS_JOBS", done, row.need_count)
            : LocalizeManager.Format("JOBS_AVALIABLE_JOBCHARACTER_UNLOCK_TERMS_COUNT", row.need_lv, row.need_count);
    }
}
