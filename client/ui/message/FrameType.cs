namespace KITRA.Adv;

/// <summary>How a message is meant: said, thought, shouted, or told by the stage.</summary>
public enum FrameType
{
    Normal,
    Psychological,
    Shout,
    StageDirection,
}
