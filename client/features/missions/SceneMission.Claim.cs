namespace KITRA.SceneMission;

using System.Collections;
using Engine;
using KITRA.Common;
using KITRA.Data;
using KITRA.Localize;
using KITRA.Modal;
using KITRA.Network;
using KITRA.Network.Api;
using KITRA.Network.Response;
using KITRA.Util.Sound;

// A claim is shown at once from the master data; the server's answer follows.
public sealed partial class SceneMission
{
    const int TimeOver = 2;
    const float ToastSeconds = .5f;

    /// <summary>A claim is showing its rewards; the next one waits.</summary>
    static bool isResultWait;

    /// <summary>The claims whose rewards are being shown or wait for their turn.</summary>
    static readonly HashSet<object> presentations = [];

    public static bool IsPresenting => presentations.Count > 0;

    /// <summary>Claims the orders. Run it on a singleton, so that it outlives the screen that asked.</summary>
    public static IEnumerator GetMissionReward(
        int[] orderId,
        Action? reloadAct,
        Action? reCreateAct = null,
        Node? rewardGetModalPrefab = null,
        bool isViewGetModal = false,
        Action? afterRewardAct = null
    )
    {
        var app = Instance;
        bool IsInFront() => isActive && app.Exists();
        void Run(Action? action)
        {
            if (IsInFront())
                action?.Invoke();
        }

        var first = orderId[0];
        if (GetMissionList(first, out var entry, out _) && entry.IsRewardClosed())
        {
            yield return ShowTimeOver(() => Run(reCreateAct));
            yield break;
        }
        if (MissionApiManager.loadingOrderId.Contains(first) || MissionApiManager.changeOrderId.Contains(first))
            yield break;
        var oldUser = UserManager.GetCurrentUser();
        var isReloaded = false;
        SePlayer.PlaySE(SeId.DecideSmall, false);
        MissionApiManager.GetReward(orderId, answer =>
        {
            SendEvent(orderId, answer.mission_result);
            if (answer.mission_result.is_ok == TimeOver && IsInFront())
                ToastCommonManager.StartCoroutineByInstance(ShowTimeOver(() => Run(reCreateAct ?? reloadAct)));
            // Before that the screen is still to be reloaded, which also shows the answer.
            else if (isReloaded && !MissionApiManager.IsClaiming)
                Run(app!.ShowAnswer);
        });
        var result = UpdateMissionAndCreateReceiveMissionResponse(orderId);
        var rewards = result.mission_result.list!;
        if (rewards.Any(reward => reward.is_last == 1))
            EventIconManager.GetIconData((int)EventIconType.Mission, GetMissionIdFromOrderIds(orderId))?.IsCompleteMission = true;
        if (
            result.user.list is [var user]
            && user.level > oldUser!.level
            && ModalPlayerLvUp.CreatePlayerLvUp(oldUser) is { } levelUp
        )
        {
            levelUp.Init(oldUser, user, null);
            yield return Wait.While(() => levelUp.Exists() && IsInFront());
        }
        Run(reloadAct);
        isReloaded = true;

        var lastRewards = rewards
            .Where(reward =>
                rewardGetModalPrefab != null && (reward.card_result.card_id > 0 || (isViewGetModal && reward.is_last == 1))
            )
            .ToList();
        var texts = rewards.Except(lastRewards).Select(ToastOf).OfType<string>().ToList();
        if (result.mission_result.reward_rp > 0)
            texts.Insert(0, LocalizeManager.Format("MISSION_RECEIVE_EXP", result.mission_result.reward_rp));
        presentations.Add(result);
        try
        {
            yield return Present(texts, lastRewards, rewardGetModalPrefab, IsInFront);
        }
        finally
        {
            presentations.Remove(result);
        }
        Run(afterRewardAct);
    }

    /// <summary>Shows orders that the claim has finished elsewhere, and the next steps of lines.</summary>
    void ShowAnswer()
    {
        MissionData.SetFromCache();
        missionUI!.Reload();
    }

    /// <summary>Says that the time to claim has passed, and fetches the list again.</summary>
    public static IEnumerator ShowTimeOver(Action then)
    {
        SePlayer.PlaySE(SeId.DecideSmall, false);
        var dialog = ModalManager.Open1Button(
            Size.S,
            "",
            LocalizeManager.Get("MISSION_TIMEOVER_MODAL_MESSAGE"),
            LocalizeManager.Get("MISSION_TIMEOVER_MODAL_OK_BUTTON"),
            null
        );
        yield return Wait.While(() => dialog.Exists());
        if (!isActive)
            yield break;
        yield return MissionApiManager.ListGet();
        then();
    }

    static IEnumerator Present(List<string> texts, List<MissionResult.List> lastRewards, Node? dialogPrefab, Func<bool> isInFront)
    {
        while (isResultWait)
            yield return null;
        isResultWait = true;
        try
        {
            foreach (var text in texts.TakeWhile(_ => isInFront()))
            {
                ToastCommonManager.SetToastCommon(text);
                yield return Wait.Seconds(ToastSeconds);
            }
            if (lastRewards.Count == 0)
                yield break;
            if (texts.Count > 0)
                yield return Wait.Seconds(1);
            foreach (var reward in lastRewards.TakeWhile(_ => isInFront()))
                yield return dialogPrefab!.Clone().Get<MissionCardGetModal>()!.OpenView(reward);
            if (isInFront())
                new InfoGetMissionTabList().Send(QueueType.Less);
        }
        finally
        {
            isResultWait = false;
        }
    }

    static string? ToastOf(MissionResult.List reward)
    {
        if (reward.item_id < 1)
            return NameOf(reward) is { } name ? LocalizeManager.Format("MISSION_RECEIVE_ITEM", name) : null;
        if (NameOf(reward) is not { } title)
            return null;
        return MissionText.Received(
            reward.get_count > 1 ? LocalizeManager.ReplacePlural(title, SaveData.Language) : title,
            reward.get_count
        );
    }

    public static string? NameOf(MissionResult.List reward)
    {
        var master = ResponseCache.MetaGetData;
        var card = reward.card_result;
        return reward.item_id > 0 ? ResponseCache.GetMasterItem(reward.item_id)?.title
            : card.card_id < 1 ? master?.GetCollection(reward.collection_id)?.title
            : card.card_type == (int)CardType.Character ? master?.GetCharaCard(card.card_id)?.card_name
            : master?.GetMemoryCard(card.card_id)?.card_name;
    }
}
