namespace Engine;

public static partial class Templates
{
    static readonly Dictionary<int, string> names = [];

    /// <summary>Gives a scene's number the id of its template.</summary>
    public static void RegisterScene(int id, string name) => names[id] = name;

    /// <summary>Whether a template was written for this scene.</summary>
    public static bool HasScene(int id) => names.TryGetValue(id, out var name) && Index.Get("scene", name) != null;

    sealed class TemplateScenes : ISceneSource
    {
        public string? NameOf(int id) => names.GetValueOrDefault(id);

        public IOperation? Prepare(int id) => NameOf(id) is { } name ? Templates.Prepare("scene", name) : null;

        public IEnumerable<Node> Build(int id) => NameOf(id) is { } name && PlanOf("scene", name) is { } plan ? plan.Make(0) : [];
    }
}
