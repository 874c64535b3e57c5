namespace UI;

using VemraUtil.Scene;

/// <summary>Sparks where the finger touches, following it while it is held.</summary>
public sealed class TapEffectManager : BehaviourSingleton<TapEffectManager>
{
    public Camera? mainCamera;
    public Node? tapEffPrefab;
    bool bEnable = true;

    /// <summary>Switching it off also removes the effects on the screen.</summary>
    public static bool Enable
    {
        set
        {
            if (!IsExistInstance)
                return;
            Instance.bEnable = value;
            if (value)
                return;
            foreach (var effect in Instance.Node.Children.ToArray())
                if (effect != Instance.tapEffPrefab)
                    effect.Active = false;
        }
    }

    protected override void OnFrame()
    {
        if (!bEnable || !Input.IsPressed() || !tapEffPrefab.Exists())
            return;
        if (!mainCamera.Exists())
            mainCamera = SceneManager.GetCurrentCamera(Node.Layer);
        if (mainCamera == null || Instantiate(tapEffPrefab, Node) is not { } effect)
            return;
        effect.Active = true;
        StartRoutine(Follow(effect, mainCamera));
    }

    static IEnumerator Follow(Node effect, Camera camera)
    {
        Place(effect, camera);
        var particles = effect.GetAll<Particles>();
        yield return null;
        while (camera.Exists() && Input.IsHeld())
        {
            Place(effect, camera);
            yield return null;
        }
        foreach (var one in particles)
            one.Stop();
        foreach (var one in particles)
            while (one.Exists() && one.IsAlive)
                yield return null;
        effect.Destroy();
    }

    static void Place(Node effect, Camera camera) => effect.Position = new(camera.ScreenToWorld(Input.Pointer), 0);
}
