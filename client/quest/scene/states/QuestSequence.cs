namespace KITRA.SceneQuest.Sequence;

using KITRA.Sale;
using static KITRA.SceneQuest.SceneQuest;

/// <summary>A state of the quest scene. Entering and leaving may take frames; in between it is updated once a frame.</summary>
public interface IBaseSceneQuestSequence
{
    IEnumerator Enter();

    /// <summary>The only step that may ask for the next state.</summary>
    void Update();

    IEnumerator Exit();
}

/// <summary>Base of the states: most of them have nothing to do on leaving.</summary>
public abstract class QuestSequence(SceneQuest scene) : IBaseSceneQuestSequence
{
    protected readonly SceneQuest mainScene = scene;

    public abstract IEnumerator Enter();

    public abstract void Update();

    public virtual IEnumerator Exit()
    {
        yield break;
    }

    /// <summary>Shows the sales that the last duel opened, once; then the caller refreshes what a purchase may have changed.</summary>
    protected static IEnumerator ShowTriggeredSales(Action refresh)
    {
        var sales = Option.guerillaSales;
        if (!QuestTutorial.IsOver || sales.Length == 0)
            yield break;
        Option.ResetGuerillaSales();
        yield return GuerillaSaleController.Execute(sales);
        refresh();
    }
}
