namespace KITRA.Adv.Commands;

/// <summary>Names a place that "jump" can go to.</summary>
public sealed class Label : Base;
