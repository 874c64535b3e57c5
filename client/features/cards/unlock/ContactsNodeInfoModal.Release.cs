namespace KITRA.SceneContacts;

using global::Common.Modal;
using KITRA.Common.Item;
using KITRA.Network.Api;
using KITRA.SceneHome.UI.NoticeWid;
using ModalManager = KITRA.Modal.ModalManager;
using SceneOption = KITRA.SceneOption.SceneOption;
using TreeNode = KITRA.Network.Response.CardTree.Tree;

// Unlocking a node: the gain shows before the server has answered, and is taken back if it refuses.
public sealed partial class ContactsNodeInfoModal
{
    const float RingDelaySeconds = .2f;

    /// <summary>The last unlock of a value, which goes on after the dialog has closed.</summary>
    Routine settling = Routine.Empty;

    void Release() => Pay(ReleaseProc());

    IEnumerator ReleaseProc()
    {
        // One unlock after the other: this one may depend on one that is yet to be refused.
        yield return ContactsApiManager.Covered(Wait.While(() => settling.IsRunning), settling.IsRunning);
        if (node.State() != UnlockStatus.releaseable || !this.Exists())
        {
            ShowNeeds();
            yield break;
        }
        price.IsPaid = true;
        var api = new CardOpenNode { post_data = { node_id = node.node_id } };
        var answered = api.Send(QueueType.Sync);
        var early = new EarlyUnlock(AnyCard.Owned(cardId)!, node);
        if (node.Kind() == NodeType.enhance)
        {
            reloadAction();
            settling = ModalManager.StartCoroutineByInstance(SettleValue(api, answered, early, node, reloadAction));
            yield return CloseProc();
            yield break;
        }

        // The screen stays dark until the gain has its dialog.
        using var series = new DialogSeries();
        using (new Hold(Off.Notices))
        {
            yield return CloseProc();
            // A refusal that has come already is being explained now; nothing is celebrated behind its dialog.
            yield return Wait.While(() => !api.IsFinished && ModalManager.IsOpen<Modal.ModalCommon>());
            if (!IsRefused() && this.Exists())
            {
                var celebration = ModalManager.StartCoroutineByInstance(Celebrate(IsRefused));
                // A bloom's dialog comes after the answer.
                if (node.Kind() != NodeType.blooming)
                    series.Dispose();
                yield return celebration;
            }
            yield return ContactsApiManager.Covered(answered);
        }
        if (IsRefused())
            early.Undo();
        else if (this.Exists())
            yield return Finish();
        modalUI.RefreshHeaders();

        bool IsRefused() => api.IsFinished && api.Status != Status.Success;
    }

    IEnumerator SettleValue(CardOpenNode api, IOperation answered, EarlyUnlock early, TreeNode unlocked, Action reload)
    {
        yield return answered;
        if (api.Status != Status.Success)
            early.Undo();
        else if (unlocked.sin_bonus is [var bonus, ..])
        {
            Words.Toast("CONTACTS_TREE_NODE_OPEN_UP", Words.Sin(bonus.sin), $"{bonus.bonus_count:#,0}");
            SePlayer.PlaySE(SeId.TreeStrength, false);
        }
        reload();
        modalUI.RefreshHeaders();
    }

    IEnumerator Celebrate(Func<bool> isRefused)
    {
        var card = AnyCard.Owned(cardId)!;
        if (node.Kind() is NodeType.reward or NodeType.item)
        {
            SePlayer.PlaySE(SeId.TreeReward, false);
            yield return modalUI.Present(node, card.IsChara ? card.Face.CharaId : 0, isRefused);
        }
        else if (node.Kind() == NodeType.rankup)
        {
            SePlayer.PlaySE(SeId.CardRankUp, false);
            yield return modalUI.RankUp(card, node.reward.FirstOrDefault(), isRefused);
        }
    }

    IEnumerator Finish()
    {
        if (node.Kind() == NodeType.blooming)
        {
            yield return Bloom();
            yield break;
        }
        reloadAction();
        if (node.Kind() == NodeType.item)
            ToastItems();
        else if (node.Kind() == NodeType.reward)
            yield return Deliver(node.RewardType());
    }

    void ToastItems()
    {
        string[] lines = [.. node.reward.Select(RewardLine).OfType<string>()];
        if (lines.Length > 1)
            Words.Toast("CONTACTS_RECEIVE_ALL_ITEM");
        else if (lines.Length == 1)
            Words.Toast("CONTACTS_RECEIVE_ITEM", lines[0]);
    }

    IEnumerator Deliver(CollectionType type)
    {
        var isMessage = type is CollectionType.Phone or CollectionType.Chat;
        Words.Toast(
            isMessage ? "CONTACTS_TREE_NODE_OPEN_OPEN" : "CONTACTS_TREE_NODE_OPEN_GET",
            CollectionIcons.TitleOf(node.collection_id)
        );
        switch (type)
        {
            case CollectionType.Chat:
                NoticeWidManager.AddNotice(ToastType.Chat, node.collection_id, 1);
                break;
            case CollectionType.Icon:
                SceneOption.IsReleaseIcon = true;
                break;
            case CollectionType.Phone:
                yield return ContactsApiManager.Covered(Wait.Seconds(RingDelaySeconds));
                modalUI.StartRoutine(modalUI.PhoneCall(node, isCall: false));
                break;
        }
    }

    /// <summary>The tree is refreshed only when the animation changes the picture, so that it does not reveal it early.</summary>
    IEnumerator Bloom()
    {
        var card = AnyCard.Owned(cardId)!;
        card.ImageNo = card.MaxImageNo;
        yield return ContactsApiManager.CardSetImage(cardId, card.ImageNo);
        SePlayer.PlaySE(SeId.CardFlowering, false);
        modalUI.Flowering(card, reloadAction);
    }
}
