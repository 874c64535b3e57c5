using SkiaSharp;

namespace Engine;

/// <summary>A way of drawing: its shader's name, a main texture and numbers by name.</summary>
public sealed class Material(string shader)
{
    readonly Dictionary<string, float> numbers = [];

    public string Shader => shader;
    public SKImage? MainTexture { get; set; }
    public float this[string name] { get => numbers.GetValueOrDefault(name); set => numbers[name] = value; }
}
