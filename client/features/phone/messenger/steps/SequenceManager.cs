namespace KITRA.SceneChat.Sequence;

using KITRA.Util.Sequence;

/// <summary>The steps of the messenger.</summary>
public enum Sequence
{
    RoomList,
    Talk,
    History,
    Invalid,
}

/// <summary>Runs the messenger's steps and notes the present one for a restore.</summary>
public sealed class SequenceManager : SequenceManagerBase<SceneChat>
{
    public SequenceManager() =>
        seqs = new()
        {
            [(int)Sequence.RoomList] = typeof(SequenceRoomList),
            [(int)Sequence.Talk] = typeof(SequenceTalk),
            [(int)Sequence.History] = typeof(SequenceHistory),
        };

    public override void Start(SceneChat _scene)
    {
        if (_scene.topObj.GetItem(_scene.PlayStartCollectionId) is { } room)
            Start(_scene, (int)Sequence.Talk, new OptionTalk { scenarioCode = room.ScenarioCode, topItemVC = room });
        else
            Start(_scene, (int)Sequence.RoomList, null);
    }

    public override void Execute(int seq, SequenceOptionBase? _option)
    {
        // A way out of a room runs on the scene loader and may end after the app has gone.
        if (!scene.Exists())
            return;
        scene.state.seq = seq;
        scene.state.sequenceOption = _option;
        base.Execute(seq, _option);
    }
}
