namespace KITRA.Tutorial;

using global::Common.Modal;

/// <summary>What points the way in a screen: at most one of each kind.</summary>
public static class Guides
{
    static Arrow? arrowObj,
        arrow2Obj;
    static Message? messageObj;
    static Filter? filterObj;
    static Modal? goTutorialModal;

    extension(TutorialManager)
    {
        public static bool IsMessageOpen => messageObj.Exists() && messageObj.IsOpen;

        /// <summary>One that is there already keeps its place.</summary>
        public static Arrow? CreateArrow(Node? parent) => Create(ref arrowObj, "Tutorial/Arrow_Tutorial", parent);

        public static Arrow? CreateArrow2(Node? parent) => Create(ref arrow2Obj, "Tutorial/Arrow_Tutorial2", parent);

        public static Message? CreateMessage(Node? parent) => Create(ref messageObj, "Tutorial/Message_Tutorial", parent);

        /// <summary>Shades the screen; only these places stay lit and take touches.</summary>
        public static Filter? CreateFilter(params Node?[] transforms)
        {
            var filter = Create(ref filterObj, "Tutorial/Attention_Tutorial", null);
            filter?.SetUnmask(transforms);
            return filter;
        }

        public static void CreateArrowAndFilter(Node? filterTarget, float offsetX, float offsetY)
        {
            if (CreateFilter(filterTarget) is not { } filter || CreateArrow(null) is not { } arrow)
                return;
            arrow.Node.SetParent(filter.Node, keepWorld: true);
            arrow.Node.SetLayerOfTree(filter.Node.Layer);
            arrow.Node.Scale = new(1);
            arrow.SetTarget(filterTarget, offsetX, offsetY);
        }

        public static void RemoveArrows()
        {
            Take(ref arrowObj)?.Leave();
            Take(ref arrow2Obj)?.Leave();
        }

        public static void RemoveAll()
        {
            RemoveArrows();
            Take(ref messageObj)?.Leave();
            Take(ref filterObj)?.Leave();
        }

        // ---- pages

        /// <summary>The introduction to a screen: shown on the first visit, while no notice may slide in.</summary>
        public static IEnumerator IntroduceOnce(TutorialType screen)
        {
            if (!TutorialManager.IsTutorial(screen, TutorialStep.Start))
                yield break;
            using (new Hold(Off.Notices))
                yield return OpenModal(screen, TutorialStep.Start, null);
            TutorialManager.SetTutorialStep(screen, TutorialStep.EndIntroTutorial, true);
        }

        /// <summary>Shows the pages that the master data has for a step, and waits until they are closed.</summary>
        public static IEnumerator OpenModal(
            TutorialType tutorialType,
            TutorialStep tutorialStep,
            Node? parent,
            bool isHelp = false,
            bool isUseHelp = false
        )
        {
            var tutorial = ResponseCache.MetaGetData?.GetTutorialsByTutorialType((int)tutorialType);
            var texts = tutorial?.step.FirstOrDefault(step => step.no == (int)tutorialStep)?.text;
            if (texts is not { Length: > 0 })
                yield break;
            yield return OpenModal(
                [
                    .. texts
                        .OrderBy(text => text.page)
                        .Select(text => new Modal.Data
                        {
                            imagePath = $"{tutorial!.code}_{text.page:00}_{SaveData.Language}.png",
                            text = text.message,
                        }),
                ],
                parent,
                isHelp,
                isUseHelp
            );
        }

        public static IEnumerator OpenModal(List<Modal.Data> datas, Node? parent, bool isHelp = false, bool isUseHelp = false)
        {
            if (datas.Count == 0 || Create(ref goTutorialModal, "Tutorial/Modal_Tutorial", parent) is not { } dialog)
                yield break;
            // The phone's frame would lie over the pages.
            var restorePhoneFrame = BlurBelow.MoveFrameBehind?.Invoke();
            yield return dialog.Open(datas, isHelp, isUseHelp);
            if (goTutorialModal == dialog)
                CloseModal();
            restorePhoneFrame?.Invoke();
        }

        /// <summary>Takes the pages away at once; who waits for them goes on.</summary>
        public static void CloseModal() => Take(ref goTutorialModal)?.Node.Destroy();
    }

    static T? Create<T>(ref T? guide, string template, Node? parent)
        where T : Component =>
        guide.Exists() ? guide : guide = Templates.Has(template) ? Templates.Load<T>(template, parent) : null;

    /// <summary>The next one will be new.</summary>
    static T? Take<T>(ref T? guide)
        where T : Component
    {
        var taken = guide.Exists() ? guide : null;
        guide = null;
        return taken;
    }
}
