namespace KITRA.SceneBattle.Character;

using KITRA.SceneBattle.UI;
using Effect = KITRA.Network.PassiveSkillType;

/// <summary>One side of the stage: three dancers with their rings, a spotlight, and the release of each turn's score.</summary>
public sealed partial class FieldController : BehaviourBase
{
    /// <summary>Also the slot of the side's sorted team.</summary>
    public enum CharaPosition
    {
        CENTER,
        LEFT,
        RIGHT,
    }

    public bool isPlayer = true;

    /// <summary>Where the dancers stand, by slot.</summary>
    public List<Node> charaPosObjs = [];
    public List<Node> skillGaugePosObjs = [];
    public required BattleSkillGaugeUI skillGaugePrefab;
    public required SpotLight spotLight;

    BattleUI battleUi = null!;
    CharacterUI[] places = [];

    // The first hit of a turn releases each of these.
    bool isWaitSpot = true;
    bool isWaitScore = true;

    CharacterControl this[int slot] => places[slot].CharaUI;

    public void Initialize(BattleUI battleUi)
    {
        this.battleUi = battleUi;
        places = [.. Enumerable.Range(0, charaPosObjs.Count).Select(MakePlace)];
    }

    CharacterUI MakePlace(int slot)
    {
        var chara = CharacterGenerator.CreateChara(charaPosObjs[slot]);
        chara.Initialize(isPlayer, BattleSystem.GetCharaBattleImage(isPlayer, slot), slot);
        chara.RegistSpotlightEvt(SpotIn);
        chara.RegistUpdateScoreEvent(UpdateScore);
        var gauge = Instantiate(skillGaugePrefab, skillGaugePosObjs[slot])!;
        gauge.Init(isPlayer, slot);
        SetActive(gauge, chara.isCharaExsit);
        return new(slot, isPlayer, chara, gauge);
    }

    protected override void OnFrame()
    {
        foreach (var place in places)
            place.Update();
    }

    public void SetTurnFunc(Func<int> func)
    {
        foreach (var place in places)
            place.GaugeUI.SetTurnFunc(func);
    }

    /// <summary>A new turn: its spotlight and its score are still to come.</summary>
    public void TurnRefresh()
    {
        isWaitSpot = true;
        isWaitScore = true;
    }

    public void PlayNormalDance(int charaPos) => this[charaPos].PlayNormalDance();

    public void PlayCriticalDance(int charaPos) => this[charaPos].PlayCriticalDance();

    public void PlayBadDance(int charaPos) => this[charaPos].PlayBadDance();

    /// <summary>The state or transformation that the rules have on a slot now.</summary>
    public Effect ImageChange(int slot) => PassiveSkillController.instance.GetImageChangeSkill(isPlayer, slot);

    public void PlayWait() => ForAll(static chara => chara.PlayWait());

    public void PlayWin() => ForAll(static chara => chara.PlayWin());

    public void PlayLose() => ForAll(static chara => chara.PlayLose());

    public void Stop() => ForAll(static chara => chara.Stop());

    public void Resume() => ForAll(static chara => chara.Resume());

    public void SetColliderEnable(bool enable) => ForAll(chara => chara.SetColliderEnable(enable));

    public void SendScoreGrade(BattleSystem.ScoreGrade grade) => ForAll(chara => chara.SetScoreGrade(grade));

    public bool IsSkillEnabled() => Array.TrueForAll(places, static place => place.CharaUI.IsEnabledSkillAnimation());

    public void SetActiveSkillFull(bool active)
    {
        foreach (var place in places)
            place.SetSkillFull(active);
    }

    public void BattleStartBoostAnim()
    {
        for (var slot = 0; slot < places.Length; slot++)
        {
            this[slot].BattleStartBoostAnim();
            places[slot].GaugeUI.BattleStartBoostAnim(isPlayer, slot);
        }
    }

    public void SetBuffIcon(PassiveSkillController.SkillBuffIconData iconData) =>
        places.ElementAtOrDefault(iconData.target)?.GaugeUI.CreateBuff(iconData);

    public void BossStageChangeSkillSkillIn(Action finishEvt) =>
        this[(int)CharaPosition.CENTER].BossStageChangeSkillSkillIn(finishEvt);

    public void SpotIn()
    {
        if (isWaitSpot)
            spotLight.SpotIn();
        isWaitSpot = false;
    }

    public void SpotOut() => spotLight.SpotOut();

    /// <summary>Scores the turn, once.</summary>
    public void UpdateScore()
    {
        // A dance goes on to its hit after a refused start has halted the countdown.
        if (!isWaitScore || BattleSystem.isErrorEnd)
            return;
        isWaitScore = false;
        (isPlayer ? ScoreController.player : ScoreController.enemy).UpdateScore();
    }

    void ForAll(Action<CharacterControl> action)
    {
        foreach (var place in places)
            action(place.CharaUI);
    }
}
