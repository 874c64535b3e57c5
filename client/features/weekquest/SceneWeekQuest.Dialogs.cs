namespace KITRA.SceneWeekQuest;

using KITRA.Modal;
using Location = KITRA.Network.Response.WeekQuestMap.Week.Location;
using WeekQuest = KITRA.Network.Response.WeekQuestMap.Week.Location.WeekQuest;

// The dialogs in which week AP or gems are spent.
public sealed partial class SceneWeekQuest
{
    WeekQuestChallengeModal? challengeModal;
    WeekQuestSkipModal? skipModal;

    /// <summary>The VIP dialog led to the shop, and opens again on the way back.</summary>
    bool isOpenVipModalFirst;

    public override IEnumerator Resume()
    {
        if (isOpenVipModalFirst)
            OpenModalVip();
        isOpenVipModalFirst = false;
        RenewSkipLimit();
        return base.Resume();
    }

    public void OnShortage()
    {
        if (challengeModal.Exists())
            return;
        challengeModal = WeekDialog.Make<WeekQuestChallengeModal>("WeekQuest/Modal_Challenge", dialogRoot);
        challengeModal.OnRecover = () =>
        {
            header.UpdateWeekAp();
            RenewSkipLimit();
        };
        challengeModal.OnRefused = () => StartRoutine(ReturnAfterRefusal(0));
        challengeModal.Open();
    }

    public void OnSkip(Location location, WeekQuest weekQuest)
    {
        if (skipModal.Exists())
            return;
        skipModal = WeekDialog.Make<WeekQuestSkipModal>("WeekQuest/Modal_Skip", dialogRoot);
        skipModal.OnSkipPlay = count => StartSkipPlay(location, weekQuest.week_quest_id, count);
        skipModal.OpenModalVip = () => OpenModalVip(() => Reopen(location, weekQuest));
        skipModal.Open(weekQuest);
    }

    /// <summary>The skip dialog keeps the prices that it opened with, so a new member gets a new one.</summary>
    void Reopen(Location location, WeekQuest weekQuest)
    {
        if (!skipModal.Exists())
            return;
        CloseModals();
        OnSkip(location, weekQuest);
    }

    public void OpenModalVip(Action? onJoined = null)
    {
        if (ModalManager.OpenVip() is not { } dialog)
            return;
        dialog.onJoinedAction = onJoined;
        dialog.onShopAction = () =>
        {
            isOpenVipModalFirst = true;
            CloseModals();
        };
    }

    /// <summary>Week AP or gems have been bought while the skip dialog was open.</summary>
    void RenewSkipLimit()
    {
        if (skipModal.Exists())
            skipModal.Settings();
    }

    void CloseModals()
    {
        challengeModal?.CloseImmediate();
        skipModal?.CloseImmediate();
    }
}
