namespace KITRA.Adv.Commands;

/// <summary>Where the two ways of a condition meet.</summary>
public sealed class Endif : Base;
