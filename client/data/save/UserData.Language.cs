namespace KITRA.Data;

public partial class UserData
{
    partial void LanguageChanged() => App.Language.Follow();
}
