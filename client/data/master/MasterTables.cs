namespace KITRA.Network.Api;

using System.Reflection;
using Engine;
using KITRA.Network.Response;
using Hub = KITRA.Util.Ad.Event.Manager;

/// <summary>All tables of the master data, in the order in which they are cached.</summary>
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

    public IEnumerable<(string Key, MasterTable Table)> Tables => fields.Select(f => (f.Name, (MasterTable)f.GetValue(this)!));

    /// <summary>An answer that names no items at all is no set.</summary>
    internal bool IsWhole => master_item.list != null;

    /// <summary>Takes the other set's tables, not copies of them.</summary>
    public void TakeTables(MasterTables other)
    {
        foreach (var field in fields)
            field.SetValue(this, field.GetValue(other));
    }

    /// <summary>Merges every table that the newer answer brought. A failure leaves the tables after it as they were.</summary>
    public void Merge(MasterTables newer)
    {
        foreach (var ((_, table), (_, next)) in Tables.Zip(newer.Tables))
        {
            if (next.meta_hash.hash is { Length: > 0 })
                Merge(table, next);
            table.Cache();
        }
    }

    static void Merge(MasterTable table, MasterTable newer)
    {
        try
        {
            table.Merge(newer);
        }
        catch (InvalidDataException)
        {
            Hub.CrashlyticsLog(Json.Write(table));
            Hub.CrashlyticsLog(Json.Write(newer));
            throw;
        }
    }

    /// <summary>Drops a section that the server no longer has.</summary>
    public void PageDelete(string key, int sec)
    {
        var table = Tables.FirstOrDefault(x => x.Key == key).Table;
        table?.PageDelete(sec);
        table?.Cache();
    }
}
