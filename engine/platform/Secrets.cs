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

    /// <summary>The user's own folder is mostly called like the user.</summary>
    static readonly string home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);

    public static string Mask(string text)
    {
        var masked = Named().Replace(text, "$1***");
        return home.Length > 1 ? masked.Replace(home, "~", StringComparison.Ordinal) : masked;
    }
}
