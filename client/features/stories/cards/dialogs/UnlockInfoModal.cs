namespace KITRA.SceneCardStory.Modal;

using KITRA.Common;
using KITRA.Common.Card;
using KITRA.Modal;
using KITRA.Network.Response;
using KITRA.SceneCardStory.Data;

/// <summary>Lists the bond levels and cards that a story waits for.</summary>
public sealed class UnlockInfoModal : ReusableModal
{
    [Runtime]
    public Action<int>? OnHowToGet;

    /// <summary>Says that the first story is free.</summary>
    public required Text textInfo;
    public required UnlockInfoCharaBonds charaBondsPrefab;
    public required UnlockInfoCard cardBarPrefab;

    readonly List<Component> rows = [];

    public IEnumerator Open(CardData cardData, int index)
    {
        RemoveAll();
        textInfo.Node.Active = index == 0;
        AddCharaBonds(cardData.MasterStory(index));
        AddCards(cardData);
        return Run();
    }

    void RemoveAll()
    {
        rows.ForEach(row => row.Node.Destroy());
        rows.Clear();
    }

    void AddCharaBonds(MasterCardStory.List.Story? story)
    {
        foreach (var bond in story?.character ?? [])
            Add(charaBondsPrefab).Init(bond);
    }

    void AddCards(CardData cardData)
    {
        foreach (var need in cardData.Story(0)?.need_card ?? [])
            Add(cardBarPrefab).Init(need, () => OnHowToGet?.Invoke(need.id));
    }

    T Add<T>(T template)
        where T : Component
    {
        var row = Instantiate(template, template.Node.Parent)!;
        ListEntrance.Show(row.Node, rows.Count);
        rows.Add(row);
        return row;
    }

    public void UpdateCards()
    {
        foreach (var row in rows.OfType<UnlockInfoCard>())
            row.UpdateCard();
    }
}

/// <summary>A card that is needed, with the way to find it.</summary>
public sealed class UnlockInfoCard : UIBase
{
    public required Text textCardName;
    public required CardSUI cardS;
    public required Node goUnlockRoot;
    public required KITRA.Modal.Button buttonHowToGet;

    CardStory.List.Story.NeedCard needCard = new();

    public void Init(CardStory.List.Story.NeedCard need, Action onHowToGet)
    {
        needCard = need;
        var master = ResponseCache.MetaGetData;
        var name = master?.GetCharaCard(need.id)?.card_name ?? master?.GetMemoryCard(need.id)?.card_name;
        SetText(textCardName, name);
        if (CardDataManager.GetCharaCardByCardID(need.id) is { } person)
            cardS.Init(person.charaCard);
        else if (CardDataManager.GetMemoryCardByCardID(need.id) is { } memory)
            cardS.Init(memory.memoryCard);
        else if (name != null)
            cardS.InitCatalogue(need.id, 1);
        buttonHowToGet.SetButtonListener(onHowToGet, false);
        UpdateCard();
    }

    public void UpdateCard()
    {
        buttonHowToGet.Node.Active = needCard.is_get == 0;
        goUnlockRoot.Active = needCard.is_get != 0;
    }
}

/// <summary>A bond level that is needed.</summary>
public sealed class UnlockInfoCharaBonds : UIBase
{
    public required RawPicture imageCharaIcon;
    public required Node goLock,
        goUnlock;
    public required Text textBondLv,
        textName;

    public void Init(MasterCardStory.List.Story.Character need)
    {
        var bond = CharacterManager.GetById(need.id);
        var isMet = bond?.Ll >= need.need_ll;
        goLock.Active = !isMet;
        goUnlock.Active = isMet;
        textBondLv.Value = $"{need.need_ll:#,0}";
        if (bond?.MasterCharacter is not { } person)
            return;
        var reached = Math.Min(bond.Ll, need.need_ll);
        textName.Value = LocalizeManager.Format("CARDSTORY_COND_BOND", person.title, reached, need.need_ll);
        PictureRequest.Load(person.SnsIconPath, imageCharaIcon);
    }
}
