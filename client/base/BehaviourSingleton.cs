/// <summary>A component that exists once, made on first use; long routines run on it so that they outlive their screen.</summary>
public abstract class BehaviourSingleton<T> : BehaviourBase, ISingleton
    where T : BehaviourSingleton<T>, new()
{
    /// <summary>Set on one that is being destroyed on purpose.</summary>
    public bool IsDestroy { get; private set; }

    public static T Instance => Singletons.Get<T>();

    /// <summary>Asks without making one.</summary>
    public static bool IsExistInstance => Singletons.Find<T>() != null;

    public static void DestroySingleton()
    {
        if (Singletons.Find<T>() is not { } instance)
            return;
        instance.IsDestroy = true;
        instance.Node.Destroy();
    }

    public static Routine StartCoroutineByInstance(IEnumerator routine) => Instance.StartRoutine(routine);

    public static void StopAllCoroutinesByInstance() => Instance.StopAllRoutines();

    public static void StopAllCoroutinesByInstanceIfExist() => Singletons.Find<T>()?.StopAllRoutines();
}

/// <summary>A plain object made on first use.</summary>
public abstract class Singleton<T>
    where T : class, new()
{
    static T? __instance;
    public static T Instance => __instance ??= new T();
}
