namespace Engine;

using System.Collections;

public abstract partial class Component
{
    internal List<Routine>? routines;

    /// <summary>Runs a routine up to its first wait; an empty handle if it has already ended.</summary>
    public Routine StartRoutine(IEnumerator steps) => Routines.Start(this, steps);

    public void StopAllRoutines() => Routines.StopAll(this);

    /// <summary>Removes just this component; its node stays.</summary>
    public void Destroy() => Hooks.Destroy(this);
}
