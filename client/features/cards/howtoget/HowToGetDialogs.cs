namespace KITRA.Modal;

using KITRA.Network.Response;
using KITRA.SceneContacts;
using Access = KITRA.Network.Response.TargetAccess.Target.Access;

// A dialog that is to stay open under the app that a route opens needs a parent that its own app hides meanwhile.
public static class HowToGetDialogs
{
    extension(ModalManager)
    {
        public static IEnumerator OpenHowToGetReward(
            int collectionId,
            TargetAccess? targetAccess,
            Node? parent,
            bool bDestroyBySelect = false,
            int sortingOrder = 0,
            int charaId = 0,
            Action? onMoveScene = null
        )
        {
            if (ResponseCache.MetaGetData?.GetCollection(collectionId) is not { } collection)
                yield break;
            if (ModalManager.Open<ModalHowToGetReward>("Modal/Modal_HowToGet_Reward", parent) is not { } dialog)
                yield break;
            if (sortingOrder > 0)
                dialog.SortingOrder = sortingOrder + 1;
            yield return dialog.Open(collection, targetAccess, bDestroyBySelect, charaId, onMoveScene);
        }

        public static IEnumerator OpenHowToGetCard(
            int cardId,
            TargetAccess? targetAccess,
            Node? parent = null,
            int sortingOrder = 0,
            bool bDestroyBySelect = false,
            Action? onMoveScene = null
        )
        {
            if (ModalManager.Open<ModalHowToGetCard>("Modal/Modal_HowToGet_Card", parent) is not { } dialog)
                yield break;
            if (sortingOrder > 0)
                dialog.SortingOrder = sortingOrder + 1;
            var controller = new HowToGetCardController(dialog, targetAccess, bDestroyBySelect)
            {
                OnMoveScene = MoveAction(dialog.Node, bDestroyBySelect, onMoveScene),
            };
            yield return controller.Open(cardId);
        }

        /// <summary>Null for a card that has no scraps.</summary>
        public static ConfirmationFragmentModal? OpenHowToGetCardFragment(
            int cardId,
            Access[]? access,
            Node? parent = null,
            int sortingOrder = 0,
            bool bDestroyBySelect = true,
            Action? onMoveScene = null
        )
        {
            if (CardDataManager.GetCardFragmentByCardIdIncludeNoHave(cardId) is not { } scraps)
                return null;
            return ModalManager.Open<ConfirmationFragmentModal>("Modal/Modal_HowToGet_Card_Parts", parent, dialog =>
            {
                dialog.Init(null, sortingOrder, isAutoDelete: true);
                dialog.Set(scraps, access);
                dialog.OnMoveScene = MoveAction(dialog.Node, bDestroyBySelect, onMoveScene);
            });
        }
    }

    static Action? MoveAction(Node dialog, bool bDestroyBySelect, Action? onMoveScene) =>
        bDestroyBySelect ? dialog.Destroy + onMoveScene : onMoveScene;
}
