namespace KITRA.SceneBattle;

/// <summary>Creates the components that exist once per battle below the scene's root, so that they end with it.</summary>
static class BattleRoot
{
    public const string Name = "SceneBattle";

    public static T Create<T>()
        where T : Component, new() => Node.Create(typeof(T).FullName!, Scenes.Find(Name)).Add<T>();
}
