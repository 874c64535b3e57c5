namespace Engine;

/// <summary>Changes the picture as it stands after its node's camera, lower cameras included.</summary>
public abstract class CameraEffect : Component
{
    public Camera? Camera => Get<Camera>();
}

/// <summary>Draws in shades of grey.</summary>
public sealed class GrayscaleEffect : CameraEffect;

/// <summary>Draws in browns, like an old photograph.</summary>
public sealed class SepiaEffect : CameraEffect;

/// <summary>Lays moving grain over the picture.</summary>
public sealed class NoiseEffect : CameraEffect
{
    [Field]
    internal float strength = .5f;

    /// <summary>0 to 1.</summary>
    public float Strength
    {
        get => strength;
        set => strength = Math.Clamp(value, 0, 1);
    }
}

/// <summary>Leaves trails behind what moves.</summary>
public sealed class MotionBlurEffect : CameraEffect
{
    [Field]
    internal float amount = .6f;
    internal readonly Trail Trail = new();

    /// <summary>Share of the picture before that stays: 0 none, below 1.</summary>
    public float Amount
    {
        get => amount;
        set => amount = Math.Clamp(value, 0, .95f);
    }

    protected internal override void OnDisable() => Trail.Dispose();
}

/// <summary>Blurs the picture; a size of 0 leaves it sharp.</summary>
public sealed class BlurEffect : CameraEffect
{
    static readonly List<BlurEffect> all = [];

    [Field]
    internal float size = 3;
    internal readonly BlurPicture Picture = new();

    /// <summary>All that exist and were shown once, switched on or not.</summary>
    public static IReadOnlyList<BlurEffect> All => all;

    /// <summary>Softness; 1 spreads each point over about 4 layout units.</summary>
    public float Size
    {
        get => size;
        set => size = Math.Max(0, value);
    }

    /// <summary>Where the blur ends, in whichever camera that canvas is; without one, behind all that its own camera shows.</summary>
    public Canvas? Below { get; set; }

    /// <summary>The blur that ends at a canvas, if there is one.</summary>
    internal static BlurEffect? BelowCanvas()
    {
        foreach (var effect in all)
            if (effect is { IsOn: true, Size: > 0 } && effect.Below.Exists())
                return effect;
        return null;
    }

    internal bool EndsBefore(in DrawEntry entry) => entry.Canvas?.Node.IsWithin(Below!.Node) == true;

    protected internal override void OnCreate() => all.Add(this);

    protected internal override void OnDisable() => Picture.Dispose();

    protected internal override void OnDestroy() => all.Remove(this);
}

/// <summary>What the effects of a camera do in one frame.</summary>
struct EffectState
{
    public float Blur,
        Noise,
        Motion;
    public bool Gray,
        Sepia;
    public BlurPicture? BlurPicture;
    public Trail? Trail;

    public readonly bool Any => Blur > 0 || Noise > 0 || Motion > 0 || Gray || Sepia;
    public readonly int Look => HashCode.Combine(Blur, Noise, Motion, Gray, Sepia);

    public static EffectState Of(Camera camera)
    {
        var state = default(EffectState);
        var parts = camera.Node.components;
        for (var i = 0; i < parts.Count; i++)
        {
            if (parts[i] is not CameraEffect { IsOn: true } effect)
                continue;
            switch (effect)
            {
                case BlurEffect blur when !blur.Below.Exists():
                    state.Blur = blur.Size;
                    state.BlurPicture = blur.Picture;
                    break;
                case MotionBlurEffect motion:
                    state.Motion = motion.Amount;
                    state.Trail = motion.Trail;
                    break;
                case NoiseEffect noise:
                    state.Noise = noise.Strength;
                    break;
                case GrayscaleEffect:
                    state.Gray = true;
                    break;
                case SepiaEffect:
                    state.Sepia = true;
                    break;
            }
        }
        return state;
    }
}
