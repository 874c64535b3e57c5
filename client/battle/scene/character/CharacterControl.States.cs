namespace KITRA.SceneBattle.Character;

using Engine;
using KITRA.SceneBattle.Loader;
using Effect = KITRA.Data.CardDataManager.PassiveSkillType;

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
        PlayWait();
        SetActive(states.paralysisEffectObj, true);
    }

    /// <summary>Shows or ends one of the states that last while their passive skill does.</summary>
    public void SetState(Effect state, bool isOn)
    {
        if (!CanMove)
            return;
        if (isOn)
            ParalysisStop();
        switch (state)
        {
            case Effect.frog or Effect.zombies or Effect.scarecrow:
                Transform(state, isOn);
                break;
            case Effect.sleep:
                isSleep = isOn;
                SetActive(states.sleepEffect, isOn);
                SetActive(states.eyeMask, isOn);
                break;
            case Effect.berserker:
                SetActive(states.berserkerEffect, isOn);
                break;
            case Effect.poison:
                SetActive(states.poisonEffect, isOn);
                break;
            case Effect.blackout:
                SetActive(states.piyoriEffect, isOn);
                break;
            case Effect.Confusion:
                SetActive(states.panicEffect, isOn);
                break;
        }
        if (isOn && state is Effect.sleep or Effect.blackout or Effect.scarecrow)
            PlayWait();
    }

    void Transform(Effect state, bool isOn)
    {
        // Another transformation may have taken this one's place already.
        if (isOn == (shape == state))
            return;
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
        SetActive(changeEffect, true);
        changeEffect?.Stop();
        changeEffect?.Play("Kemuri");
    }

    /// <summary>Shows a flat figure in the dancer's place; null brings back the dancer.</summary>
    void ShowShape(Texture? picture)
    {
        picture ??= resource?.waitPoseTex;
        UIBase.SetTexture(charaImage, picture);
        SetActive(charaImage, picture != null);
        SetActive(motion.figure, picture == null);
    }

    void ParalysisStop() => SetActive(states.paralysisEffectObj, false);

    void StopState()
    {
        states.HideAll();
        isSleep = false;
        if (shape is { } shown)
            Transform(shown, false);
    }
}
