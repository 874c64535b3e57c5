namespace KITRA.Network;

using KITRA.Network.Api;

// The answers that are read after their call is gone.
public static partial class ResponseCache
{
    public static MetaGetData.ResponseData? MetaGetData
    {
        get => Get<MetaGetData.ResponseData>();
        set => Set(value);
    }

    public static UserLogin.ResponseData? UserLogin
    {
        get => Get<UserLogin.ResponseData>();
        set => Set(value);
    }

    public static UserGetConfig.ResponseData? UserGetConfig
    {
        get => Get<UserGetConfig.ResponseData>();
        set => Set(value);
    }

    public static UserGetIconList.ResponseData? UserGetIconList
    {
        get => Get<UserGetIconList.ResponseData>();
        set => Set(value);
    }

    public static InfoGetHomeData.ResponseData? InfoGetHomeData
    {
        get => Get<InfoGetHomeData.ResponseData>();
        set => Set(value);
    }

    public static InfoGetMissionList.ResponseData? InfoGetMissionList
    {
        get => Get<InfoGetMissionList.ResponseData>();
        set => Set(value);
    }

    public static InfoGetMissionTabList.ResponseData? InfoGetMissionTabList
    {
        get => Get<InfoGetMissionTabList.ResponseData>();
        set => Set(value);
    }

    public static InfoGetJobList.ResponseData? InfoGetJobList
    {
        get => Get<InfoGetJobList.ResponseData>();
        set => Set(value);
    }

    public static InfoGetLoginBonusList.ResponseData? InfoGetLoginBonusList
    {
        get => Get<InfoGetLoginBonusList.ResponseData>();
        set => Set(value);
    }

    public static CardGetTree.ResponseData? CardGetTree
    {
        get => Get<CardGetTree.ResponseData>();
        set => Set(value);
    }

    public static CardOpenNode.ResponseData? CardOpenNode
    {
        get => Get<CardOpenNode.ResponseData>();
        set => Set(value);
    }

    public static CardGetExceed.ResponseData? CardGetExceed
    {
        get => Get<CardGetExceed.ResponseData>();
        set => Set(value);
    }

    public static CardComposeFragment.ResponseData? CardComposeFragment
    {
        get => Get<CardComposeFragment.ResponseData>();
        set => Set(value);
    }

    public static QuestGetChapter.ResponseData? QuestGetChapter
    {
        get => Get<QuestGetChapter.ResponseData>();
        set => Set(value);
    }

    public static QuestGetBattleInfo.ResponseData? QuestGetBattleInfo
    {
        get => Get<QuestGetBattleInfo.ResponseData>();
        set => Set(value);
    }

    public static QuestEndBattle.ResponseData? QuestEndBattle
    {
        get => Get<QuestEndBattle.ResponseData>();
        set => Set(value);
    }

    public static QuestQuickBattle.ResponseData? QuestQuickBattle
    {
        get => Get<QuestQuickBattle.ResponseData>();
        set => Set(value);
    }

    public static WeekQuestEnd.ResponseData? WeekQuestEnd
    {
        get => Get<WeekQuestEnd.ResponseData>();
        set => Set(value);
    }

    public static CharacterGetCardStory.ResponseData? CharacterGetCardStory
    {
        get => Get<CharacterGetCardStory.ResponseData>();
        set => Set(value);
    }

    public static ScenarioStart.ResponseData? ScenarioStart
    {
        get => Get<ScenarioStart.ResponseData>();
        set => Set(value);
    }

    public static SuggestionTouch.ResponseData? SuggestionTouch
    {
        get => Get<SuggestionTouch.ResponseData>();
        set => Set(value);
    }

    public static ShopGetList.ResponseData? ShopGetList
    {
        get => Get<ShopGetList.ResponseData>();
        set => Set(value);
    }

    public static GachaGetList.ResponseData? GachaGetList
    {
        get => Get<GachaGetList.ResponseData>();
        set => Set(value);
    }

    public static UserGetFriendList.ResponseData? UserGetFriendList
    {
        get => Get<UserGetFriendList.ResponseData>();
        set => Set(value);
    }

    public static EventGetRevivalList.ResponseData? EventGetRevivalList
    {
        get => Get<EventGetRevivalList.ResponseData>();
        set => Set(value);
    }
}
