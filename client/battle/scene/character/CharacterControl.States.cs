namespace KITRA.SceneBattle.Character;

using KITRA.SceneBattle.Loader;
using Effect = KITRA.Network.PassiveSkillType;

public sealed partial class CharacterControl
{
    /// <summary>The transformation that is shown, if any.</summary>
    Effect? shape;
    bool isSleep;

    /// <summary>The dancer is transformed or asleep, and strikes no poses.</summary>
    public bool isImageChange => shape != null || isSleep;

    /// <summary>Lasts until the next dance or state.</summary>
    public void Paralysis()
    {
        if (!CanMove)
            return;
        states.paralysisEffectObj.Active = true;
        motion.IsTrembling = true;
        PlayWait();
    }

    public void Flog(bool isOn) => Transform(Effect.frog, isOn);

    public void Zombies(bool isOn) => Transform(Effect.zombies, isOn);

    public void Scarecrow(bool isOn)
    {
        Transform(Effect.scarecrow, isOn);
        if (isOn)
            PlayWait();
    }

    public void Berserker(bool isOn) => ShowMark(states.berserkerEffect, isOn);

    public void Poison(bool isOn) => ShowMark(states.poisonEffect, isOn);

    public void Confusion(bool isOn) => ShowMark(states.panicEffect, isOn);

    public void Sleep(bool isOn)
    {
        isSleep = isOn && CanMove;
        ShowMark(states.sleepEffect, isOn);
        ShowMark(states.eyeMask, isOn);
        if (isOn)
            PlayWait();
    }

    public void Blackout(bool isOn)
    {
        ShowMark(states.piyoriEffect, isOn);
        if (isOn)
            PlayWait();
    }

    void ShowMark(Node? mark, bool isOn)
    {
        if (isOn)
            ParalysisStop();
        SetActive(mark, isOn && CanMove);
    }

    void Transform(Effect state, bool isOn)
    {
        // Another transformation may have taken this one's place already.
        if (isOn == (shape == state) || (isOn && !CanMove))
            return;
        if (isOn)
            ParalysisStop();
        shape = isOn ? state : null;
        var shapes = BattleLoader.GetCharaResourceSkill(BattleCards.CharaId(isPlayer, BattleCards.At(isPlayer, posId)!));
        ShowShape(
            shape switch
            {
                Effect.frog => shapes?.flogTex,
                Effect.zombies => shapes?.zombiesTex,
                Effect.scarecrow => shapes?.scarecrowTex,
                _ => null,
            }
        );
        changeEffect.Node.Active = true;
        changeEffect.Stop();
        changeEffect.Play("Kemuri");
    }

    /// <summary>Shows a flat figure in the dancer's place; null brings back the dancer.</summary>
    void ShowShape(Texture? picture)
    {
        picture ??= resource?.waitPoseTex;
        charaImage.Texture = picture;
        charaImage.Node.Active = picture != null;
        motion.figure.Node.Active = picture == null;
    }

    void ParalysisStop()
    {
        states.paralysisEffectObj.Active = false;
        motion.IsTrembling = false;
    }

    void StopState()
    {
        states.HideAll();
        motion.IsTrembling = false;
        isSleep = false;
        if (shape is { } shown)
            Transform(shown, false);
    }
}
