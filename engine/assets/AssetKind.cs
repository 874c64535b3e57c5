namespace Engine;

/// <summary>What an asset of a package is; one name may stand for several kinds.</summary>
public enum AssetKind : byte
{
    /// <summary>Plain bytes.</summary>
    Data,

    /// <summary>UTF-8 text: tables, JSON, scripts.</summary>
    Text,

    /// <summary>Encoded sound (OGG Vorbis).</summary>
    Sound,
    Font,

    /// <summary>A whole picture as it lies in memory.</summary>
    Texture,

    /// <summary>Part of a texture with its size, margins and nine-slice edges.</summary>
    Sprite,

    /// <summary>A layered character: its parts and their meshes.</summary>
    Character,

    /// <summary>A jointed figure: its parts and joints.</summary>
    Skeleton,
}
