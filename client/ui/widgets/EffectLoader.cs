namespace KITRA.Common.Effect;

using VemraUtil;

/// <summary>Gives a particle effect a downloaded picture.</summary>
public sealed class EffectLoader : BehaviourSingleton<EffectLoader>
{
    /// <summary>The callback runs only if the picture arrives.</summary>
    public static void LoadTexture(Particles? effectObj, string? textureName, Action? loaded_act = null)
    {
        if (!effectObj.Exists() || string.IsNullOrEmpty(textureName))
            return;
        GeneralImageManager.Load(
            "Effect/" + textureName,
            texture =>
            {
                if (texture == null || !effectObj.Exists())
                    return;
                effectObj.Texture = new Sprite(textureName, texture);
                loaded_act?.Invoke();
            },
            GeneralImageManager.LoadType.LoadOrDownload,
            LoadTagGenerator.TagNameHome,
            true,
            null
        );
    }
}
