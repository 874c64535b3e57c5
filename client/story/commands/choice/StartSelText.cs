namespace KITRA.Adv.Commands;

/// <summary>Opens a block of written answers.</summary>
public sealed class StartSelText() : StartSel(Select.Info.SelectType.Text);
