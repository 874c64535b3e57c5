namespace KITRA.Debug;

using System.Collections;
using Engine;
using KITRA.Tutorial;

/// <summary>Walks through the guides as a screen would: arrow, message and shade first, then the pages.</summary>
public sealed class GalleryGuides : UIBase
{
    public Engine.Button? lesson, pages, help;
    public Node? lamp;

    protected override void OnCreate()
    {
        SetButtonListener(lesson, () => StartRoutine(Teach()));
        SetButtonListener(pages, () => StartRoutine(TutorialManager.OpenModal(texts, null)));
        SetButtonListener(help, () => StartRoutine(TutorialManager.OpenModal(texts, null, isHelp: true)));
    }

    static readonly List<Modal.Data> texts =
    [
        new() { imagePath = "duel_type_01_English.png", text = "A duel is three dancers against three. Pick a temper that theirs cannot ignore." },
        new() { imagePath = "tempers_02_English.png", text = "Fill the ring, then tap the lit face. Wendel calls this a plan." },
        new() { imagePath = "growth_tree_02_English.png", text = "Take a bow. Tavrin will take two." },
    ];

    IEnumerator Teach()
    {
        var isTapped = false;
        SetButtonListener(lamp?.Get<Engine.Button>(), () => isTapped = true);
        TutorialManager.CreateArrowAndFilter(lamp, -8, 8);
        if (TutorialManager.CreateMessage(null) is { } message)
        {
            message.SetPos(Message.Position.Bottom);
            yield return message.Open("This is the lamp. Nothing starts before somebody lights it.");
            yield return Wait.Until(() => isTapped);
            yield return message.Close();
        }
        TutorialManager.RemoveAll();
    }

    protected override void OnDisable() => TutorialManager.RemoveAll();
}
