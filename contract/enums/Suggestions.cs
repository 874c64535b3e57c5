namespace KITRA.Network;

/// <summary>Where a suggestion is used.</summary>
public enum SuggestionSceneType
{
    Battle = 1,
    Home,
    Tutorial,
}
