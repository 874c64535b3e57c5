namespace KITRA.Adv;

// Stand-in for story: no story can be played yet.
public static partial class Manager
{
    public static bool PlayFromQuest(int scenarioId, SceneId nextScene) => false;
}
