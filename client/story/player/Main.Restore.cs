/*
 * Brings the stage into line with ChapterData, in the order background, characters, sound, item
 * windows, chat and phone, each step waiting for the one before. Where the data names no music,
 * windows or open view, these are stopped or closed, whereas an empty background id leaves the
 * background as it is. Chat and phone views are opened and closed by command handlers, which
 * Create makes and which run without a row.
 */
using System.Collections;
using Engine;
using Sound;
using Sounds = Sound.Manager;

namespace KITRA.Adv;

public sealed partial class Main
{
    /// <summary>Rebuilds the stage from <see cref="ChapterData"/>.</summary>
    public IEnumerator Restore()
    {
        if (ChapterData.bg.currentBgId != "" && PlaySetting.bgManager is { } backgrounds)
            yield return backgrounds.Load(loader, ChapterData.bg.currentBgId, 0);
        if (PlaySetting.charaManager is { } stage)
            yield return RestoreCharacters(stage);
        yield return RestoreSound(ChapterData.sound);
        // An empty picture matches each window, so this closes them all whatever the position.
        if (ChapterData.itemWindows.Count == 0)
            yield return ItemOff("", WindowStillPos.Invalid);
        foreach (var window in ChapterData.itemWindows)
            yield return ItemOn(window.image, window.size, window.depth, window.pos);

        // A view that is already open is kept, and SnsStart runs only when there is none; the
        // phone below follows the same rule.
        if (!ChapterData.sns.bVisible)
            yield return Create<Commands.SnsEnd>().Exec();
        else if (CurrentSnsTalkVC == null)
            yield return Create<Commands.SnsStart>().Exec();
        if (!ChapterData.phone.bVisible)
            yield return Create<Commands.PhoneEnd>().Exec();
        else if (CurrentPhoneVC == null)
            yield return Create<Commands.PhoneStart>().Exec();
    }

    /// <summary>A handler that runs without a row; the caller fills its fields.</summary>
    public T Create<T>()
        where T : Commands.Base, new()
    {
        var handler = new T();
        handler.Init(this);
        return handler;
    }

    IEnumerator RestoreCharacters(CharacterManager stage)
    {
        foreach (var character in stage.GetAll())
        {
            // A character without saved data keeps its own. One that is in, both in the data and
            // on the stage, is left untouched, motions included.
            var data = ChapterData.character.Get(character.CharaData.id) ?? character.CharaData;
            if (data.isIn && !character.IsIn)
            {
                yield return stage.On(data.id, data);
                stage.PlayMotion(data.id, data.faceMotionName, data.gestureMotionName, data.postureMotionName, data.arm);
            }
            else if (!data.isIn)
                yield return character.Out(true);
        }
    }

    IEnumerator RestoreSound(Data.Sound sound)
    {
        // An empty name means no music. With no loader, WithClip gets null and whatever plays goes
        // on.
        if (sound.currentBgm == "")
            Sounds.StopBGM(0, false);
        else
            yield return WithClip(loader?.LoadBgm(sound.currentBgm), clip =>
                Sounds.PlayBGM(sound.currentBgm, clip, BgmFadeType.CutInOut, 0, sound.bBgmLoop)
            );
        foreach (var (id, isOn) in sound.loopSes)
            if (isOn)
                yield return WithClip(loader?.LoadSe(id), clip => Sounds.PlaySE(id, clip, true));
            else
                Sounds.StopSE(id);
    }

    /// <summary>Waits for a sound and plays it, unless it failed to load or the play is aborting by then.</summary>
    internal IEnumerator WithClip(AssetBundles.Operation? load, Action<AudioClip> play)
    {
        if (load == null)
            yield break;
        yield return load;
        if (!IsCommandAbort && load.GetAsset<AudioClip>() is { } clip)
            play(clip);
    }
}
