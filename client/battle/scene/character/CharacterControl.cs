namespace KITRA.SceneBattle.Character;

using System.Numerics;
using KITRA.SceneBattle.Loader;
using KITRA.SceneBattle.UI;
using Grade = BattleSystem.ScoreGrade;

/// <summary>One dancer on stage, or the stand-in of an empty place: which pose it takes when, and what lights it.</summary>
public sealed partial class CharacterControl : BehaviourBase
{
    public required CharacterAnimation2 charaAnim;
    public required DancerMotion motion;
    public required DancerStates states;

    // What the state machine's clips move.
    public required Node body;
    public required Node burst;

    /// <summary>A flat figure in the dancer's place.</summary>
    public required RawPicture charaImage;
    public required TouchArea charaCollider;

    /// <summary>Shines while the dancer performs a skill.</summary>
    public required Node soloLight;
    public required Node skillFullObj;
    public required Node playerFullObj;
    public required Node enemyFullObj;
    public required Node playerEffectCriticalObj;
    public required Node enemyEffectCriticalObj;

    /// <summary>What flies off at a critical: it is the stage's temper that shows there.</summary>
    public required Particles criticalSparks;
    public required ClipPlayer changeEffect;
    public required BoostMarkUI boostObj;
    public required Node bossSkillEffectRootObj;

    CharaResourceCache? resource;
    Grade currentGrade = Grade.MAX;
    int posId = -1;
    bool isPlayer;

    /// <summary>The next hit goes wrong.</summary>
    bool isBadTexture;
    bool wasDancing;
    bool isDancing;

    /// <summary>From 0 to 1: how far a stopped dancer has come to rest.</summary>
    float landed;

    /// <summary>The duel is decided: a skill that ends late must not take the last pose away.</summary>
    bool hasFinalPose;

    /// <summary>False for an empty place.</summary>
    public bool isCharaExsit { get; private set; } = true;
    public TouchArea? Collider => charaCollider;
    bool CanMove => isCharaExsit && !hasFinalPose;
    static int Temper => BattleSystem.stageData.mainSins;

    public void Initialize(bool isPlayer, int charaId, int posId)
    {
        this.isPlayer = isPlayer;
        this.posId = posId;
        isCharaExsit = BattleCards.At(isPlayer, posId) != null;
        resource = BattleLoader.GetCharaResource(charaId);
        motion.Load(resource?.Dancer, posId);
        ShowShape(null);
        charaAnim.Noanimator(!isCharaExsit);
        charaAnim.ChangeWaitTextureEvt = Rest;
        charaAnim.ChangeNormalTextureEvt = ChangeNormalTexture;
        charaAnim.ChangeCriticalTextureEvt = ChangeHitTexture;
        charaAnim.ChangeSkillInTextureEvt = ChangeSkillInTexture;
        charaAnim.ChangeSkillOutTextureEvt = ChangeSkillOutTexture;
        charaAnim.SetupAnimator(isPlayer);
        playerFullObj.Active = isPlayer;
        enemyFullObj.Active = !isPlayer;
        // The rivals' side of the stage is ours mirrored; signs must still read.
        if (!isPlayer)
            states.Node.Scale = new(-1, 1);
    }

    public void RegistUpdateScoreEvent(Action evt) => charaAnim.UpdateScoreEvt = evt;

    public void RegistSpotlightEvt(Action evt) => charaAnim.SpotLightEvt = evt;

    public bool IsEnabledSkillAnimation() => !isCharaExsit || charaAnim.IsEnableSkillAnimation;

    public void SetScoreGrade(Grade grade) => currentGrade = grade;

    public void SetColliderEnable(bool enable) => charaCollider.Enabled = enable;

    public void SetSkillFull(bool active) => skillFullObj.Active = active;

    public void BattleStartBoostAnim() => boostObj.Show(BattleCards.At(isPlayer, posId));

    public void PlayWait()
    {
        if (CanMove)
            charaAnim.PlayWait();
    }

    public void PlayNormalDance()
    {
        if (BeginDance(isBad: false))
            charaAnim.PlayNormalDance(Temper);
    }

    public void PlayCriticalDance()
    {
        if (BeginDance(isBad: false))
            charaAnim.PlayCriticalDance(Temper);
    }

    /// <summary>Goes for a critical and stumbles at its hit.</summary>
    public void PlayBadDance()
    {
        if (BeginDance(isBad: true))
            charaAnim.PlayCriticalDance(Temper);
    }

    bool BeginDance(bool isBad)
    {
        if (!CanMove)
            return false;
        isBadTexture = isBad;
        playerEffectCriticalObj.Active = isPlayer && !isBad;
        enemyEffectCriticalObj.Active = !isPlayer && !isBad;
        criticalSparks.Node.Active = !isBad;
        criticalSparks.Texture = Assets.Sprite("battle/spark-" + BattleCards.TemperName(Temper));
        boostObj.Node.Active = false;
        ParalysisStop();
        return true;
    }

    public void PlayWin()
    {
        if (!TakeFinalPose())
            return;
        motion.Dance(Choreography.Cheer);
        charaAnim.PlayWin();
    }

    public void PlayLose()
    {
        if (!TakeFinalPose())
            return;
        motion.Hold(Pose.Lose, .6f, 0);
        charaAnim.PlayLose();
    }

    bool TakeFinalPose()
    {
        if (!CanMove)
            return false;
        hasFinalPose = true;
        motion.IsHeld = false;
        StopState();
        return true;
    }

    public void Stop()
    {
        if (!CanMove)
            return;
        motion.IsHeld = true;
        motion.Land();
        charaAnim.Stop();
    }

    /// <summary>A dancer who is stopped in a leap or a spin comes down instead of hanging there.</summary>
    protected override void OnLateFrame()
    {
        landed = charaAnim.isStop ? Math.Min(1, landed + Clock.Delta * 6) : 0;
        if (landed == 0)
            return;
        body.Shift *= new Vector2(1, 1 - landed);
        // From within a turn they go on to face the front, not back through a thin line.
        body.Scale = Vector2.Lerp(Vector2.Abs(body.Scale), Vector2.One, landed);
        burst.Scale *= 1 - landed;
    }

    public void Resume()
    {
        if (!CanMove)
            return;
        motion.IsHeld = false;
        charaAnim.Resume();
    }

    public void PlaySkillIn(Action finishEvt)
    {
        wasDancing = isDancing;
        soloLight.Active = true;
        charaAnim.PlaySkillIn(finishEvt);
    }

    public void PlaySkillOut(Action finishEvt)
    {
        soloLight.Active = false;
        if (CanMove)
            charaAnim.PlaySkillOut(finishEvt);
        else
            finishEvt();
    }

    public void BossStageChangeSkillSkillIn(Action finishEvt)
    {
        var effect = Templates.Make("Battle/BossSkill", bossSkillEffectRootObj);
        charaAnim.BossStageChangeSkillSkillIn(() =>
        {
            effect?.Destroy();
            finishEvt();
        });
    }

    public void ResetAnim() => charaAnim.ResetAnim();

    public void ResetSkillAnimationFlag() => charaAnim.EnableSkillAnimationFlag();

    void Rest()
    {
        isDancing = false;
        if (motion.IsTrembling)
            motion.Hold(Pose.Lose, .2f, 0);
        else
            motion.Hold(Pose.Wait, .4f, isSleep ? 0 : .4f);
    }

    void ChangeNormalTexture()
    {
        var ours = isPlayer ? ScoreController.player : ScoreController.enemy;
        var theirs = isPlayer ? ScoreController.enemy : ScoreController.player;
        states.badEffectObj.Active = theirs.IsGrooveRatioOver;
        states.ShowSpot(null);
        if (isSleep)
            return;
        isDancing = true;
        motion.Dance(ours.IsGrooveRatioOver ? Choreography.GrooveOf(Temper) : Choreography.Of(Temper));
    }

    void ChangeHitTexture()
    {
        if (isImageChange)
            return;
        states.ShowSpot(isBadTexture ? BattleSystem.spotType : null);
        if (isBadTexture)
            motion.Hold(Pose.Lose, .2f, 0);
        else if (currentGrade is Grade.NICE or Grade.GREAT or Grade.EXCELLENT)
            motion.Hold(isPlayer && currentGrade != Grade.NICE ? Pose.Great : Pose.Nice, .2f, 0);
        isBadTexture = false;
        currentGrade = Grade.MAX;
    }

    void ChangeSkillInTexture()
    {
        if (!isImageChange)
            motion.Hold(Pose.Skill, .25f);
    }

    void ChangeSkillOutTexture()
    {
        if (wasDancing && !isSleep)
            ChangeNormalTexture();
        else
            Rest();
    }
}
