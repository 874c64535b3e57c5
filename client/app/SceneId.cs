/// <summary>The scenes by build number.</summary>
public enum SceneId
{
    SceneRoot, SceneTitle, ScenePrologue, SceneHome, SceneTouch, SceneQuest, SceneChat, ScenePhone, SceneCardStory, SceneAdv,
    SceneBattle, SceneShop, SceneContacts, SceneGacha, ScenePost, SceneLogin, SceneZevevida, SceneJOBS, SceneOption, SceneMission,
    SceneBirthday, SceneRevaziZivaz, SceneZuderIrir, SceneBoxGacha, SceneDailyQuest,
    Test_AdvDebug, Test_SceneHomeApp, Test_Movie,
    Max = 28, Invalid = 28,
}
