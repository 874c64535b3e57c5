namespace Engine;

/// <summary>Keys by their meaning in the user's keyboard layout; letters and digits in alphabetic order.</summary>
public enum Key : byte
{
    None,
    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    D0, D1, D2, D3, D4, D5, D6, D7, D8, D9,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
    Enter, Escape, Backspace, Tab, Space, Insert, Delete, Home, End, PageUp, PageDown,
    Left, Right, Up, Down,
    Shift, Control, Alt, Command,
    Minus, Plus, Comma, Period, Slash, Other,
}

/// <summary>Modifier keys held while an event came.</summary>
[Flags]
public enum KeyModifiers : byte { None = 0, Shift = 1, Control = 2, Alt = 4, Command = 8 }
