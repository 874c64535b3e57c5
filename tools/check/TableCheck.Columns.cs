namespace Check;

using KITRA.Data;
using KITRA.Network;

// What is checked of which column. A new table needs its lines here.
partial class TableCheck
{
    // What refers to what; ids of the two kinds of cards never meet. Nothing is named by 0 and below.
    static readonly string[] references =
    [
        "active_skill.passive_skill_id > passive_skill.passive_skill_id",
        "banner.lineup_id > shop.lineup.lineup_id",
        "battle_stage.id > quest.chapter.mode.part.id",
        "battle_stage.chara_id_list.list.card_id > chara_card.card_id",
        "box_gacha.cost.item_id > item.item_id",
        "box_gacha.box.reward.item_id > item.item_id",
        "box_gacha.box.reward.card_id > chara_card.card_id memory_card.card_id",
        "card_story.card_id > chara_card.card_id memory_card.card_id",
        "card_story.story.id > scenario.scenario_id",
        "card_story.story.character.id > character.character_id",
        "card_story/recomend.card_id > card_story.card_id",
        "chara_card.chara_id > character.character_id",
        "chara_card.active_skill_id > active_skill.active_skill_id",
        "chara_card.active_skill_text_id > active_skill_text.active_skill_text_id",
        "chara_card.passive_skill_id > passive_skill.passive_skill_id",
        "chara_card.event_id > event.id",
        "memory_card.chara_id > character.character_id",
        "memory_card.passive_skill_id > passive_skill.passive_skill_id",
        "chat.collection_id > collection.collection_id",
        "chat.scenario_id > scenario.scenario_id",
        "chat.room_id > sns_room.room_id",
        "coin.item_id > item.item_id",
        "debit_card.item_id > item.item_id",
        "gacha_item.item_id > item.item_id",
        "reaction_item.item_id > item.item_id",
        "collection.card_id > chara_card.card_id memory_card.card_id",
        "collection.characters.chara_id > character.character_id",
        "costume.collection_id > collection.collection_id",
        "costume.character_id > character.character_id",
        "event.character_id > character.character_id",
        "event_item.item_id > item.item_id",
        "event_item.event_id > event.id",
        "fragment.item_id > item.item_id",
        "fragment.card_id > chara_card.card_id memory_card.card_id",
        "frame.collection_id > collection.collection_id",
        "gacha.event_id > event.id",
        "gacha.mode.cost.item_id > item.item_id",
        "gacha.lot.item_id > item.item_id",
        "gacha.lot.card_id > chara_card.card_id memory_card.card_id",
        "gacha.count_reward.item_id > item.item_id",
        "gacha.count_reward.card_id > chara_card.card_id memory_card.card_id",
        "home_bgm.collection_id > collection.collection_id",
        "home_image.collection_id > collection.collection_id",
        "icon.collection_id > collection.collection_id",
        "icon.character_id > character.character_id",
        "job.reward_item.item_id > item.item_id",
        "job.need_job.job_id > job.job_id",
        "job.need_scenaro.scenario_id > scenario.scenario_id",
        "job.character.character_id > character.character_id",
        "mission/tab.mission.character_id > character.character_id",
        "mission/tab.mission.card_id > chara_card.card_id memory_card.card_id",
        "mission/tab.mission.collection_id > collection.collection_id",
        "mission/tab.mission.order.reward_item.item_id > item.item_id",
        "movie_still.collection_id > collection.collection_id",
        "phone.character_id > character.character_id",
        "phone.collection_id > collection.collection_id",
        "phone.scenario_id > scenario.scenario_id",
        "quest.event_id > event.id",
        "quest.chapter.mode.part.prev_id_1 > quest.chapter.mode.part.id",
        "quest.chapter.mode.part.prev_id_2 > quest.chapter.mode.part.id",
        "quest.chapter.mode.part.scenario.id > scenario.scenario_id",
        "quest.chapter.mode.part.unlock_item.item_id > item.item_id",
        "sale.lineup_id > shop.lineup.lineup_id",
        "sale.lineup.lineup_id > shop.lineup.lineup_id",
        "shop.lineup.cost_item_id > item.item_id",
        "shop.lineup.reward_item.item_id > item.item_id",
        "shop.lineup.card_id > chara_card.card_id memory_card.card_id",
        "shop.lineup.collection_id > collection.collection_id",
        "sns_room.character.character_id > character.character_id",
        "still.collection_id > collection.collection_id",
        "still.character_id > character.character_id",
        "suggestion.character_id > character.character_id",
        "suggestion.timing_id > suggestion/timing.timing_id",
        "support_item.item_id > item.item_id",
        "support_item.character_id > character.character_id",
        "voice.collection_id > collection.collection_id",
        "voice.character_id > character.character_id",
        "week_quest.location_id > location.location_id",
        "week_quest.reward.item_id > item.item_id",
    ];

    // Numbers that name one thing only: a copied line with its old id is the commonest slip.
    static readonly string[] keys =
    [
        "character.character_id",
        "chara_card.card_id memory_card.card_id",
        "collection.collection_id",
        "event.id",
        "gacha.gacha_id",
        "gacha.mode.mode_id",
        "item.item_id",
        "item.item_code ?scrap_",
        "job.job_id",
        "mission/tab.mission.mission_id",
        "mission/tab.mission.order.order_id",
        "order.order_id",
        "quest.chapter.mode.part.id",
        "scenario.scenario_id",
        "scenario.scenario_code",
        "shop.lineup.lineup_id",
        "sns_room.room_id",
        "suggestion.suggestion_id",
        "tutorials.type",
    ];

    // Codes that name files of the content server.
    static readonly (string Column, string File)[] files =
    [
        ("banner.banner_code", "General_img/ShopBanner/Banner_Shop_{0}_English.png"),
        ("box_gacha.box_gacha_code", "General_img/BoxGacha/Banner/{0}_English.png"),
        ("box_gacha.texture", "General_img/Effect/{0}.png"),
        ("chara_card.card_code ?rival_", "Android/card/{0}"),
        ("memory_card.card_code", "Android/card/{0}"),
        ("event.icon", "General_img/AppIcon/Event/{0}.png"),
        ("event.code ?anniversary ?birthday", "General_img/EventBanner/{0}/Banner_EventTop_{0}_English.png"),
        ("event.texture", "General_img/Effect/{0}.png"),
        ("frame.frame_code", "Android/usericon_frame/{0}"),
        ("gacha.gacha_code", "General_img/GachaBanner/Banner_Gacha_L_{0}_English.png"),
        ("home_image.texture_image", "General_img/Effect/{0}.png"),
        ("icon.icon_code", "Android/usericon/{0}"),
        ("item.item_code", "General_img/IconItem/icon_item_{0}.png"),
        ("job.job_code", "General_img/IconShop/icon_shop_{0:00}.png"),
        ("order.order_code", "General_img/WeekQuest/icon_order_{0}_L.png"),
        ("movie.movie_code", "General_img/Movie/{0}.png"),
        ("movie.file_name.en", "movie/{0}.mp4"),
        ("shop.lineup.image", "General_img/IconItem/{0}.png"),
        ("tutorials.code", "General_img/Tutorial/{0}_01_English.png"),
    ];

    /// <summary>What to draw where such a file is missing.</summary>
    static readonly Dictionary<string, string> drawings = new() { ["item.item_code"] = "content/items/icons/{0}.svg" };

    // The same for the entries of the collection, by their kind.
    static readonly Dictionary<CollectionType, string> entries = new()
    {
        [CollectionType.Voice] = "Android/sound/voice/{0}",
        [CollectionType.Costume] = "General_img/Zevevida/Costume/ch{1:000}/icon_costume_ch{0}.png",
        [CollectionType.Image] = "Android/collection/bg/{0}",
        [CollectionType.Bgm] = "Android/sound/bgm/{0}",
        [CollectionType.MovieStill] = "Android/still/{0}",
        [CollectionType.Still] = "Android/collection/bg/{0}",
    };

    /// <summary>Numbers that the code must know.</summary>
    static readonly (string Column, Type Codes)[] codes =
    [
        ("event.type", typeof(EventType)),
        ("item.item_type", typeof(ItemType)),
        ("mission/tab.mission.order.access.access_type", typeof(MissionTargetType)),
        ("mission/tab.mission.order.order_type", typeof(GameServer.Deed)),
        ("passive_skill.trigger_type", typeof(CardDataManager.PassiveSkillTrigger)),
        ("passive_skill.effect_type", typeof(PassiveSkillType)),
        ("passive_skill.end_type", typeof(CardDataManager.PassiveSkillEndType)),
        ("tutorials.type", typeof(TutorialType)),
    ];

    /// <summary>Tables whose rows have no code: the file of their design, and the column that holds the "id" there.</summary>
    static readonly Dictionary<string, (string File, string Column)> designs = new()
    {
        ["chat"] = ("stories", "scenario_id"),
        ["home_image"] = ("wardrobe", "collection_id"),
        ["job"] = ("town", "job_id"),
        ["phone"] = ("stories", "scenario_id"),
        ["sns_room"] = ("stories", "room_id"),
    };

    /// <summary>Screens with one place for each row: what has none would simply not be there.</summary>
    static readonly (string Table, string Id, string Template, string Field)[] places =
    [
        ("job", "job_id", "client/features/jobs/street/Street.xml", "shopObjs[]"),
    ];

    /// <summary>Screens that name each row.</summary>
    static readonly (string Column, string Template, string Text)[] named =
    [
        ("location.location_code", "client/features/weekquest/map/Map.xml", "locationCode=\"{0}\""),
    ];
}
