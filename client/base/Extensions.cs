using VemraUtil;

public static class GameObjectExtension
{
    public static T AddMissingComponent<T>(this Node obj)
        where T : Component, new() => obj.Need<T>();

    public static void SetLayer(this Node obj, Layer layer) => obj.SetLayerOfTree((int)layer);

    public static void SetLayer(this Node obj, int layer) => obj.SetLayerOfTree(layer);
}
