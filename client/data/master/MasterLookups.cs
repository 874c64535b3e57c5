/*
 * Finds single master rows by id, code or level, and sets of rows by type. Many lookups pair a
 * RowIndex field, which fixes the key, with a Find call that passes the table's current list, so
 * field and method have to be changed together. Others scan the list directly or leave the search
 * to the table class. An unknown key gives null in the single-row lookups, and the gacha and
 * collection rows count on that when they ask about tickets and cards.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

public partial class MetaGetData
{
    // Each gives the first row that fits, or null.
    public partial class ResponseData
    {
        /// <summary>
        /// A field initializer cannot read the instance's tables, so an index is built from its key
        /// selector alone and receives the rows with each Find.
        /// </summary>
        readonly RowIndex<int, MasterSnsRoom.List> rooms = new(x => x.room_id);
        readonly RowIndex<int, MasterScenario.List> scenarios = new(x => x.scenario_id);
        readonly RowIndex<string, MasterScenario.List> scenariosByCode = new(x => x.scenario_code);
        /// <summary>
        /// Two indexes over one table, since a chat is sought by its collection and by its
        /// scenario. Both keys are int, so the compiler will not notice if they are mixed up.
        /// </summary>
        readonly RowIndex<int, MasterChat.List> chats = new(x => x.collection_id),
            chatsByScenario = new(x => x.scenario_id);
        readonly RowIndex<int, MasterPhone.List> phones = new(x => x.collection_id),
            phonesByScenario = new(x => x.scenario_id);
        readonly RowIndex<int, MasterCollection.List> collections = new(x => x.collection_id);
        readonly RowIndex<int, MasterCostume.List> costumes = new(x => x.collection_id);
        readonly RowIndex<int, MasterHomeImage.List> homeImages = new(x => x.collection_id);
        readonly RowIndex<int, MasterStill.List> stills = new(x => x.collection_id);
        readonly RowIndex<int, MasterGacha.List> gachas = new(x => x.gacha_id);
        /// <summary>
        /// Indexes nested rows: the first function flattens the gachas into their modes, the second
        /// names a mode's key. Find still takes the gacha list. Mode ids are sought across the
        /// gachas together, so an id used in two of them yields just one mode.
        /// </summary>
        readonly RowIndex<int, MasterGacha.List, MasterGacha.List.Mode> gachaModes = new(
            rows => rows.SelectMany(x => x.mode),
            x => x.mode_id
        );
        readonly RowIndex<int, MasterCharaCard.List> charaCards = new(x => x.card_id);
        readonly RowIndex<int, MasterMemoryCard.List> memoryCards = new(x => x.card_id);
        readonly RowIndex<int, MasterCardStory.List> cardStories = new(x => x.card_id);
        /// <summary>
        /// Keyed by level, not by a card: the rows are steps of a level table.
        /// </summary>
        readonly RowIndex<int, MasterCardLv.List> cardLevels = new(x => x.lv);
        readonly RowIndex<int, MasterItem.List> items = new(x => x.item_id);
        readonly RowIndex<int, MasterFragment.List> fragments = new(x => x.item_id);
        readonly RowIndex<int, MasterEvent.List> events = new(x => x.id);
        /// <summary>
        /// The same rows keyed from both ends, from event to item and from item to event.
        /// </summary>
        readonly RowIndex<int, MasterEventItem.List> eventItems = new(x => x.event_id),
            eventsOfItems = new(x => x.item_id);
        readonly RowIndex<int, MasterBattleStage.List> stages = new(x => x.id);
        readonly RowIndex<int, MasterIcon.List> icons = new(x => x.collection_id);
        readonly RowIndex<int, MasterFrame.List> frames = new(x => x.collection_id);
        readonly RowIndex<int, MasterShop.List, MasterShop.List.Lineup> lineups = new(
            rows => rows.SelectMany(x => x.lineup),
            x => x.lineup_id
        );
        /// <summary>
        /// The outer rows are mission tabs, so Find is given master_mission.tab where the other
        /// indexes get a list.
        /// </summary>
        readonly RowIndex<int, MasterMission.Tab, MasterMission.Tab.Mission> missions = new(
            rows => rows.SelectMany(x => x.mission),
            x => x.mission_id
        );

        public MasterCharacter.List? GetCharacterFromNo(int charaNo) => master_character.GetFromNo(charaNo);

        public MasterCharacter.List? GetCharacterFromId(int charaId) => master_character.GetFromId(charaId);

        public MasterScenario.List? GetScenario(int scenarioId) => scenarios.Find(master_scenario.list, scenarioId);

        public MasterScenario.List? GetScenarioByScenarioCode(string scenarioCode) =>
            scenariosByCode.Find(master_scenario.list, scenarioCode);

        public MasterChat.List? GetChat(int collectionId) => chats.Find(master_chat.list, collectionId);

        public MasterChat.List? GetChatByScenarioId(int scenarioId) => chatsByScenario.Find(master_chat.list, scenarioId);

        public MasterSnsRoom.List? GetSnsRoom(int roomId) => rooms.Find(master_sns_room.list, roomId);

        /// <summary>
        /// Follows three tables: the code gives the scenario, the scenario's id its chat, and the
        /// chat's room_id the room. A miss at any step gives null.
        /// </summary>
        public MasterSnsRoom.List? GetSnsRoomByScenarioCode(string scenarioCode) =>
            GetScenarioByScenarioCode(scenarioCode) is { } scenario && GetChatByScenarioId(scenario.scenario_id) is { } chat
                ? GetSnsRoom(chat.room_id)
                : null;

        public MasterPhone.List? GetPhoneByCollectionId(int collectionId) => phones.Find(master_phone.list, collectionId);

        public MasterPhone.List? GetPhoneByScenarioId(int scenarioId) => phonesByScenario.Find(master_phone.list, scenarioId);

        public MasterTutorials.List? GetTutorialsByTutorialType(int tutorialType) =>
            master_tutorials.list?.FirstOrDefault(x => x.type == tutorialType);

        public MasterCollection.List? GetCollection(int collectionId) => collections.Find(master_collection.list, collectionId);

        /// <summary>
        /// Null means the table has no list; an empty array means that no row has this type.
        /// </summary>
        public MasterCollection.List[]? GetCollections(int collectionType) =>
            All(master_collection.list, x => x.collection_type == collectionType);

        public MasterCostume.List? GetMasterCostume(int collection_id) => costumes.Find(master_costume.list, collection_id);

        public MasterHomeImage.List? GetMasterHomeImage(int collection_id) =>
            homeImages.Find(master_home_image.list, collection_id);

        public MasterStill.List? GetMasterStill(int collection_id) => stills.Find(master_still.list, collection_id);

        public MasterIcon.List? GetMasterIcon(int collectionId) => icons.Find(master_icon.list, collectionId);

        public MasterFrame.List? GetFrame(int collectionId) => frames.Find(master_frame.list, collectionId);

        public MasterCharaCard.List? GetCharaCard(int cardId) => charaCards.Find(master_chara_card.list, cardId);

        public MasterMemoryCard.List? GetMemoryCard(int cardId) => memoryCards.Find(master_memory_card.list, cardId);

        public MasterCardStory.List? GetCardStory(int cardId) => cardStories.Find(master_card_story.list, cardId);

        /// <summary>
        /// The level must match exactly: one beyond the table gives null, not the highest row.
        /// </summary>
        public MasterCardLv.List? GetMasterCardLvFromLv(int level) => cardLevels.Find(master_card_lv.list, level);

        public MasterItem.List? GetItem(int itemId) => items.Find(master_item.list, itemId);

        public MasterItem.List[]? GetItems(int itemType) => All(master_item.list, x => x.item_type == itemType);

        public MasterReactionItem.List? GetReactionItem(int id) =>
            master_reaction_item.list?.FirstOrDefault(x => x.item_id == id);

        public MasterReactionItem.List[]? GetReactionItems(int type) => All(master_reaction_item.list, x => x.type == type);

        /// <summary>
        /// Gives one row even if the event has several items.
        /// </summary>
        public MasterEventItem.List? GetMasterEventItem(int eventId) => eventItems.Find(master_event_item.list, eventId);

        /// <summary>
        /// Returns the row that links item and event, not the event itself; its event_id leads on
        /// to GetMasterEvent.
        /// </summary>
        public MasterEventItem.List? GetEventOfItem(int itemId) => eventsOfItems.Find(master_event_item.list, itemId);

        public MasterFragment.List? GetFragment(int itemId) => fragments.Find(master_fragment.list, itemId);

        public MasterGacha.List? GetGacha(int gachaId) => gachas.Find(master_gacha.list, gachaId);

        /// <summary>
        /// The mode comes without its gacha, so a caller that needs both has to know the gacha
        /// already.
        /// </summary>
        public MasterGacha.List.Mode? GetGachaMode(int modeId) => gachaModes.Find(master_gacha.list, modeId);

        /// <summary>
        /// Scans the list on each call. The GachaModeFilterType of a mode uses it to tell whether
        /// its first price is a ticket.
        /// </summary>
        public MasterGachaItem.List? GetGachaItem(int itemId) => master_gacha_item.list?.FirstOrDefault(x => x.item_id == itemId);

        public MasterBoxGacha.List? GetBoxGacha(int boxGachaId) => master_box_gacha.GetBoxGacha(boxGachaId);

        public MasterShop.List? GetShopMaster(int shopId) => master_shop.Get(shopId);

        public MasterShop.List[]? GetShopMasterByShopType(int shopType) => master_shop.GetByShopType(shopType);

        public MasterShop.List.Lineup? GetLineupMaster(int lineupId) => lineups.Find(master_shop.list, lineupId);

        /// <summary>
        /// Joins the matching lineups of the item shops into one new array, shop after shop. The
        /// result is never null: with no shops, or with a shop that returns null, nothing is added.
        /// </summary>
        public MasterShop.List.Lineup[] GetTradeLineupsByItemType(int itemType, bool isSet) =>
            [
                .. (GetShopMasterByShopType((int)ShopType.Item) ?? []).SelectMany(x =>
                    x.GetTradeLineupByItemType(itemType, false) ?? []
                ),
            ];

        public MasterBanner.List? GetBanner(int bannerId) => master_banner.list?.FirstOrDefault(x => x.bannar_id == bannerId);

        public MasterSale.List? GetMasterSale(int sale_id) => master_sale.list?.FirstOrDefault(x => x.sale_id == sale_id);

        public MasterQuest.List? GetQuest(int questId) => master_quest.Get(questId);

        public MasterBattleStage.List? GetBattleStage(int partID) => stages.Find(master_battle_stage.list, partID);

        public MasterEvent.List? GetMasterEvent(int event_id) => events.Find(master_event.list, event_id);

        public MasterMission.Tab.Mission? GetMission(int missionId) => missions.Find(master_mission.tab, missionId);

        /// <summary>
        /// Matches the tab's own id, whereas GetMission above looks inside the tabs.
        /// </summary>
        public MasterMission.Tab? GetMissionTab(int missionTabId) =>
            master_mission.tab?.FirstOrDefault(x => x.id == missionTabId);

        public MasterPlayerLv.List? GetMasterPlayerLvFromLv(int level) =>
            master_player_lv.list?.FirstOrDefault(x => x.lv == level);

        /// <summary>
        /// Adds up need_exp over the rows up to and including the level. With 0, 100 and 150 for
        /// levels 1 to 3, level 3 gives 250 and level 2 gives 100. A negative need_exp counts as 0
        /// so that it cannot lower the total, a level beyond the table gives the full sum, and a
        /// missing list gives 0. Sum is checked and throws if the total exceeds an int.
        /// </summary>
        public int GetNeedExpPlayerLvFromLv(int level) =>
            (master_player_lv.list ?? []).Where(x => x.lv <= level).Sum(x => Math.Max(0, x.need_exp));

        public MasterJob.List? GetMasterJob(int id) => master_job.list?.FirstOrDefault(x => x.job_id == id);

        /// <summary>
        /// Passes on the table's list as it is, without the new array that All makes, so a change
        /// to its elements reaches the table.
        /// </summary>
        public MasterJob.List[]? GetMasterJobs() => master_job.list;

        public MasterJob.Columns? GetJobColumn(int no) => master_job.columns?.FirstOrDefault(x => x.no == no);

        public MasterMovie.List? GetMovie(int movieId) => master_movie.GetById(movieId);

        /// <summary>
        /// Compares the code exactly, case included.
        /// </summary>
        public MasterLocation.List? GetLocation(string locationCode) =>
            master_location.list?.FirstOrDefault(x => x.location_code == locationCode);

        public MasterOrder.List? GetOrder(int orderId) => master_order.list?.FirstOrDefault(x => x.order_id == orderId);

        /// <summary>
        /// Keeps the table's order and builds a new array on each call, so callers may reorder the
        /// result without touching the table, though the rows in it are shared. A null list stays
        /// null.
        /// </summary>
        static T[]? All<T>(T[]? list, Func<T, bool> fits) => list?.Where(fits).ToArray();
    }
}
