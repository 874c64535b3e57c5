namespace KITRA.SceneTouch.ItemEffect;

using System.Numerics;

/// <summary>Plays the effect of a special item where it is dropped.</summary>
public sealed class ItemEffectCreator : BehaviourSingleton<ItemEffectCreator>
{
    public Node? whipEffect;

    /// <summary>Holds the clip that moves the whole screen.</summary>
    public ClipPlayer? effectAnimation;

    ClipPlayer? specialItemEffectAnim;

    public static void CreateItemEffect(ReactionItemSpecialType specialItemType, Node? parent, Vector2 screenPoint)
    {
        var creator = Instance;
        creator.specialItemEffectAnim = null;
        if (
            specialItemType != ReactionItemSpecialType.Whip
            || parent == null
            || Instantiate(creator.whipEffect, parent) is not { } effect
        )
            return;
        effect.LocalPosition = new(parent.FromScreen(screenPoint), 0);
        creator.specialItemEffectAnim = effect.Get<ClipPlayer>();
        creator.effectAnimation?.Play("Whip_Noize");
        TouchSoundSystem.PlaySE(SeId.VisitItemSpecial);
        TouchManager.IsPlaySpecialItemSE = true;
    }

    public static bool IsFinishSpecialItemEffect() => Instance.specialItemEffectAnim is not { IsPlaying: true };
}

/// <summary>An effect that removes itself.</summary>
public sealed class ItemEffect : BehaviourBase
{
    const float DestroyMeTime = 2;

    protected override IEnumerator? OnFirstFrame()
    {
        yield return Wait.Seconds(DestroyMeTime);
        Node.Destroy();
    }
}
