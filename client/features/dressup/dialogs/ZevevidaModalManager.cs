namespace KITRA.SceneZevevida.Modal;

using KITRA.Modal;
using KITRA.Network.Response;
using KITRA.SceneContacts;
using VemraUtil.Scene;

/// <summary>Opens the dress-up app's dialogs: the student file, and where a locked item is to be had.</summary>
public sealed class ZevevidaModalManager : UIBase
{
    public required ProfileModal profileModal;
    public required BigScaleIllustrationModal bigScaleIllustrationModal;
    public required HowToGetItemModal howToGetItemModal;
    public required Node root;

    public static ZevevidaModalManager? Instance { get; private set; }

    protected override void OnCreate() => Instance ??= this;

    protected override void OnDestroy()
    {
        if (Instance == this)
            Instance = null;
        base.OnDestroy();
    }

    public void OpenProfileModal()
    {
        if (
            profileModal is { IsActive: false }
            && ResponseCache.GetMasterCharacterFromId(ZevevidaSystem.CharacterType) is { } row
        )
            StartRoutine(profileModal.Set(row));
    }

    public void OpenBigScaleIllustration(Texture? picture)
    {
        if (bigScaleIllustrationModal is { IsActive: false } && picture != null)
            StartRoutine(bigScaleIllustrationModal.Set(picture));
    }

    public IEnumerator OpenHowToGetReward(MasterCollection.List collection, int chara_id)
    {
        ZevevidaSystem.SelectRewardInfo = collection;
        yield return TargetAccessManager.WaitRequest(SceneType.Zevevida, null);
        if (!root.Exists())
            yield break;
        if (TargetAccessManager.Get(SceneType.Zevevida) is { } routes)
            SceneManager.StartCoroutineByInstance(
                ModalManager.OpenHowToGetReward(collection.collection_id, routes, root, charaId: chara_id)
            );
        // Without an answer that dialog would claim that the item is to be had nowhere; a card's tree is known all the same.
        else if (collection.IsHaveCard() && howToGetItemModal is { IsActive: false })
            StartRoutine(howToGetItemModal.Set(collection, chara_id));
    }

    /// <summary>The player is back from a route: closes the dialogs about what they now own, and renews the others.</summary>
    public static IEnumerator RefreshHowToGet()
    {
        var reward = LastOpen<ModalHowToGetReward>();
        var card = LastOpen<ModalHowToGetCard>();
        var scraps = LastOpen<ConfirmationFragmentModal>();
        var ownsReward = reward != null && DressupCollectionManager.IsHaveCollection(reward.CollectionId);
        var ownsCard = card?.Controller is { } controller && OwnsCard(controller.CardId);
        if (ownsReward || ownsCard)
        {
            scraps?.Node.Destroy();
            card?.Node.Destroy();
        }
        if (ownsReward)
            reward!.Node.Destroy();
        if (ownsReward || card == null && scraps == null)
            yield break;

        yield return TargetAccessManager.WaitRequest(SceneType.Zevevida, null);
        var routes = TargetAccessManager.Get(SceneType.Zevevida);
        if (ownsCard)
            reward?.UpdateView(routes);
        else
        {
            card?.Controller?.UpdateView(routes);
            scraps?.UpdateView(routes);
        }
    }

    static bool OwnsCard(int cardId) =>
        CardDataManager.GetCharaCardByCardID(cardId) != null || CardDataManager.GetMemoryCardByCardID(cardId) != null;

    static T? LastOpen<T>()
        where T : Component =>
        ModalManager.ObjectList.Where(node => node.Exists()).Select(node => node.Get<T>()).OfType<T>().LastOrDefault();
}
