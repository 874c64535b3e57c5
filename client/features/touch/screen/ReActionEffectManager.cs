namespace KITRA.SceneTouch.UI;

using KITRA.SceneTouch.Character;

/// <summary>Shows how an action was taken: hearts, sparks or a rain cloud around the face.</summary>
public sealed class ReActionEffectManager : UIBase
{
    public required Particles very_Good_particleSystem,
        good_particleSystem,
        normal_particleSystem,
        bad_particleSystem,
        very_Bad_particleSystem;

    /// <summary>In the order of <see cref="ReactionResult"/>.</summary>
    Particles?[] allEffect = [];

    public void Initialize() =>
        allEffect = [
            very_Good_particleSystem,
            good_particleSystem,
            normal_particleSystem,
            bad_particleSystem,
            very_Bad_particleSystem,
        ];

    public void SetActiveEffect(ReactionResult result) => SetActive(allEffect.ElementAtOrDefault((int)result), true);

    // An effect starts when it is shown, so one that has run out is hidden again.
    protected override void OnFrame()
    {
        foreach (var effect in allEffect)
            if (effect is { Node.Active: true, IsPlaying: false, IsAlive: false })
                effect.Node.Active = false;
    }
}
