/*
 * Fills the stage half of the dialog from comaFixedInfo and masterBattle, which SetComaFixedInfo
 * must have set. CreateEnemyTeamData builds the rivals and sums their power. Only then may
 * SetStageInfo run, since it prints that power and takes the skill icons and the boss's picture
 * from enemyTeamData. The same power is later weighed against the player's in SetPredictionType.
 * The boss's picture loads in a coroutine of its own, so the rest of the side is shown without
 * waiting for it.
 */
namespace KITRA.SceneQuest.UI;

using KITRA.Common.Card;
using KITRA.Network.Response;
using KITRA.SceneBattle;
using KITRA.SceneQuest.Coma;

// The left side: what the stage asks for and who stands against the player.
public sealed partial class BattlePrepareModalUI
{
    const int PicturesPerCharacter = 10000;
    const int FirstRivalPicture = 9070001;

    /// <summary>How much of the title's width the boss's picture takes.</summary>
    const float BossPictureWidth = 64;

    public required Picture stagePicture;
    public required RawPicture bossCharaImage;
    public required Text stageName,
        stageBill,
        requireParamValue;
    public required Node stageWords,
        boss_Mark;
    public List<BattleResultStarUI> missionClearList = [];
    public List<RequireTypeIcon> requireTypeIcons = [];
    public List<Picture> rivalSkillIconList = [];

    TeamDataManager.TeamData? enemyTeamData;

    /// <summary>The rivals' power.</summary>
    public int unitTotalPowerValue_Enemy { get; private set; }

    /// <summary>The number of the pictures in which a card dances on the map that is shown.</summary>
    public static int GetCharaBattleImageID(bool isPlayer, CardDataManager.CharaCardData card)
    {
        if (card.master_charaCard is not { } master)
            return 0;
        // A number set in the master data wins over both formulas below.
        if (master.battle_image_no != 0)
            return master.battle_image_no;
        // A rival without its own number is drawn by sin, not by character: a GoodSin of 2 gives 2
        // * 10000 + 9070001 = 9090001.
        if (!isPlayer)
            return card.GoodSin() * PicturesPerCharacter + FirstRivalPicture;
        // Character 12 gives 120001, or 120002 on a secret map.
        return master.chara_id * PicturesPerCharacter + (ComaDataManager.MapTypeInfo == MasterQuest.MapType.SECRET ? 2 : 1);
    }

    void CreateEnemyTeamData()
    {
        // Without rivals enemyTeamData stays null and the power 0. The readers below allow for
        // that, and CheckStageData refuses the start.
        if (masterBattle is not { chara_id_list.list.Length: > 0 })
            return;
        enemyTeamData = new() { isPlayer = false };
        enemyTeamData.Set(masterBattle.chara_id_list, masterBattle.memory_id_list);
        unitTotalPowerValue_Enemy = enemyTeamData.param?.Sum() ?? 0;
    }

    /// <summary>
    /// Stars count only from a record with is_play 1; without one the result is 0.
    /// </summary>
    int WonStars => QuestClearDataManager.GetNowModeClearInfo(comaFixedInfo.stageID) is { is_play: 1 } record ? record.star : 0;

    void SetStageInfo()
    {
        stageName.Value = comaFixedInfo.stageName;
        // Whoever comes back has read the bill.
        stageBill.Value =
            WonStars == BattleComa.QuickClearStars - 1
                ? LocalizeManager.Get("QUEST_BATTLE_PREPARE_MODAL_ONE_MORE_STAR")
                : comaFixedInfo.stageBill;
        // An empty bill hides its node.
        stageBill.Node.Active = stageBill.Value != "";
        requireParamValue.Value = $"{unitTotalPowerValue_Enemy:#,0}";
        SetActiveBossIcon();
        SetBattleMissionClearInfo();
        SetRequireTypeInfo();
        SetRivalSkillIconInfo();
        if (!comaFixedInfo.isBoss)
            return;
        // The width is reduced relative to its present value, so a second call on the same dialog
        // would narrow the title by another 64.
        stageWords.Width -= BossPictureWidth;
        StartRoutine(SetBossCharaImage());
    }

    void SetActiveBossIcon() => boss_Mark.Active = comaFixedInfo.isBoss;

    void SetBattleMissionClearInfo()
    {
        var stars = WonStars;
        // With 2 stars the icons 0 and 1 are lit and the rest are dark.
        for (var i = 0; i < missionClearList.Count; i++)
            missionClearList[i].SetStarOnOffChange(i < stars);
    }

    void SetRequireTypeInfo()
    {
        var sins = comaFixedInfo.requireTypeList;
        // Spare icons are hidden, and sins beyond the number of icons are not shown.
        for (var i = 0; i < requireTypeIcons.Count; i++)
        {
            SetActive(requireTypeIcons[i], i < sins.Length);
            if (i >= sins.Length)
                continue;
            requireTypeIcons[i].SetSin(sins[i]);
            requireTypeIcons[i].VisibleMatchEffect(comaFixedInfo.battleType > 0);
        }
        // The backdrop follows the first sin alone, padded to three digits, so sin 3 asks for
        // Battle_BG_003. Without sins it is hidden; if the texture is missing, the sprite stays as
        // it was.
        stagePicture.Node.Active = sins.Length > 0;
        if (sins.Length > 0 && Assets.Texture($"Battle/Stage/BG/Reduction/Battle_BG_{sins[0]:000}") is { } stage)
            stagePicture.Sprite = new("stage", stage);
    }

    void SetRivalSkillIconInfo()
    {
        for (var i = 0; i < rivalSkillIconList.Count; i++)
        {
            // A missing team, an index past its end and an empty slot all give null here, and the
            // icon is hidden.
            var card = enemyTeamData?.chara?.ElementAtOrDefault(i);
            SetActive(rivalSkillIconList[i], card != null);
            if (card != null)
                SetSprite(rivalSkillIconList[i], SkillIcon(card));
        }
    }

    static Sprite? SkillIcon(CardDataManager.CharaCardData card)
    {
        PassiveSkillController.GetSkillIconNo(
            card.charaCard.card_id,
            PassiveSkillController.TieType.activeSkill,
            out var category,
            out var number,
            card,
            null
        );
        return CardMarks.Skill(category, number);
    }

    IEnumerator SetBossCharaImage()
    {
        // The boss is whoever stands in the first slot; if that is empty, no picture is loaded.
        if (enemyTeamData?.chara?.FirstOrDefault() is not { master_charaCard: { } master } card)
            yield break;
        // A boss whose character CharacterManager knows is numbered like a player's card, any
        // other by sin. Seven digits are needed in the name: 120001 becomes ch0120001.
        var name = $"ch{GetCharaBattleImageID(CharacterManager.GetById(master.chara_id) != null, card):0000000}";
        yield return LoadLittleCharaTexture(name, $"{name}_dance011_1", texture =>
        {
            // The texture is set before the node is shown; after a failed load neither line runs.
            bossCharaImage.Texture = texture;
            bossCharaImage.Node.Active = true;
        });
    }

    /// <summary>The callback runs only if the picture could be loaded.</summary>
    static IEnumerator LoadLittleCharaTexture(string charaName, string assetName, Action<Texture?> callback)
    {
        var load = AssetBundles.Manager.LoadAsset(
            AssetBundle.Utility.GetBattleCharaAssetBundleName(charaName),
            assetName,
            null,
            ""
        );
        yield return load;
        if (load.Error == AssetBundles.AssetBundleError.None)
            callback(load.GetAsset<Texture>());
    }
}
