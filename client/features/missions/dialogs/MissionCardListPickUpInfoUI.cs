/*
 * Fills the view of one card that a mission gives. The two Init overloads, for character and
 * memory cards, first require the card's master row, then run the same sequence: pictures and
 * values, character name, rarity, skills, reward and source mission. They share the private
 * helpers and differ in which skills exist and whether the awakened half is shown. ShowFaces is
 * static and uses only its arguments, so other views can draw the same pair of pictures.
 */
namespace KITRA.SceneMission;

using KITRA.Common.Card;
using KITRA.SceneBattle;
using KITRA.SceneContacts;
using static KITRA.Data.CardDataManager;
using TieType = KITRA.SceneBattle.PassiveSkillController.TieType;

/// <summary>A card in the list: its pictures, values, skills, and what gives it.</summary>
public sealed class MissionCardListPickUpInfoUI : UIBase
{
    const int URPlus = 6;

    public required Text nonAwakenText,
        missionText,
        missionEventText,
        charaNameText,
        cardNameText,
        rarityText;
    public List<Text> paramTexts = [];
    public required CardInfoSkillUI activeSkill,
        passiveSkill;
    public required Node awakenObj,
        missionObj;
    public required CardLSUI nonAwakenCard_LS,
        awakenCard_LS;
    public required CardRewardUI cardReward;

    /// <summary>Shows a card that the player need not own; a character card also awakened.</summary>
    public static void ShowFaces(int cardId, bool isChara, CardLUI plain, CardLUI awakened)
    {
        plain.Init(isChara ? CardLUI.Type.CharacterNoUser : CardLUI.Type.MemoryNoUser, cardId, isMoveStill: false);
        // The awakened picture is the image number after the one in the looked-up row, so image_no
        // 1 gives 2. For a memory card the awakened view is left untouched, and the caller has to
        // hide it.
        if (isChara)
            awakened.Init(
                CardLUI.Type.CharacterNoUser,
                cardId,
                GetCharaCardByCardID_NoUser(cardId, 1).charaCard.image_no + 1,
                isMoveStill: false
            );
    }

    public void Init(CharaCardData card, string? missionName, string missionNameHead)
    {
        // Without a master row nothing is written, so the view keeps what it showed before.
        if (card.master_charaCard is not { } master)
            return;
        Show(master.card_id, true, master.card_name, master.Params());
        SetCharaName(master.chara_id, false);
        SetRarity(master.rarity, master.IsURPlus);
        // Active is set for both outcomes, so a second Init with a card that lacks the skill hides
        // the box again.
        activeSkill.Node.Active = card.active != null;
        if (card.active is { } active)
        {
            PassiveSkillController.GetSkillIconNo(master.card_id, TieType.activeSkill, out var category, out var number, card);
            // The extra text comes from the card's inactive passive skill and is empty when there
            // is none.
            activeSkill.Init(
                active,
                category,
                number,
                card.passive_inActive?.passiveSkill?.long_info ?? "",
                master.active_skill_name
            );
        }
        // A passive entry may lack its passiveSkill; the box is then hidden and not filled.
        passiveSkill.Node.Active = card.passive?.passiveSkill != null;
        if (card.passive is { passiveSkill: not null } passive)
        {
            PassiveSkillController.GetSkillIconNo(master.card_id, TieType.chara, out var category, out var number, card);
            passiveSkill.Init(passive, false, category, number, master.passive_skill_name);
        }
        cardReward.Init(master);
        SetSource(missionName, missionNameHead);
    }

    public void Init(MemoryCardData card, string? missionName, string missionNameHead)
    {
        if (card.master_memoryCard is not { } master)
            return;
        Show(master.card_id, false, master.card_name, master.Params());
        // The name is hidden for memory cards, so -1 merely stands in for a character id.
        SetCharaName(-1, true);
        SetRarity(master.rarity, false);
        activeSkill.Node.Active = false;
        passiveSkill.Node.Active = card.passive?.passiveSkill != null;
        if (card.passive is { passiveSkill: not null } passive)
        {
            PassiveSkillController.GetSkillIconNo(master.card_id, TieType.memory, out var category, out var number, memory: card);
            passiveSkill.Init(passive, true, category, number, master.passive_skill_name);
        }
        cardReward.Init(master);
        SetSource(missionName, missionNameHead);
    }

    void Show(int cardId, bool isChara, string name, SinValues values)
    {
        ShowFaces(cardId, isChara, nonAwakenCard_LS, awakenCard_LS);
        awakenObj.Active = isChara;
        nonAwakenText.Node.Active = isChara;
        cardNameText.Value = name;
        // The values are read from index 1 up: the first label shows values[1], the second
        // values[2]. The order of paramTexts therefore decides which value lands where. The format
        // groups thousands and still prints a 0.
        foreach (var (index, label) in paramTexts.Index())
            SetText(label, $"{values[index + 1]:#,0}");
    }

    void SetCharaName(int charaId, bool isMemoryCard)
    {
        charaNameText.Node.Active = !isMemoryCard;
        // An unknown id, or master data that is not loaded, gives the INFO_NONE text.
        charaNameText.Value = ResponseCache.MetaGetData?.GetCharacterFromId(charaId)?.title ?? LocalizeManager.Get("INFO_NONE");
    }

    /// <summary>
    /// The flag overrides the card's own rarity. The number is padded to two digits to form the
    /// key: rarity 5 reads MISSION_RARITY_05, a flagged card MISSION_RARITY_06.
    /// </summary>
    void SetRarity(int rarity, bool bURPlus) =>
        rarityText.Value = LocalizeManager.Get($"MISSION_RARITY_{(bURPlus ? URPlus : rarity):D2}");

    /// <summary>
    /// A null or empty mission name hides the whole source block; the texts are still written
    /// beneath it.
    /// </summary>
    void SetSource(string? missionName, string head)
    {
        missionObj.Active = !string.IsNullOrEmpty(missionName);
        missionText.Value = head;
        SetText(missionEventText, missionName);
    }
}
