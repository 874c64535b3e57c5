namespace KITRA.SceneQuest.Coma;

using System.Numerics;
using MapType = KITRA.Network.Response.MasterQuest.MapType;
using PartType = KITRA.Network.Response.MasterQuest.PartType;

/// <summary>Whatever hangs on the map's rope and takes a tap.</summary>
public abstract class BaseComa : UIBase
{
    const float SwayDegrees = 2;
    const float SwaySeconds = 5;

    public required ClipPlayer anim;
    public RawPicture? comaImage;
    public required Button comaButton;

    /// <summary>All that sways; its pivot is the hook.</summary>
    public required Node hang;

    /// <summary>The light around it when it is lit or unlocked, in the colour of its temper.</summary>
    public Picture? outline1;
    public Picture? outline2;

    public required Node sparks;

    /// <summary>What a tutorial's shade leaves free.</summary>
    public Node? tutorialHole;

    protected PartType comaType;
    protected int myID;
    protected MapType mapType;

    /// <summary>Its middle on the map.</summary>
    public Vector2 Place => Node.AnchoredPosition;

    /// <summary>Lit and still to be cleared: there it goes on, wherever the mark stands.</summary>
    public virtual bool IsNext => false;

    public virtual void Initialize(PartType comaType, int myID, MapType mapType, Texture? comaImage)
    {
        this.comaType = comaType;
        this.myID = myID;
        this.mapType = mapType;
        if (comaImage != null)
            SetTexture(this.comaImage, comaImage);
        SetButtonListener(comaButton, () =>
        {
            QuestSoundSystem.PlaySE(SeId.Select);
            OnButton();
        });
    }

    protected abstract void OnButton();

    public void setOutLineColor(Color color)
    {
        if (color == default)
            return;
        // They stay clear until a clip shows them.
        SetColor(outline1, color with { A = 0 });
        SetColor(outline2, color with { A = 0 });
    }

    /// <summary>It drops from the rope and lights up.</summary>
    public virtual IEnumerator PlayOpenAnim()
    {
        QuestSoundSystem.PlaySE(SeId.BattleResultReward);
        return PlayAnim("Coma_Add");
    }

    protected IEnumerator PlayAnim(string animName)
    {
        if (!anim.Exists() || anim[animName] is not { } clip)
            yield break;
        try
        {
            yield return anim.Play(animName);
        }
        finally
        {
            // A map that is turned away meanwhile must not keep a half-lit lantern.
            clip.Time = clip.Length;
            clip.Sample();
            clip.Time = 0;
        }
    }

    // Otherwise they would fly again the next time the map is shown.
    protected override void OnDisable() => sparks.Active = false;

    // The place on the map shifts the phase, so that neighbours never move as one.
    protected override void OnFrame()
    {
        if (hang.Exists())
            hang.Rotation = SwayDegrees * MathF.Sin((float)(Clock.Time / SwaySeconds % 1) * MathF.Tau + Place.X * .013f);
    }
}
