namespace KITRA.Adv.Commands;

/// <summary>A keyword without behaviour: its row is reported and passed over.</summary>
public abstract class Reserved : Base
{
    public override void SetCommand(Command cmd) =>
        throw new NotImplementedException($"row {cmd.id} of {main.scenarioCode}: \"{cmd.commandName}\" is reserved");
}

/// <inheritdoc/>
public sealed class BattleIf : Reserved;

/// <inheritdoc/>
public sealed class SetName : Reserved;

/// <inheritdoc/>
public sealed class ShareBg : Reserved;

/// <inheritdoc/>
public sealed class StartSelTime : Reserved;

/// <inheritdoc/>
public sealed class SelTime : Reserved;
