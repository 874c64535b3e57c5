namespace KITRA.Option.Inherit;

/// <summary>A masked field for the transfer password.</summary>
public sealed class PasswordView : UIBase
{
    public const int Shortest = 6,
        Longest = 20;

    public required TextInput inputField;

    public string Password => inputField.Value;

    public static bool IsValid(string password) =>
        password.Length is >= Shortest and <= Longest && password.All(char.IsAsciiLetterOrDigit);

    /// <summary>Empties the field; stars in it show that a password is already set.</summary>
    public void Init(bool hasPassword, Action onChanged)
    {
        inputField.Limit = Longest;
        inputField.Masked = true;
        inputField.Changed.Clear();
        inputField.Value = "";
        inputField.Changed.Add(_ => onChanged());
        SetText(inputField.Placeholder, hasPassword ? "********" : "");
    }
}
