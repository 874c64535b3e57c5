namespace KITRA.Adv;

// Stand-in for story: no story can be played yet.
public static partial class Manager
{
    public static void PlayWithScene(int scenarioId, SceneId nextScene, bool revival) { }

    public static bool PlayFromQuest(int scenarioId, SceneId nextScene) => false;
}
