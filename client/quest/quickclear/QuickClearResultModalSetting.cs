namespace KITRA.SceneQuest.UI;

using global::Common.Modal;
using KITRA.Modal;
using KITRA.Network.Api;
using KITRA.Network.Response;
using KITRA.Sale;

/// <summary>Shows what a quick clear brought, one after the other: its takings, a new level, surprise sales.</summary>
static class QuickClearResultModalSetting
{
    const float WishToastDelay = .2f;

    /// <summary>resultCloseEvent runs as the takings close, before the level-up.</summary>
    public static IEnumerator CreateQuickClearResultModal(
        QuestDialog opener,
        QuestQuickBattle.ResponseData answer,
        EventDataManager.EventData? eventData,
        User.List? prevUserData,
        Action resultCloseEvent
    )
    {
        using var series = new DialogSeries();
        if (opener.OpenBeside<QuickClearResultModalUI>("Quest/QuickClearResult") is { } dialog)
        {
            dialog.Initialize(answer.battle_result.list ?? [], eventData);
            QuestUI.Instance?.PlayerLevelUpdateView();
            yield return dialog.In();
            yield return Wait.Seconds(WishToastDelay);
            QuestSystem.CreateAchievedWishItemToast();
            // What follows comes while the takings go, or the dialog below them would light up in between.
            yield return Wait.While(() => dialog.Exists() && !dialog.IsClosing);
        }
        resultCloseEvent();

        var user = UserManager.GetCurrentUser();
        if (prevUserData?.level < user?.level && ModalPlayerLvUp.CreatePlayerLvUp(prevUserData) is { } levelUp)
        {
            levelUp.Init(prevUserData, user, null);
            yield return Wait.While(() => levelUp.Exists());
            QuestUI.Instance?.UpdateAPInfoByLevelUp();
        }
        if (answer.guerilla_sale.list is { Length: > 0 } sales)
            yield return GuerillaSaleController.Execute(sales);
    }
}
