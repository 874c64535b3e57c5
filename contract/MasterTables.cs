namespace KITRA.Network.Api;

using System.Reflection;
using KITRA.Network.Response;

/// <summary>All tables of the master data, in the order in which they travel and are cached.</summary>
public abstract class MasterTables : ApiResponseBase
{
    public MasterActiveSkill master_active_skill = new();
    public MasterActiveSkillText master_active_skill_text = new();
    public MasterBanner master_banner = new();
    public MasterBattleStage master_battle_stage = new();
    public MasterCardLv master_card_lv = new();
    public MasterCardStory master_card_story = new();
    public MasterCharaCard master_chara_card = new();
    public MasterCharacter master_character = new();
    public MasterChat master_chat = new();
    public MasterCollection master_collection = new();
    public MasterMovieStill master_movie_still = new();
    public MasterCostume master_costume = new();
    public MasterDebitCard master_debit_card = new();
    public MasterFragment master_fragment = new();
    public MasterGacha master_gacha = new();
    public MasterHomeBgm master_home_bgm = new();
    public MasterHomeImage master_home_image = new();
    public MasterItem master_item = new();
    public MasterLl master_ll = new();
    public MasterMemoryCard master_memory_card = new();
    public MasterPassiveSkill master_passive_skill = new();
    public MasterPhone master_phone = new();
    public MasterPlayerLv master_player_lv = new();
    public MasterQuest master_quest = new();
    public MasterReactionItem master_reaction_item = new();
    public MasterScenario master_scenario = new();
    public MasterSnsRoom master_sns_room = new();
    public MasterSuggestion master_suggestion = new();
    public MasterSupportItem master_support_item = new();
    public MasterVoice master_voice = new();
    public MasterShop master_shop = new();
    public MasterTutorials master_tutorials = new();
    public MasterMission master_mission = new();
    public MasterEvent master_event = new();
    public MasterJob master_job = new();
    public MasterSale master_sale = new();
    public MasterEventItem master_event_item = new();
    public MasterIcon master_icon = new();
    public MasterBattleType master_battle_type = new();
    public MasterAge master_age = new();
    public MasterCoin master_coin = new();
    public MasterMovie master_movie = new();
    public MasterStill master_still = new();
    public MasterGachaItem master_gacha_item = new();
    public MasterBoxGacha master_box_gacha = new();
    public MasterFrame master_frame = new();
    public MasterHomeIcon master_home_icon = new();
    public MasterLocation master_location = new();
    public MasterOrder master_order = new();
    public MasterWeekQuest master_week_quest = new();

    static readonly FieldInfo[] fields =
    [
        .. typeof(MasterTables).GetFields().Where(f => f.FieldType.IsAssignableTo(typeof(MasterTable))),
    ];

    /// <summary>The type of each table by its key.</summary>
    public static IEnumerable<(string Key, Type Table)> Types => fields.Select(f => (f.Name, f.FieldType));

    public IEnumerable<(string Key, MasterTable Table)> Tables => fields.Select(f => (f.Name, (MasterTable)f.GetValue(this)!));

    /// <summary>An answer that names no items at all is no set.</summary>
    public bool IsWhole => master_item.list != null;

    /// <summary>Takes the other set's tables, not copies of them.</summary>
    public void TakeTables(MasterTables other)
    {
        foreach (var field in fields)
            field.SetValue(this, field.GetValue(other));
    }

    /// <summary>Drops a section that the server no longer has.</summary>
    public void PageDelete(string key, int sec)
    {
        var table = Tables.FirstOrDefault(x => x.Key == key).Table;
        table?.PageDelete(sec);
        table?.Cache();
    }
}
