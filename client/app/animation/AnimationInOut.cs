namespace VemraUtil.Animation;

/// <summary>The pair of clips with which a dialog or view comes and goes: the player's first two unless code names others.</summary>
public class AnimationInOut : AnimationFinishListener
{
    readonly string[] anims = ["", ""];
    bool bSet;

    protected override void OnCreate()
    {
        base.OnCreate();
        if (!cachedAnm.Exists() || bSet)
            return;
        var clips = cachedAnm.Clips;
        for (var i = 0; i < anims.Length && i < clips.Count; i++)
            anims[i] = clips[i].Name;
        if (anims[0].Contains("Out"))
            Array.Reverse(anims);
    }

    public void SetAnimationName(string nameIn, string nameOut)
    {
        anims[0] = nameIn;
        anims[1] = nameOut;
        bSet = true;
    }

    public Operation In(Action? action = null, bool bImmediate = false, float speed = 1) =>
        Start(anims[0], action, bImmediate, speed);

    public Operation Out(Action? action = null, bool bImmediate = false, float speed = 1) =>
        Start(anims[1], action, bImmediate, speed);

    /// <summary>Plays any clip, without telling of its end.</summary>
    public void Play(string name, float speed)
    {
        if (!cachedAnm.Exists() || cachedAnm[name] is not { } state)
            return;
        state.Speed = speed;
        cachedAnm.Play(name);
    }

    public void Stop(string name)
    {
        if (cachedAnm.Exists() && name != "" && cachedAnm.IsPlayingClip(name))
            cachedAnm.Stop();
    }

    public void Stop()
    {
        foreach (var name in anims)
            Stop(name);
    }
}

/// <summary>Hands a number from a clip's event to whoever listens.</summary>
public sealed class AnimationEventFunc : ObjectSetBase
{
    public Action<int>? OnEvent;

    public void Func(int intValue) => OnEvent?.Invoke(intValue);
}
