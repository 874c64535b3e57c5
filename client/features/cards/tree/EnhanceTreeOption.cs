namespace KITRA.SceneContacts;

using KITRA.Network.Api;
using KITRA.Network.Response;
using KITRA.SceneHome.App;
using VemraUtil.Scene;
using static KITRA.Data.CardDataManager;
using Splash = KITRA.SplashScreen.SplashScreenManager.TextureType;

/// <summary>How the growth tree is entered, and what to bring back afterwards. An instance makes one tree ready.</summary>
public sealed class EnhanceTreeOption
{
    /// <summary>The card whose tree is meant. It keeps the id, since answers replace a card's row.</summary>
    public sealed class EnhanceTreeCardData
    {
        int cardId;

        /// <summary>Null unless the player owns it.</summary>
        public AnyCard? Card => AnyCard.Owned(cardId);

        public void SetData(CardData? data) => cardId = AnyCard.Of(data)?.CardId ?? 0;

        public void SetDataByCardId(int card_id, bool IsChara) =>
            SetData(IsChara ? GetCharaCardByCardID(card_id) : GetMemoryCardByCardID(card_id));
    }

    public static readonly EnhanceTreeCardData cardData = new();

    /// <summary>The dialogs from which the tree was entered inside the card app.</summary>
    public static readonly List<Node> preModal = [];

    /// <summary>The app opens on the tree next time.</summary>
    public static bool isFirstEnhanceTree;

    /// <summary>Back from that tree leads to the card's details.</summary>
    public static bool isCanBackInfo;

    /// <summary>The node whose dialog was opened last; with <see cref="isGoNode"/> it opens again.</summary>
    public static int saveNode;
    public static bool isGoNode;

    /// <summary>The reward to scroll to; 0 for none.</summary>
    public static int collectionId;

    /// <summary>The last <see cref="Prepare"/> ended with a tree that can be shown.</summary>
    public static bool isOpen;

    public CardTree? cardTree;

    public static bool IsGoLevelLimitExceedModal { get; set; }
    public static Action? StartAction { get; private set; }
    public static Action? ReturnAction { get; private set; }
    public static Action? HomeAction { get; private set; }

    /// <summary>Opens the card app on an owned card's tree, at the node of a reward if one is given.</summary>
    public static void PlayEnhanceTree(int card_id, bool IsChara, int collection_id)
    {
        cardData.SetDataByCardId(card_id, IsChara);
        collectionId = collection_id;
        isGoNode = false;
        IsGoLevelLimitExceedModal = false;
        SceneManager.StartCoroutineByInstance(ContactsApiManager.CardGetTree(card_id, isLoadingView: false));
        SceneManager.StartCoroutineByInstance(new EnhanceTreeOption().Prepare(OpenApp, isLoadingView: true));

        static void OpenApp()
        {
            isFirstEnhanceTree = isOpen;
            if (isOpen)
                AppSceneManager.LoadAppScene(SceneId.SceneContacts, Splash.CARD);
            else
                SetAction(null, null, null);
        }
    }

    /// <summary>Replaces the calling app by the tree that was left for it, with the node's dialog open again.</summary>
    public static void BackEnhanceTree()
    {
        if (cardData.Card == null)
            return;
        isFirstEnhanceTree = true;
        isCanBackInfo = true;
        isGoNode = true;
        AppSceneManager.LoadAppScene(SceneId.SceneContacts, null, AppSceneManager.LoadOption.RemoveAppScene);
    }

    /// <summary>What runs when the app opens on the tree, when it is left backwards, and when it is left for home.</summary>
    public static void SetAction(Action? startAction, Action? returnAction, Action? homeAction)
    {
        StartAction = startAction;
        ReturnAction = returnAction;
        HomeAction = homeAction;
    }

    public static void ShowPreModals(bool areShown)
    {
        preModal.RemoveAll(dialog => !dialog.Exists());
        foreach (var dialog in preModal)
            dialog.Active = areShown;
    }

    public static void Reset()
    {
        cardData.SetData(null);
        preModal.Clear();
        SetAction(null, null, null);
        EnhanceTreeCsvManager.Reset();
        isFirstEnhanceTree = false;
        isCanBackInfo = false;
        isGoNode = false;
        isOpen = false;
        IsGoLevelLimitExceedModal = false;
        saveNode = 0;
        collectionId = 0;
    }

    /// <summary>Fetches the layout and the tree of <see cref="cardData"/>, and sets <see cref="isOpen"/>.</summary>
    public IEnumerator Prepare(Action? action, bool isLoadingView)
    {
        if (cardData.Card is { } card)
            yield return ContactsApiManager.Covered(Fetch(card), isLoadingView);
        if (cardTree is { is_open: not 1 })
            Words.Toast("CONTACTS_QUEST_LIMIT");
        else if (cardTree != null && EnhanceTreeCsvManager.enhanceTreePosData.Count == 0)
            Words.Toast("NETWORK_00003");
        isOpen = cardTree is { is_open: 1 } && EnhanceTreeCsvManager.enhanceTreePosData.Count > 0;
        if (!isOpen)
            collectionId = 0;
        action?.Invoke();
    }

    static CardTree? StoredTreeOf(int cardId) =>
        ResponseCache.CardGetTree?.card_tree is { } tree && tree.card_id == cardId ? tree : null;

    IEnumerator Fetch(AnyCard card)
    {
        yield return EnhanceTreeCsvManager.LoadCsv(card.TreeCode);
        TargetAccessManager.Send(SceneType.AddressTree, card.CardId);
        yield return Wait.While(NetworkManager.ExistQueue<CardGetTree>);
        // The stored answer may be another card's: nobody asked for this one, or the call failed.
        if (StoredTreeOf(card.CardId) == null)
            yield return ContactsApiManager.CardGetTree(card.CardId, isLoadingView: false);
        cardTree = StoredTreeOf(card.CardId);
    }
}
