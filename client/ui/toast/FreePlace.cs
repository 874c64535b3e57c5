namespace KITRA.Common;

using System.Numerics;
using global::Common.Modal;
using KITRA.SceneQuest.Coma;
using KITRA.SceneQuest.UI.Event;
using VemraUtil.Scene;

/// <summary>
/// Where a bar of 392 x 72 covers no control, counter, face or speech on the present screen: its corner from the screen's
/// upper left one. Notices and short messages share it, one at a time.
/// </summary>
public readonly record struct FreePlace(Vector2 Corner, bool IsAtFoot = false)
{
    static readonly FreePlace onTitle = new(new(136, -16)),
        betweenLevelAndAp = new(new(320, -16)),
        aboveStarsAndKeys = new(new(48, -576), IsAtFoot: true),
        besideEventsStars = new(new(256, -656), IsAtFoot: true),
        aboveSpeaker = new(new(48, -16)),
        atVisitsFoot = new(new(48, -576));

    public static FreePlace Now =>
        ModalBlur.IsAnyOpen || EventTopModalSetting.IsOpenEventTopModal
            ? onTitle
            : SceneManager.CurrentSceneId switch
            {
                SceneId.SceneHome => betweenLevelAndAp,
                SceneId.SceneQuest when ComaDataManager.QuestCode == SceneQuest.SceneQuest.MainQuest => aboveStarsAndKeys,
                SceneId.SceneQuest => besideEventsStars,
                SceneId.SceneLogin => aboveSpeaker,
                SceneId.SceneTouch => atVisitsFoot,
                _ => onTitle,
            };
}
