namespace KITRA.SceneBattle.Character;

using KITRA.SceneBattle.UI;
using VemraUtil;
using Influence = PassiveSkillController.SkillInfluence;

/// <summary>One place of a side: its dancer and skill ring, watched each frame for a full ring.</summary>
public sealed class CharacterUI(int charaNo, bool isPlayer, CharacterControl chara, BattleSkillGaugeUI gauge)
{
    bool skillFulled;

    public CharacterControl CharaUI => chara;
    public BattleSkillGaugeUI GaugeUI => gauge;

    public void Update()
    {
        if (!chara.isCharaExsit)
            return;
        var ratio = ActiveSkillController.instance.RemainingRatio(charaNo, isPlayer);
        // A passive skill may also drain a full ring by only a part.
        var isFull = ratio >= 1 && !BattleSystem.IsBattleFinish;
        gauge.SetGaugeValue(ratio);
        if (isFull != skillFulled)
        {
            SetSkillFull(isFull);
            if (isFull && isPlayer)
                BattleSoundSystem.PlaySE(SeId.BattleSkillReady, false);
        }
        else if (isFull)
            OfferSkill();
        gauge.CheckSkillLock(isPlayer, charaNo);
        // The light round a dancer invites a tap.
        chara.SetSkillFull(isFull && !gauge.IsLocked);
    }

    public void SetSkillFull(bool isFull)
    {
        skillFulled = isFull;
        chara.SetSkillFull(isFull);
        gauge.SetSkillFull(isFull);
    }

    void OfferSkill()
    {
        if (isPlayer && chara.IsEnabledSkillAnimation())
            BattleTutorialController.instance.SkillGaugeStep(gauge.tutorialRect, charaNo);
        if (PassiveSkillController.instance.GetSkillInfluence(Influence.autoSkill, isPlayer, -1, charaNo, true) == 0)
            return;
        if (isPlayer)
            BattleSystem.PlaySkill(charaNo);
        else
            BattleSystem.EnemySkill(charaNo);
    }
}

/// <summary>Holds the template of a dancer.</summary>
public sealed class CharacterGenerator : BehaviourSingleton<CharacterGenerator>
{
    public CharacterControl? charaPrefab;

    /// <summary>The new dancer's tap area takes the tag of its place.</summary>
    public static CharacterControl CreateChara(Node parent)
    {
        var chara = Instantiate(Instance.charaPrefab, parent)!;
        chara.Collider!.Node.Tag = parent.Tag;
        return chara;
    }
}

/// <summary>A press on one of the player's dancers, or on the ring below, asks for that dancer's skill.</summary>
public sealed class CharacterCollider : Component, IPointerDown
{
    public static int GetTouchCharaPos(string tag) =>
        tag switch
        {
            Tag.Player_Pos_Center => (int)FieldController.CharaPosition.CENTER,
            Tag.Player_Pos_Left => (int)FieldController.CharaPosition.LEFT,
            Tag.Player_Pos_Right => (int)FieldController.CharaPosition.RIGHT,
            _ => -1,
        };

    public void OnPointerDown(PointerEvent e)
    {
        if (GetTouchCharaPos(Node.Tag) is >= 0 and var position)
            BattleSystem.PlaySkill(position);
    }
}

/// <summary>A side's spotlight, which flares up at the turn's hit.</summary>
public sealed class SpotLight : UIBase
{
    public required ClipPlayer anim;

    public void SpotIn() => anim.Play("Spot_In");

    public void SpotOut() => anim.Play("Spot_Out");
}
