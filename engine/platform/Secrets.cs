namespace Engine;

using System.Text.RegularExpressions;

/// <summary>Takes out of a text what must not stand in a log.</summary>
public static partial class Secrets
{
    // A name, then : or =, then a quoted or plain value. Quotes inside JSON texts come with backslashes.
    [GeneratedRegex(
        """((?:session_?id|auth_?code|term_?id|passw(?:or)?d|secret|token|signature|signature_items|receipt|cookie|authorization|takeover\w*|credential)\\*["']?\s*[:=]\s*)(\\*"(?:[^"\\]|\\(?!"))*\\*"|(?:(?:basic|bearer)\s+)?[^\s&,;"'}\]]+)""",
        RegexOptions.IgnoreCase
    )]
    private static partial Regex Named();

    public static string Mask(string text) => Named().Replace(text, "$1***");
}
