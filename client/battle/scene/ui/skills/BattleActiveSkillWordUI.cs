namespace KITRA.SceneBattle.UI;

using System.Numerics;
using KITRA.SceneBattle.Loader;

/// <summary>The line that a dancer calls out with a skill.</summary>
public sealed class BattleActiveSkillWordUI : UIBase
{
    public required ClipPlayer anim;
    public required Text serifLbl;
    public required RawPicture image;

    /// <summary>The jagged edge of a counter.</summary>
    public required Node counterObj;

    /// <summary>Whose side of the stage it is shown on.</summary>
    bool isPlayer = true;

    public bool IsPlayingAnimation => anim.IsPlaying;

    public void Initialize(string skill_txt, bool isPlayer, int charaIconId)
    {
        const float Margins = 112;
        const float Widest = 460;
        this.isPlayer = isPlayer;
        serifLbl.Value = skill_txt;
        Node.Width = Math.Clamp(serifLbl.PreferredWidth + Margins, 160, Widest);
        var face = BattleLoader.GetCharaIconResource(charaIconId);
        image.Texture = face;
        image.Node.Active = face != null;
    }

    public void PlaySkillIn() => FlyInFrom(isPlayer);

    public void PlayReceivedCounter()
    {
        counterObj.Active = true;
        FlyInFrom(!isPlayer);
    }

    public void PlaySkillOut() => anim.Play("Wid_Serif_Out");

    public void DestroySelf() => Node.Destroy();

    void FlyInFrom(bool ourSide) => anim.Play(ourSide ? "Wid_Serif_Counter_Player" : "Wid_Serif_Counter_Enemy");
}

/// <summary>One side's speech bubbles: up to three of its own skills, and up to three counters thrown at it.</summary>
public sealed class ActiveSkillWordController : BehaviourBase
{
    public bool isPlayer = true;

    /// <summary>The left ends of the rows in which the bubbles stand.</summary>
    public List<Node> rowStarts = [];
    public List<Node> posObjs = [];
    public List<Node> counterPosObjs = [];
    public required BattleActiveSkillWordUI playerWordPrefab;
    public required BattleActiveSkillWordUI enemyWordPrefab;

    /// <summary>Shakes the side's bubbles when a counter lands.</summary>
    public required ClipPlayer anim;

    readonly List<BattleActiveSkillWordUI> wordUIs = [];
    readonly List<BattleActiveSkillWordUI> counterUIs = [];
    SpeechRow[] rows = [];

    public void PlayActiveSkillWordIn(string serif_txt, int charaIconId) =>
        Add(wordUIs, posObjs, isPlayer, serif_txt, charaIconId)?.PlaySkillIn();

    public void PlayCounterSkillWordIn(string serif_txt, int charaIconId)
    {
        Add(counterUIs, counterPosObjs, !isPlayer, serif_txt, charaIconId)?.PlayReceivedCounter();
        anim.Stop();
        anim.Play();
    }

    /// <summary>Every skill of a chain runs this; each run ends once the bubbles are gone.</summary>
    public IEnumerator SkillWordsOut()
    {
        BattleActiveSkillWordUI[] bubbles = [.. wordUIs, .. counterUIs];
        wordUIs.Clear();
        counterUIs.Clear();
        foreach (var bubble in bubbles)
            bubble.PlaySkillOut();
        yield return WaitAllUIAnimations(bubbles);
        foreach (var bubble in bubbles)
            bubble.DestroySelf();
    }

    static IEnumerator WaitAllUIAnimations(BattleActiveSkillWordUI[] bubbles)
    {
        do yield return null;
        while (Array.Exists(bubbles, static bubble => bubble.Exists() && bubble.IsPlayingAnimation));
    }

    BattleActiveSkillWordUI? Add(List<BattleActiveSkillWordUI> shown, List<Node> places, bool isOurs, string line, int iconId)
    {
        if (shown.Count >= places.Count)
            return null;
        if (wordUIs.Count + counterUIs.Count == 0)
            rows = [.. rowStarts.Select(static start => new SpeechRow(start.AnchoredPosition))];
        var place = places[shown.Count];
        var bubble = Instantiate(isOurs ? playerWordPrefab : enemyWordPrefab, place)!;
        bubble.Initialize(line, isPlayer, iconId);
        var row = ChooseRow(isOurs, bubble.Node.Width);
        bubble.Node.Width = Math.Min(bubble.Node.Width, row.Room);
        place.AnchoredPosition = row.Take(bubble.Node.Width, isOurs);
        shown.Add(bubble);
        return bubble;
    }

    /// <summary>One below the other at the side's edge; a third further in, rather low, since points are shown higher up.</summary>
    SpeechRow ChooseRow(bool isOurs, float width) =>
        Array.Find(rows, row => !row.HasAny(isOurs))
        ?? Array.FindLast(rows, row => row.Room >= width)
        ?? rows.MaxBy(static row => row.Room)!;
}

/// <summary>A row across the stage that fills up from both ends: ours from the left, the rivals' from the right.</summary>
sealed class SpeechRow(Vector2 start)
{
    const float Gap = 16;

    float left = start.X,
        right = -start.X;

    public float Room => right - left;

    public bool HasAny(bool isOurs) => isOurs ? left > start.X : right < -start.X;

    /// <summary>Where the bubble's outer end belongs.</summary>
    public Vector2 Take(float width, bool isOurs)
    {
        var end = isOurs ? left : right;
        if (isOurs)
            left += width + Gap;
        else
            right -= width + Gap;
        return start with { X = end };
    }
}
