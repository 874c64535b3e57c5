namespace VemraUtil.Scene;

/// <summary>Base of every top-level scene's main component.</summary>
public abstract class SceneBase : BehaviourBase
{
    /// <summary>The player can leave it even if something in it breaks down.</summary>
    public virtual bool CanBeClosed => false;

    protected override void OnCreate() => SceneManager.CurrentScenes.Add(this);

    protected override void OnDestroy()
    {
        SceneManager.CurrentScenes.Remove(this);
        base.OnDestroy();
    }

    /// <summary>The next scene waits until this has ended.</summary>
    public virtual IEnumerator WillUnload()
    {
        yield break;
    }
}
