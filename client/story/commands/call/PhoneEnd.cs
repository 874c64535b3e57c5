namespace KITRA.Adv.Commands;

using KITRA.Tutorial;
using Sounds = Sound.Manager;

/// <summary>Hangs up, and gives music and menu back.</summary>
public sealed class PhoneEnd : Base
{
    public override IEnumerator Exec()
    {
        if (!TutorialManager.IsTutorial(TutorialType.Prologue, TutorialStep.Home1))
            Sounds.UnPauseBGM(.5f);
        if (Setting.IsPhone)
            BehaviourBase.SetActive(menu, false);
        else
            menu?.SetAdvMode();
        menu?.SetColliderEnable(true);
        if (main.CurrentPhoneVC is not { } screen)
            yield break;
        yield return screen.Close();
        if (Setting.phoneObj == null)
            screen.Node.Destroy();
        main.CurrentPhoneVC = null;
        // Left set, it would rush through the rest of the story.
        main.IsPhoneSkip = false;
    }
}
