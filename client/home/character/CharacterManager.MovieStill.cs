/*
 * Loads a card's moving still, keeps it animated and releases it again. LoadCharaStill swaps the
 * picture and its lines, then starts two routines: one steps through the animations, the other
 * moves the lips with the voice. Both are tied to the loaded picture and have to be stopped before
 * it is exchanged. They share the current animation kind, which also decides which lines fit.
 */
namespace KITRA.SceneHome.Character;

using KITRA.SceneHome.CSV;
using KITRA.Util.Still;
using Kind = KITRA.Util.Still.StillUtil.AnimationKind;

public sealed partial class CharacterManager
{
    /// <summary>The card whose moving still is loaded, and which of its two prints.</summary>
    string? preStillCardCode;
    /// <summary>
    /// Belongs with the card code: unloading needs both to name the right data.
    /// </summary>
    int stillVariant;
    Routine? stillLipCoroutine,
        stillAnimCoroutine;
    Kind nowMovieStillAnim;

    public static IEnumerator LoadCharaStill(string cardCode, int stillType, int charaId, string collectionCode)
    {
        if (instance is not { } person)
            yield break;
        // Types 5 to 8 are the card's second print, and do the same as 1 to 4.
        var variant = stillType is >= 5 and <= 8 ? 1 : 0;
        // The list is repeated for as long as the still is shown. Type 6, for example, gives the
        // second print with Wait, A, Wait, A; a type outside 2 to 4 and 6 to 8 only waits.
        Kind[] animes = stillType switch
        {
            2 or 6 => [Kind.Wait, Kind.A],
            3 or 7 => [Kind.Wait, Kind.B],
            4 or 8 => [Kind.Wait, Kind.A, Kind.Wait, Kind.B],
            _ => [Kind.Wait],
        };
        person.isMovieStill = true;
        person.isStill = false;
        if (person.preStillCardCode != cardCode || person.stillVariant != variant)
            person.ReleaseMovieStill();
        // Needed even when the same card is loaded again, because the release above is skipped
        // then.
        person.StopStillRoutines();
        // Until the code is set again below, PlayAppearCharacterProc does not fade the still in
        // and IsPlayReaction does not count it as shown. It has to follow the release, which still
        // reads the old code.
        person.preStillCardCode = null;
        yield return StillUtil.LoadStillDataCharaAndBGL(
            cardCode,
            person.moveStillObj,
            person.ImageStillObj,
            variant,
            "",
            true,
            true,
            true
        );
        yield return HomeCsvManager.LoadCharacterMovieStillCsv(charaId, collectionCode, lines => person.stillLinesOfKey = lines);
        person.characterId = charaId;
        person.preStillCardCode = cardCode;
        person.stillVariant = variant;
        // The model's data goes only after the still and its lines have arrived.
        UnloadCharacter();
        person.stillLipCoroutine = person.StartRoutine(person.StillLip());
        person.stillAnimCoroutine = person.StartRoutine(person.MovieStillAnim(person.moveStillObj.StillChara, animes));
    }

    /// <summary>
    /// The routines stop first, so that they do not animate a picture whose data is gone. A second
    /// call unloads nothing, as the code is null by then.
    /// </summary>
    void ReleaseMovieStill()
    {
        StopStillRoutines();
        if (preStillCardCode != null)
            StillUtil.UnloadStillData(preStillCardCode, stillVariant);
        preStillCardCode = null;
    }

    void StopStillRoutines()
    {
        stillLipCoroutine?.Stop();
        stillAnimCoroutine?.Stop();
        // Otherwise lines for animation A or B would go on fitting after the cycle has ended.
        nowMovieStillAnim = Kind.Wait;
    }

    void LeaveMovieStill()
    {
        isMovieStill = false;
        ReleaseMovieStill();
        moveStillObj.Node.Active = false;
        SetActive(ImageStillObj, false);
    }

    void SetStillAlpha(float alpha)
    {
        moveStillObj.StillChara?.Alpha = alpha;
        ImageStillObj?.StillChara?.Alpha = alpha;
    }

    IEnumerator MovieStillAnim(AnimatedStill? chara, Kind[] animes)
    {
        if (animes is [Kind.Wait])
        {
            // The track loops by itself, so no routine has to stay alive for it.
            StillUtil.SetAnimation(chara, Kind.Wait, true);
            yield break;
        }
        while (true)
        {
            foreach (var kind in animes)
            {
                if (StillUtil.SetAnimation(chara, kind, false) is not { } entry)
                    yield break;
                entry.MixTime = 0;
                nowMovieStillAnim = kind;
                // Waits at least one frame even if the entry is complete at once, so the endless
                // loop cannot block the game.
                do yield return null;
                while (!entry.IsComplete);
            }
        }
    }

    /// <summary>Moves the lips while a voice plays, unless an action has taken over the face.</summary>
    IEnumerator StillLip()
    {
        var chara = moveStillObj.StillChara;
        var isLipOn = false;
        while (chara is { Node.Active: true })
        {
            var isSpeaking = Sound.Manager.CurrentVoiceSource is { IsPlaying: true };
            if (isLipOn && (!isSpeaking || nowMovieStillAnim != Kind.Wait))
            {
                StillUtil.SetEmptyAnimation(chara, StillUtil.GetTrack(Kind.Lip), 0);
                isLipOn = false;
                // Sits out the rest of the voice, so that the lips do not start again in mid-line
                // when the cycle comes back to Wait.
                yield return Wait.While(static () => Sound.Manager.CurrentVoiceSource is { IsPlaying: true });
            }
            else if (isSpeaking && !isLipOn)
            {
                StillUtil.SetAnimation(chara, Kind.Lip, true);
                isLipOn = true;
            }
            yield return null;
        }
    }
}
