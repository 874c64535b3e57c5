namespace KITRA.SceneBattle.UI;

using KITRA.Common.Card;
using static KITRA.Data.CardDataManager;
using TieType = PassiveSkillController.TieType;

/// <summary>One card in the list of skills, with an entry for each skill it has.</summary>
public sealed class BattleSkillInfoCardRootUI : UIBase
{
    public required CardSUI cardS;

    /// <summary>Stands for a rival's card without a picture.</summary>
    public required RawPicture enemyImage;
    public required Picture enemyFrame;
    public required BattleSkillInfoUI skillInfo;
    public required Node root;

    public void Init(bool isPlayer, CharaCardData card)
    {
        var master = card.master_charaCard!;
        var level = card.charaCard.skill_level;
        SetActive(this, true);
        if (isPlayer)
            cardS.Init(card.charaCard);
        ShowCard(isPlayer, master.skill_card_code, card.GoodSin(), false);
        if (card.active is { } active)
        {
            var info = LocalizeManager.Format("CONTACTS_SKILL_VALUE", active.skill_value / 100f);
            Add(
                master.card_id,
                TieType.activeSkill,
                master.active_skill_name,
                level,
                info + card.passive_inActive?.passiveSkill?.long_info,
                card
            );
        }
        if (card.passive?.passiveSkill is { } passive)
            Add(master.card_id, TieType.chara, master.passive_skill_name, level, passive.long_info, card);
    }

    public void Init(bool isPlayer, MemoryCardData card)
    {
        var master = card.master_memoryCard!;
        SetActive(this, true);
        if (isPlayer)
            cardS.Init(card.memoryCard);
        ShowCard(isPlayer, master.skill_card_code, card.GoodSin(), true);
        Add(
            master.card_id,
            TieType.memory,
            master.passive_skill_name,
            card.memoryCard.skill_level,
            card.passive?.passiveSkill?.long_info ?? "",
            card
        );
    }

    void ShowCard(bool isPlayer, string rivalCode, int temper, bool isMemory)
    {
        var hasPicture = isPlayer || rivalCode != "";
        cardS.Node.Active = hasPicture;
        enemyImage.Node.Active = !hasPicture;
        enemyFrame.Node.Active = !isPlayer;
        if (!hasPicture)
        {
            enemyImage.Texture = BattleCards.RivalPicture(temper, isMemory);
            return;
        }
        if (!isPlayer)
            cardS.SetImage(rivalCode, 0);
        cardS.ViewSetting(false, false, false, false, false, false, false, false, false, false, isMemory);
    }

    void Add(int cardId, TieType kind, string name, int level, string info, CardData card)
    {
        PassiveSkillController.GetSkillIconNo(
            cardId,
            kind,
            out var category,
            out var number,
            card as CharaCardData,
            card as MemoryCardData
        );
        Instantiate(skillInfo, root)!.Init(kind, BattleCards.SkillIcon(category, number), name, level, info);
    }
}

/// <summary>One skill: its icon, kind, name, level and what it does.</summary>
public sealed class BattleSkillInfoUI : UIBase
{
    public required Picture skillIcon;
    public required Text skillTitleText;
    public required Text skillNameText;
    public required Text skillInfoText;

    public void Init(TieType kind, Sprite? icon, string name, int level, string info)
    {
        var (key, colour) = kind switch
        {
            TieType.activeSkill => ("CONTACTS_ACTIVE_SKILL", "#FF6DA2"),
            TieType.memory => ("CONTACTS_PASSIVE_SKILL", "#79DBAE"),
            _ => ("CONTACTS_CHARA_SKILL", "#FFA46E"),
        };
        skillIcon.Sprite = icon;
        skillTitleText.Value = $"<color={colour}>{LocalizeManager.Get(key)}</color>";
        skillNameText.Value = $"{name}<color=#F2B65A><size=18>  Lv </size>{level}</color>";
        skillInfoText.Value = info.TrimEnd();
        SetActive(this, true);
    }
}
