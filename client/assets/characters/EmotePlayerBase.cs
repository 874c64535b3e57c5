namespace VemraUtil.Emote;

/// <summary>What screens do with a living person: load it, move it by kinds of timelines, fade it, let it speak. A missing person is left alone.</summary>
public partial class EmotePlayerBase : BehaviourBase
{
    // ---- loading

    /// <summary>The same without holding up the frame; its outcome tells whether the person is there.</summary>
    public static IEnumerator LoadAsyncEmoteCharacterData(LayeredCharacter? player, string filePath, Package? bundle)
    {
        var load = player.Exists() ? CharacterData.LoadInBackground(filePath, bundle) : null;
        yield return load;
        yield return load?.Result is { } data && player.Exists() && player.Load(data) ? Outcome.True : Outcome.False;
    }

    /// <summary>The same without holding up the frame; its outcome is the person.</summary>
    public static IEnumerator CreateAsyncEmoteCharacterObject(Node? parent, string objName, string filePath, Package? bundle)
    {
        if (!parent.Exists())
            yield break;
        var player = Node.Create(objName, parent).Add<LayeredCharacter>();
        var load = LoadAsyncEmoteCharacterData(player, filePath, bundle);
        yield return load;
        if (load.Result<bool>())
            yield return new Outcome(player);
        else if (player.Exists())
            player.Node.Destroy();
    }

    public static void UnLoadEmoteCharacterData(LayeredCharacter? player)
    {
        if (player.Exists())
            player.Unload();
    }

    // ---- drawing

    /// <summary>As one picture with an order of its own, or part by part at its place.</summary>
    public static void SetDrawRenderTexture(LayeredCharacter? player, bool flg)
    {
        if (player.Exists())
            player.DrawsToTexture = flg;
    }

    public static void SetRenderTextureSize(LayeredCharacter? player, int width, int height)
    {
        if (player.Exists())
            player.TextureSize = new(width, height);
    }

    /// <summary>Fades the whole person from what it shows now; 0 seconds apply at once.</summary>
    public static Engine.Tween? TweenAlpha(LayeredCharacter? player, float to, float duration, float delay) =>
        player.Exists() ? Engine.Tween.Fade(player.Node, to, duration, delay: delay) : null;

    // ---- speaking

    public const float LipSynchVariableRange = 6,
        LipSynchSampleDynamicRange = .2f,
        LipSynchSampleGamma = 3,
        LipSynchSmoothingRate = .15f;

    /// <summary>
    /// Lets the mouth follow a sound; without one, the control waits for its <see cref="LipSync.Target"/>. Sounds have no
    /// place here, so where the speaker stands makes no difference.
    /// </summary>
    public static LipSync? SetLipSynchInfo(LayeredCharacter? player, IVoice? audioSource, Node? audioTransform)
    {
        if (!player.Exists())
            return null;
        var control = player.Node.Need<LipSync>();
        if (audioSource != null)
            control.Target = audioSource;
        SetLipSynchInfo(control);
        return control;
    }

    public static void SetLipSynchInfo(LipSync? control)
    {
        if (!control.Exists())
            return;
        control.Range = LipSynchVariableRange;
        control.DynamicRange = LipSynchSampleDynamicRange;
        control.Gamma = LipSynchSampleGamma;
        control.Smoothing = LipSynchSmoothingRate;
    }
}
