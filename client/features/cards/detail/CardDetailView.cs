namespace KITRA.SceneContacts;

using KITRA.Common.Card;
using KITRA.SceneBattle;
using static KITRA.Data.CardDataManager;
using TieType = KITRA.SceneBattle.PassiveSkillController.TieType;

/// <summary>The card and the panel of its details, which the app and the card dialog share; template "Contacts/Detail".</summary>
public sealed class CardDetailView : UIBase
{
    public required CardLUI cardL;
    public required Text charaName,
        cardName,
        levelText,
        levelMaxText,
        expText,
        TreeProgressText;
    public required Slider expGauge;
    public required SinList sins;
    public required CardInfoSkillUI activeSkill,
        passiveSkill;
    public required CardInfoLimitScrollRect limitScrollRect;
    public required Button bigButton,
        imageChangeButton,
        fullScreenButton,
        cardBtn;
    public required Node fullScreenDisable;
    public required Picture cardTypeImage;
    int shownCardId;

    public void Show(AnyCard card, bool isCatalogue, bool useTeamDataSin)
    {
        card.ShowIn(cardL, isMoving: true, isCatalogue: isCatalogue);
        // A card that has just been won is shown as a prize, and has its first star.
        cardL.RankChange(card.Rank);
        cardName.Value = card.Face.Name;
        charaName.Value = card.CharaSuffix;
        cardTypeImage.Sprite = Assets.Sprite(card.IsChara ? "Contacts/tab-people" : "Contacts/tab-memories");
        levelText.Value = $"{card.Level}";
        levelMaxText.Value = card.MaxLevel > 0 ? $"/{card.MaxLevel}" : "";
        ShowExperience(card);
        TreeProgressText.Value = LocalizeManager.Format("CONTACTS_ENHANCE_PROGRESS_NUM", card.Face.Progress);
        sins.Show(useTeamDataSin ? Weighted(card.Data) : card.Params, isGrowth: card.CardId == shownCardId);
        ShowSkills(card);
        shownCardId = card.CardId;
    }

    void ShowExperience(AnyCard card)
    {
        if (card is { IsAtCap: true, MaxLevel: > 0 })
        {
            expText.Value = LocalizeManager.Get("BATTLE_RESULT_CARD_LV_MAX");
            SetSliderValue(expGauge, 1);
            return;
        }
        // A card that is not the player's has no experience.
        var span = card.Exp + card.NextNeedExp;
        expText.Value = span > 0 ? $"{card.Exp:#,0}/{span:#,0}" : "";
        SetSliderValue(expGauge, span > 0 ? (float)card.Exp / span : 0);
    }

    static SinValues Weighted(CardData card)
    {
        int Of(SinsType sin) => card.Params.Appeal((int)sin, card.Types);
        return new(
            Of(SinsType.pride),
            Of(SinsType.greed),
            Of(SinsType.envy),
            Of(SinsType.wrath),
            Of(SinsType.lust),
            Of(SinsType.glutony),
            Of(SinsType.sloth)
        );
    }

    void ShowSkills(AnyCard card)
    {
        var chara = card.Data as CharaCardData;
        var memory = card.Data as MemoryCardData;
        var passive = chara?.passive ?? memory?.passive;
        activeSkill.Node.Active = chara?.active != null;
        passiveSkill.Node.Active = passive?.passiveSkill != null;
        if (chara?.active is { } active)
        {
            var (category, number) = Icon(TieType.activeSkill);
            var text = chara.passive_inActive?.passiveSkill?.long_info ?? "";
            activeSkill.Init(active, category, number, text, chara.master_charaCard!.active_skill_name);
        }
        if (passive != null)
        {
            var (category, number) = Icon(card.IsChara ? TieType.chara : TieType.memory);
            var name = chara?.master_charaCard!.passive_skill_name ?? memory!.master_memoryCard!.passive_skill_name;
            passiveSkill.Init(passive, !card.IsChara, category, number, name);
        }
        limitScrollRect.Content!.AnchoredPosition = default;

        (int, int) Icon(TieType tie)
        {
            PassiveSkillController.GetSkillIconNo(card.CardId, tie, out var category, out var number, chara, memory);
            return (category, number);
        }
    }
}
