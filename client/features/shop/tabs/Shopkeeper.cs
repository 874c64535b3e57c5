/*
 * Makes the shopkeeper laugh and cheer for a moment after a shop dialog raises its Acknowledged
 * event. He listens only between OnEnable and OnDisable, and each event starts Rejoice through
 * OnAcknowledged. Rejoice waits, plays face and posture through Play, and ends by setting the face
 * to neutral.
 */
namespace KITRA.Shop.UI;

using TimelineType = global::VemraUtil.Emote.EmotePlayerBase.TimelineType;

/// <summary>Keddo behind his counter. He cheers for whoever has bought something.</summary>
public sealed class Shopkeeper : UIBase
{
    const int KeddoId = 2;

    /// <summary>Until the dialog and its blur have gone.</summary>
    const float DialogSeconds = .25f;
    const float JoySeconds = 2;

    public required LayeredCharacter person;
    Routine? joy;

    protected override void OnCreate() =>
        CoroutineManager.StartCoroutineByInstance(global::KITRA.Emote.Loader.LoadCharacter(person, KeddoId, 1, true, true, ""));

    protected override void OnEnable() => Modal.ModalGetSet.Acknowledged += OnAcknowledged;

    protected override void OnDisable() => Modal.ModalGetSet.Acknowledged -= OnAcknowledged;

    void OnAcknowledged()
    {
        // Stopped before the next one starts, so an earlier routine can't turn the face neutral in
        // the middle of the new cheer.
        joy?.Stop();
        joy = StartRoutine(Rejoice());
    }

    IEnumerator Rejoice()
    {
        yield return Wait.Seconds(DialogSeconds);
        try
        {
            Play(TimelineType.FACIAL, "laugh");
            Play(TimelineType.POSTURE, "cheer");
            yield return Wait.Seconds(JoySeconds);
        }
        finally
        {
            Play(TimelineType.FACIAL, "neutral");
        }
    }

    void Play(TimelineType type, string label)
    {
        if (person.Exists())
            global::VemraUtil.Emote.EmotePlayerBase.PlayTimeLineByOrderType(person, type, label);
    }
}
