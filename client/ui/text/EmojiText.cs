namespace UI;

using Engine;

/// <summary>A text that may hold small pictures and shaking passages.</summary>
public sealed partial class EmojiText : Text;
