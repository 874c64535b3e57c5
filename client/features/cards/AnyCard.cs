namespace KITRA.SceneContacts;

using KITRA.Common.Card;
using VemraUtil.Scene;
using static KITRA.Data.CardDataManager;

/// <summary>A character card or a memory card behind one set of members. Answers replace rows, so look it up again after a wait.</summary>
public sealed class AnyCard
{
    readonly CharaCardData? chara;
    readonly MemoryCardData? memory;

    AnyCard(CardData data)
    {
        Data = data;
        chara = data as CharaCardData;
        memory = data as MemoryCardData;
        Face = chara != null ? CardFace.Of(chara) : CardFace.Of(memory);
    }

    public CardData Data { get; }

    /// <summary>Name, code, rarity and the like, as they were at the look-up.</summary>
    public CardFace Face { get; }
    public int CardId => Face.CardId;
    public bool IsChara => Face.IsChara;

    /// <summary>The id of the player's copy; requests take <see cref="CardId"/>.</summary>
    public int Id => chara?.charaCard.id ?? memory!.memoryCard.id;
    public bool IsOwned => Id > 0;
    public int Level => Face.Level;
    public int Exp => chara?.charaCard.exp ?? memory!.memoryCard.exp;
    public int NextNeedExp => chara?.charaCard.next_need_exp ?? memory!.memoryCard.next_need_exp;
    public int SkillLevel => chara?.charaCard.skill_level ?? memory!.memoryCard.skill_level;
    public int MaxImageNo => chara?.charaCard.max_image_no ?? memory!.memoryCard.max_image_no;
    public string TreeCode => chara?.master_charaCard?.tree_code ?? memory?.master_memoryCard?.tree_code ?? "";
    public bool IsAtCap => Level >= MaxLevel;
    public bool CanRaiseCap =>
        IsAtCap && Rank == Face.Rarity && (chara?.charaCard.exceed_rest_num ?? memory!.memoryCard.exceed_rest_num) > 0;

    /// <summary>Stands after the card's name; empty for a memory card.</summary>
    public string CharaSuffix => IsChara ? "/" + Face.CharaName : "";

    public ref int MaxLevel => ref chara != null ? ref chara.charaCard.max_level : ref memory!.memoryCard.max_level;
    public ref int Rank => ref chara != null ? ref chara.charaCard.rank : ref memory!.memoryCard.rank;
    public ref int ImageNo => ref chara != null ? ref chara.charaCard.image_no : ref memory!.memoryCard.image_no;
    ref int NewFlag => ref chara != null ? ref chara.charaCard.new_flag : ref memory!.memoryCard.new_flag;

    public SinValues Params
    {
        get => Data.Params;
        set
        {
            chara?.charaCard.SetParams(value);
            memory?.memoryCard.SetParams(value);
        }
    }

    /// <summary>Null for a card that the master data does not know.</summary>
    public static AnyCard? Of(CardData? data) => data != null && new AnyCard(data) is { Face.IsKnown: true } card ? card : null;

    public static AnyCard? Owned(int cardId) => Of((CardData?)GetCharaCardByCardID(cardId) ?? GetMemoryCardByCardID(cardId));

    public static AnyCard? OwnedById(int id, bool isChara) => Of(isChara ? GetCharaCardByID(id) : GetMemoryCardByID(id));

    public static AnyCard? Catalogue(int cardId) => Of(CardFace.Find(cardId).Data);

    /// <summary>Shows it in a large view, with the chosen print if <paramref name="imageNo"/> is -1.</summary>
    public void ShowIn(CardLUI? view, int imageNo = -1, bool isMoving = false, bool isCatalogue = false)
    {
        var type = (IsChara, isCatalogue) switch
        {
            (true, false) => CardLUI.Type.Character,
            (false, false) => CardLUI.Type.Memory,
            (true, true) => CardLUI.Type.CharacterNoUser,
            (false, true) => CardLUI.Type.MemoryNoUser,
        };
        // A picture that moves needs no mark for it.
        view?.Init(type, CardId, imageNo, isMoveStill: isMoving, isMovieStillMark: !isMoving);
    }

    /// <summary>Takes the NEW mark off, here and on the server.</summary>
    public void MarkSeen()
    {
        if (NewFlag != 1)
            return;
        NewFlag = 0;
        SceneManager.StartCoroutineByInstance(ContactsApiManager.CardSelect(CardId));
    }

    /// <summary>Steps to the next print without waiting for the server.</summary>
    public void NextImage()
    {
        ImageNo = ImageNo < MaxImageNo ? ImageNo + 1 : 0;
        SceneManager.StartCoroutineByInstance(ContactsApiManager.CardSetImage(CardId, ImageNo));
    }
}
