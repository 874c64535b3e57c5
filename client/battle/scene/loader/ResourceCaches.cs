namespace KITRA.SceneBattle.Loader;

/// <summary>What shows one character: a jointed dancer that takes every pose, or else a flat figure that only stands.</summary>
public sealed class CharaResourceCache
{
    public DancerModel? Dancer { get; set; }
    public Texture? waitPoseTex { get; set; }
}

/// <summary>What a character can be turned into.</summary>
public sealed class CharaSkillChangeResourceCache
{
    public Texture? flogTex { get; set; }
    public Texture? zombiesTex { get; set; }
    public Texture? scarecrowTex { get; set; }
}

/// <summary>The stage of one temper.</summary>
public sealed class StageResourceCache
{
    /// <summary>The path of the lit stage's template; null under the simple setting.</summary>
    public string? stagePrefab { get; set; }
    public Texture? stageCurtainTex { get; set; }
    public Texture? texturestageBg { get; set; }
}

/// <summary>The picture of a skill's cut-in; also its place alone, if somebody acts before it.</summary>
public sealed class CutInResourceCache
{
    public Texture? cutInTex { get; set; }
    public Texture? Place { get; set; }

    /// <summary>One of our students; rivals act as the dancers that they are on stage.</summary>
    public CharacterData? Person { get; set; }

    /// <summary>The temper that the skill is acted in: a motion of the student, and what flies about.</summary>
    public string Act { get; set; } = "";
}
