namespace VemraUtil.Scene;

/// <summary>Base of every top-level scene's main component.</summary>
public abstract class SceneBase : BehaviourBase
{
    protected override void OnCreate() => SceneManager.CurrentScenes.Add(this);

    /// <summary>The next scene waits until this has ended.</summary>
    public virtual IEnumerator WillUnload()
    {
        yield break;
    }
}
