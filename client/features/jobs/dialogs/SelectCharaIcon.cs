namespace KITRA.SceneJOBS.UI.Modal.CharacterSelect;

using KITRA.App;
using KITRA.Common;
using KITRA.SceneJOBS.UI.ShopMark;

/// <summary>One face to choose from; who is out on a job is veiled and shows how long yet.</summary>
public sealed class SelectCharaIcon : UIBase
{
    public required Button buttonChara;
    public required RawPicture iconChara;
    public required Text textName,
        textWorkingTime,
        textWorkingTimeUnit;
    public required Node particleL,
        iconCharaFilter,
        iconSelect1,
        iconSelect2,
        rootWorkingState,
        rootWorkFinishedState;

    [Runtime]
    public Action<int>? buttonCharaAction;

    int charaID;
    bool isWorking;

    public Color ColorTextName
    {
        set => textName.Color = value;
    }

    protected override void OnCreate() => SetButtonListener(buttonChara, OnPress);

    /// <summary>The first mark is for the character of the tapped slot, the second for one of another slot.</summary>
    public void Set(int chara_id, bool is_bonus, bool is_select1, bool is_select2)
    {
        var job = JobDataManager.GetJobBySetCharaID(chara_id, true, true);
        charaID = chara_id;
        isWorking = job != null;
        CharacterIcon.LoadIcon(chara_id, iconChara);
        particleL.Active = is_bonus;
        iconSelect1.Active = is_select1;
        iconSelect2.Active = is_select2;
        iconCharaFilter.Active = isWorking || is_select2;
        if (CharacterManager.GetById(chara_id)?.MasterCharacter is { } master)
            textName.Value = SaveData.Language == LanguageId.Japanese ? master.short_title : master.title;
        if (job != null)
            StartRoutine(CountJobTimerProc(job.EndTime));
    }

    IEnumerator CountJobTimerProc(DateTime end)
    {
        var timerText = new JobsTimerTextGenerator();
        rootWorkingState.Active = true;
        while (GameTimer.Now < end)
        {
            timerText.GenerateText(end - GameTimer.Now, textWorkingTime, textWorkingTimeUnit);
            yield return null;
        }
        rootWorkingState.Active = false;
        rootWorkFinishedState.Active = true;
    }

    void OnPress()
    {
        if (isWorking)
            ToastCommonManager.SetToastCommon(LocalizeManager.Get("JOBS_MODAL_CHARASELECT_WORKING_CHARA"));
        else
            buttonCharaAction?.Invoke(charaID);
        SePlayer.PlaySE(SeId.DecideSmall, false);
    }
}
