namespace KITRA.Common;

/// <summary>The frame with the game's name that is shown only in shared pictures; they have its size.</summary>
public sealed class ShareLogo : BehaviourBase;
