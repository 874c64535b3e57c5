namespace Engine;

using System.Numerics;

/// <summary>Something with a size of its own, such as a text: groups and size fitters ask for it.</summary>
public interface ILayoutSize
{
    /// <summary>The size it would like in so much width; infinity asks for its natural width.</summary>
    Vector2 PreferredSize(float width);
}
