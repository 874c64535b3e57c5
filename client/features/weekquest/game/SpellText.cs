namespace KITRA.SceneWeekQuest.Game;

using System.Numerics;

/// <summary>A balloon that shows one spell of the order.</summary>
public class SpellText : UIBase
{
    const string Appear = "Appear";

    public required ClipPlayer anim;
    public required Picture imageSpell;

    public int SpellNo { get; private set; }

    /// <summary>The clip of a right or a wrong spell is playing; the one of its appearing does not count.</summary>
    public bool IsAnimation => anim.IsPlaying && !anim.IsPlayingClip(Appear);

    public void SetSpell(int no, Sprite picture)
    {
        SpellNo = no;
        imageSpell.Sprite = picture;
    }

    public virtual void InitAnimation() => Play(Appear);

    public virtual void PlaySuccess() => Play("Minigame_Balloon_SpellSuccess");

    public virtual void PlayFailure() => Play("Minigame_Balloon_SpellFailure");

    public void PlayLeave() => Play("Leave");

    protected void Play(string clip)
    {
        anim.Stop();
        anim.Play(clip);
    }
}

/// <summary>A magic circle on the floor, which casts its spell when touched.</summary>
public sealed class CircleSpellObj : SpellText
{
    const float FlightSeconds = .4f;

    public required Node imageCollision;

    public override void InitAnimation()
    {
        Tween.Move(imageSpell.Node, Vector2.Zero, 0);
        base.InitAnimation();
    }

    public override void PlaySuccess() => Play("Minigame_MagicCircle_SpellSuccess");

    public override void PlayFailure() => Play("Minigame_MagicCircle_SpellFailure");

    /// <summary>The circle fades; with a target its spell flies there.</summary>
    public void PlaySuccessOut(Node? target)
    {
        Play("Minigame_MagicCircle_SpellSuccess_Out");
        if (target != null)
            Tween.Move(imageSpell.Node, Node.ToLocal(target.ToWorld(Vector2.Zero)), FlightSeconds);
    }

    public bool IsTouch(Vector2 screenPoint)
    {
        var point = Vector2.Abs(imageCollision.FromScreen(screenPoint));
        return point.X <= imageCollision.Size.X / 2 && point.Y <= imageCollision.Size.Y / 2;
    }
}

/// <summary>The places of the circles for one number of them.</summary>
public sealed class CircleRoot : UIBase
{
    public List<Node> transforms = [];
}
