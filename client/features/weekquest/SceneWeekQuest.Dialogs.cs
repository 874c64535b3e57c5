namespace KITRA.SceneWeekQuest;

using System.Collections;
using Engine;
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
        challengeModal = WeekDialog.Make<WeekQuestChallengeModal>("WeekQuest/Modal_Challenge", dialogRoot!);
        challengeModal.OnRecover = () =>
        {
            header!.UpdateWeekAp();
            RenewSkipLimit();
        };
        challengeModal.OnRefused = () => StartRoutine(ReturnAfterRefusal(0));
        challengeModal.Open();
    }

    public void OnSkip(Location location, WeekQuest weekQuest)
    {
        if (skipModal.Exists())
            return;
        skipModal = WeekDialog.Make<WeekQuestSkipModal>("WeekQuest/Modal_Skip", dialogRoot!);
        skipModal.OnSkipPlay = count => StartSkipPlay(location, weekQuest.week_quest_id, count);
        skipModal.OpenModalVip = OpenModalVip;
        skipModal.Open(weekQuest);
    }

    public void OpenModalVip()
    {
        if (ModalManager.OpenVip() is not { } dialog)
            return;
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
