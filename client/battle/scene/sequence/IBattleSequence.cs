namespace KITRA.SceneBattle.Sequence;

/// <summary>One state of the battle scene. Its main step runs again and again until it switches the state.</summary>
public interface IBattleSequence
{
    IEnumerator UpdateEnter()
    {
        yield break;
    }

    IEnumerator UpdateMain()
    {
        yield break;
    }

    IEnumerator UpdateLeave()
    {
        yield break;
    }
}
