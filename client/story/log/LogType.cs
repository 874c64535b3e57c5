namespace KITRA.Adv.Menu;

/// <summary>What an entry of the log is.</summary>
public enum LogType
{
    AdvText,
    AdvSelect,
    Chat,
    Phone,
}
