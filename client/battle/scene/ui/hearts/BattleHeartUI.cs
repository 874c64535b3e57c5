namespace KITRA.SceneBattle.UI;

using System.Numerics;

/// <summary>One heart: it bursts and gives its score when touched, or leaves with it.</summary>
public sealed class BattleHeartUI : UIBase
{
    /// <summary>Seconds in which a new heart is still too small to be noticed.</summary>
    const float Appearing = .1f;

    public required Text txt;
    public required Picture picture;
    public required ClipPlayer anim;
    public required Node particle1;

    int getScore;

    /// <summary>Collected or leaving: it can be collected no more.</summary>
    public bool isTap { get; private set; }

    static bool HasEffects => SaveData.Instance.userData.IsBattleEffect;

    public void Init(float finishTime, int score, Sprite? look, Action<BattleHeartUI> endAction)
    {
        getScore = score;
        isTap = false;
        txt.Value = score.ToString("#,0");
        picture.Sprite = look;
        particle1.Active = HasEffects;
        anim.Play("Heart_In");
        this.StartRoutine(WaitProc(finishTime, endAction));
    }

    public bool Covers(Vector2 screenPoint) => Node.Rect.Contains(Node.FromScreen(screenPoint));

    public void Get()
    {
        if (isTap)
            return;
        Leave(HasEffects ? "Heart_Break" : "Heart_Break2");
        BattleSoundSystem.PlaySE(SeId.HeartCaught, false);
        ScoreController.player.ScoreVariation(getScore);
    }

    void Leave(string clip)
    {
        isTap = true;
        anim.Play(clip);
    }

    IEnumerator WaitProc(float finishTime, Action<BattleHeartUI> endAct)
    {
        var endTime = finishTime;
        while (!isTap && endTime > 0 && !BattleSystem.IsBattleFinish)
        {
            endTime -= Clock.Delta;
            yield return null;
        }
        // A heart of the turn that ended the duel has not been seen yet, and need not be.
        if (!isTap && finishTime - endTime > Appearing)
            Leave("Heart_Out");
        if (isTap)
            yield return anim;
        endAct(this);
    }
}
