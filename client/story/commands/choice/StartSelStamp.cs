namespace KITRA.Adv.Commands;

/// <summary>Opens a block of stamps to answer with.</summary>
public sealed class StartSelStamp() : StartSel(Select.Info.SelectType.Stamp);
