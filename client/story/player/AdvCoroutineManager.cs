namespace KITRA.Adv;

/// <summary>Hosts the routines of a play; destroying it ends them all.</summary>
public sealed class AdvCoroutineManager : BehaviourSingleton<AdvCoroutineManager>;
