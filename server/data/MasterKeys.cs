namespace GameServer;

/// <summary>The 50 master tables in the order in which they travel.</summary>
static class MasterKeys
{
    public static readonly string[] All =
    [
        "master_active_skill",
        "master_active_skill_text",
        "master_banner",
        "master_battle_stage",
        "master_card_lv",
        "master_card_story",
        "master_chara_card",
        "master_character",
        "master_chat",
        "master_collection",
        "master_movie_still",
        "master_costume",
        "master_debit_card",
        "master_fragment",
        "master_gacha",
        "master_home_bgm",
        "master_home_image",
        "master_item",
        "master_ll",
        "master_memory_card",
        "master_passive_skill",
        "master_phone",
        "master_player_lv",
        "master_quest",
        "master_reaction_item",
        "master_scenario",
        "master_sns_room",
        "master_suggestion",
        "master_support_item",
        "master_voice",
        "master_shop",
        "master_tutorials",
        "master_mission",
        "master_event",
        "master_job",
        "master_sale",
        "master_event_item",
        "master_icon",
        "master_battle_type",
        "master_age",
        "master_coin",
        "master_movie",
        "master_still",
        "master_gacha_item",
        "master_box_gacha",
        "master_frame",
        "master_home_icon",
        "master_location",
        "master_order",
        "master_week_quest",
    ];

    /// <summary>Tables cut into sections by the rows' "sec", so that a client fetches only what changed.</summary>
    public static readonly HashSet<string> Paged =
    [
        "master_battle_stage",
        "master_card_story",
        "master_chara_card",
        "master_chat",
        "master_collection",
        "master_gacha",
        "master_memory_card",
        "master_quest",
        "master_scenario",
        "master_mission",
        "master_box_gacha",
    ];

    public static string RowsOf(string key) => key == "master_mission" ? "tab" : "list";
}
