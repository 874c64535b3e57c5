namespace KITRA.Adv;

/// <summary>One row of a script: a keyword and its arguments.</summary>
public sealed class Command
{
    public const int ArgNum = 7;

    /// <summary>The row's position plus one; rows below 1 are passed over.</summary>
    public int id;
    public string commandName = "";
    public string?[] args = new string?[ArgNum];
    public int jumpId;
    public int choiceNumber;
    public int choiceWordNumber;

    /// <summary>The row has run ahead of its turn, so the loop passes over it.</summary>
    public bool IsExecuted { get; set; }

    /// <summary>The argument at an index; empty if it is missing.</summary>
    public string Arg(int index) => args.ElementAtOrDefault(index) ?? "";

    public bool Equal(Command? c) =>
        c != null
        && id == c.id
        && commandName == c.commandName
        && jumpId == c.jumpId
        && choiceNumber == c.choiceNumber
        && choiceWordNumber == c.choiceWordNumber
        && Enumerable.Range(0, ArgNum).All(i => Arg(i) == c.Arg(i));

    public override string ToString()
    {
        var cells = Enumerable.Range(0, ArgNum).Select(i => args.ElementAtOrDefault(i)?.Replace("\u001F", "<br>") ?? "null");
        return $"{id},{commandName},{string.Join(',', cells)}, cond={jumpId}, choice={choiceNumber}, word={choiceWordNumber}";
    }
}
