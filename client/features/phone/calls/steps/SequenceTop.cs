namespace KITRA.ScenePhone.Sequence;

using KITRA.Phone;
using KITRA.Tutorial;
using KITRA.Util.Sequence;

/// <summary>The phone's tabs.</summary>
public sealed class SequenceTop : SequenceBase<ScenePhone>
{
    public static bool IsGuided => TutorialManager.IsTutorialLess(TutorialType.Prologue, TutorialStep.Adv1_2);

    public override IEnumerator Execute()
    {
        if (scene is not { topVC: { } top, header: { } header })
            yield break;
        top.OnPlayHistory = row =>
        {
            NextSeq((int)Sequence.Calling, new OptionCalling { charaNo = row.CharaNo, scenarioCode = row.ScenarioCode });
            TutorialManager.RemoveAll();
        };
        top.OnSelectPhoneBook = charaId => NextSeq((int)Sequence.CallList, new OptionCallList { charaId = charaId });
        top.UpdateHistoryBadge();
        header.OnHome = UnlessGuided(scene.SetReturnHome);
        header.OnPrevApp = UnlessGuided(scene.SetReturnPrevApp);
        header.OnBondsList = UnlessGuided(() => BondsListToggle.ViewBondsList(top.BondsList, header.BondsListButton));
        header.SetTop();

        if (option.prevSeq == (int)Sequence.CallList)
        {
            top.anmInOut.In();
            yield return scene.callListVC.anmInOut.Out();
            scene.callListVC.Node.Active = false;
        }
        // After the guided call the prologue takes over, so its lesson must not begin again.
        if (!IsGuided || option.prevSeq == (int)Sequence.Calling)
        {
            SetTouchEnable(true);
            yield break;
        }
        yield return Wait.Until(() => scene.IsIntroFinished);
        top.SetTutorial23_8();
        SetTouchEnable(true);
        yield return Lesson.Ask(null, "TUTORIAL_MESSAGE_23_08_3");
    }

    static Action UnlessGuided(Action action) =>
        () =>
        {
            if (!IsGuided)
                action();
        };

    public override void Exit()
    {
        scene.topVC.OnPlayHistory = null;
        scene.topVC.OnSelectPhoneBook = null;
        scene.header.OnBondsList = null;
        SetTouchEnable(false);
    }
}
