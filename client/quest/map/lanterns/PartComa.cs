namespace KITRA.SceneQuest.Coma;

using KITRA.Common;
using KITRA.Common.Loading;
using KITRA.Network.Api;
using KITRA.SceneQuest.UI;
using static KITRA.SceneQuest.SceneQuest;
using MapType = KITRA.Network.Response.MasterQuest.MapType;
using Part = KITRA.Network.Response.MasterQuest.List.Chapter.Mode.Part;
using PartType = KITRA.Network.Response.MasterQuest.PartType;

/// <summary>The lantern of a story or duel: numbered, and dark until enough stars are won or its key is paid.</summary>
public abstract class PartComa : BaseComa
{
    public string PartUnlockModalPrefab = "Quest/Modal_PartUnlock";
    public required Text textStageNum;
    public required Node lockObj;

    /// <summary>Around a lantern where it goes on.</summary>
    public required Node newestRing;

    public override bool IsNext => Node.Active && IsOpenAndNew;

    bool IsOpenAndNew => IsOpenRequirement() && QuestClearDataManager.GetNowModeClearInfo(myID) is not { is_clear: not 0 };

    Action? tapEvent_tutorial;
    PartUnlockModalUI? partUnlockModalUI;

    /// <summary>Runs first on the next tap.</summary>
    public Action? TapEvent_tutorial
    {
        set => tapEvent_tutorial = value;
    }

    /// <summary>The last play has opened it, and the map is still to show its lock break.</summary>
    bool AwaitsUnlock => Option.notOpenPartIDs?.Contains(myID) == true;

    public override void Initialize(PartType comaType, int myID, MapType mapType, Texture? comaImage)
    {
        base.Initialize(comaType, myID, mapType, comaImage);
        textStageNum.Value = Node.Name;
        Refresh();
    }

    public bool IsOpenRequirement() =>
        QuestSystem.GetPartMasterData(myID) is { } part
        && (
            part.IsUnlockItem
                ? QuestClearDataManager.GetPartClearInfo(myID) is { is_item_unlock: not 0 }
                : part.IsHaveNeedStar(MapId.OfPart(myID).Stars)
        );

    public void Refresh()
    {
        SetActiveLockObj(AwaitsUnlock || !IsOpenRequirement());
        PlayUnlockAnim(isNotOpenCheck: true);
    }

    protected virtual void SetActiveLockObj(bool isLocked)
    {
        lockObj.Active = isLocked;
        SetActive(comaImage, !isLocked);
    }

    public void PlayUnlockAnim(bool isNotOpenCheck) =>
        newestRing.Active = !(isNotOpenCheck && AwaitsUnlock) && IsOpenAndNew;

    public override IEnumerator PlayOpenAnim()
    {
        newestRing.Active = false;
        yield return lockObj is { Active: true } ? PlayAnim("Coma_Add_Dark") : base.PlayOpenAnim();
        PlayUnlockAnim(isNotOpenCheck: true);
    }

    /// <summary>The lock shakes and falls, and the lantern is lit.</summary>
    public IEnumerator PlayLockOpenAnim()
    {
        // It may still be dropping from the rope.
        yield return Wait.While(() => anim.IsPlaying);
        QuestSoundSystem.PlaySE(SeId.CardPieceComplete);
        yield return PlayAnim("Coma_Lock_Open");
        SetActiveLockObj(false);
        PlayUnlockAnim(isNotOpenCheck: false);
    }

    protected sealed override void OnButton()
    {
        var tutorial = tapEvent_tutorial;
        tapEvent_tutorial = null;
        tutorial?.Invoke();
        if (IsOpenRequirement())
            Enter();
        else
            CreateNextOpenRequireModal();
    }

    protected abstract void Enter();

    void CreateNextOpenRequireModal()
    {
        if (QuestSystem.GetPartMasterData(myID) is not { } part)
            return;
        if (part.IsUnlockItem)
            CreatePartUnlockModal(part.unlock_item);
        else
            NextOpenRequireModalSetting.CreateNextOpenRequireModal(
                LocalizeManager.Format("QUEST_NEXT_OPEN_REQUIRE_MODAL_PART_TEXT", part.need_star),
                isNeedStar: true,
                MapId.OfPart(myID).Stars,
                part.need_star
            );
    }

    void CreatePartUnlockModal(Part.UnlockItem[] unlockItem)
    {
        partUnlockModalUI = Templates.Load<PartUnlockModalUI>(PartUnlockModalPrefab);
        partUnlockModalUI?.Initialize(unlockItem, () => StartRoutine(CloseModal()), () => StartRoutine(PartUnlock()));
    }

    IEnumerator PartUnlock()
    {
        var call = new QuestOpenPart();
        call.post_data.part_id = myID;
        LoadingManager.SetSimpleLoading(true);
        using (new Hold(Off.Taps))
        {
            // An older answer that came later would lock the lantern again.
            yield return Wait.While(NetworkManager.ExistQueue<QuestGetChapter>);
            yield return call.Send(QueueType.Sync);
        }
        LoadingManager.SetSimpleLoading(false);
        var isUnlocked = call.Status == Status.Success;
        if (isUnlocked)
        {
            if (QuestClearDataManager.GetPartClearInfo(myID) is { } record)
                record.is_item_unlock = 1;
            ToastCommonManager.SetToastCommon(LocalizeManager.Get("QUEST_PART_UNLOCK_TORST"));
            QuestUI.Instance?.SetNowHaveKeyItemNum();
        }
        yield return CloseModal();
        if (isUnlocked)
            yield return PlayLockOpenAnim();
    }

    IEnumerator CloseModal()
    {
        using (new Hold(Off.Taps))
            if (partUnlockModalUI.Exists())
                yield return partUnlockModalUI.Close();
    }
}
