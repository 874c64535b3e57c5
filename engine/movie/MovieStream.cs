namespace Engine;

using SkiaSharp;

/// <summary>Pictures and sound of a movie from one place on. A new place needs a new stream.</summary>
abstract class MovieStream : IDisposable
{
    /// <summary>Why no more will come, null if all is well.</summary>
    public virtual string? Failure => null;

    /// <summary>The picture whose time has come, null if the last one still stands. The caller disposes it.</summary>
    public abstract SKImage? Take(double time);

    /// <summary>Whether playing can go on without waiting. An ended stream is ready.</summary>
    public abstract bool IsReady { get; }

    /// <summary>Nothing comes after this time.</summary>
    public abstract bool HasEnded(double time);

    /// <summary>So far it is loaded.</summary>
    public abstract double LoadedTo { get; }

    /// <summary>The time whose sound is heard now, null if the pictures alone set the pace.</summary>
    public virtual double? SoundTime => null;

    public virtual bool Paused
    {
        set { }
    }
    public virtual float Gain
    {
        set { }
    }

    public abstract void Dispose();
}
