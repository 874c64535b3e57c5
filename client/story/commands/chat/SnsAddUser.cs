namespace KITRA.Adv.Commands;

/// <summary>Names a member of the room; "sns_start" collects these rows.</summary>
public sealed class SnsAddUser : Base;
