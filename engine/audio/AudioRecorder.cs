namespace Engine;

using SDL;
using static SDL.SDL3;

/// <summary>Takes the sound card's place: mixes what would be heard, a frame's length at a time, into a WAV file.</summary>
public sealed unsafe class AudioRecorder
{
    public const int Rate = 44100;
    const int HeadLength = 44,
        Channels = 2;

    /// <summary>Gets each frame's samples, left and right in turn: the music, and all the rest.</summary>
    public delegate void Listener(ReadOnlySpan<float> music, ReadOnlySpan<float> rest);

    readonly Dictionary<nint, bool> streams = [];
    readonly BinaryWriter file;
    float[] music = [],
        rest = [],
        part = [];
    double since,
        due;

    public static AudioRecorder? Current { get; private set; }

    public Listener? Heard { get; set; }

    AudioRecorder(string path) => file = new(File.Create(path));

    /// <summary>Begins before the first sound; the file is complete when the game has ended.</summary>
    public static void Start(string path)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        Current = new(path);
        Current.WriteHead(0);
        Host.Quitting += Current.Close;
    }

    internal void Add(SDL_AudioStream* stream, bool isMusic)
    {
        var spec = new SDL_AudioSpec
        {
            format = SDL_AUDIO_F32,
            channels = Channels,
            freq = Rate,
        };
        SDL_SetAudioStreamFormat(stream, null, &spec);
        lock (streams)
            streams[(nint)stream] = isMusic;
    }

    internal void Remove(SDL_AudioStream* stream)
    {
        lock (streams)
            streams.Remove((nint)stream);
    }

    /// <summary>After each frame.</summary>
    public void Update()
    {
        due += (Clock.UnscaledTime - since) * Rate;
        since = Clock.UnscaledTime;
        var length = (int)due * Channels;
        due -= (int)due;
        if (music.Length != length)
            (music, rest, part) = (new float[length], new float[length], new float[length]);
        Array.Clear(music);
        Array.Clear(rest);
        AudioOutput.FeedAll();
        lock (streams)
            foreach (var (stream, isMusic) in streams)
                Mix((SDL_AudioStream*)stream, isMusic ? music : rest);
        for (var i = 0; i < length; i++)
            file.Write((short)(Math.Clamp(music[i] + rest[i], -1, 1) * short.MaxValue));
        Heard?.Invoke(music, rest);
    }

    void Mix(SDL_AudioStream* stream, float[] into)
    {
        int got;
        fixed (float* data = part)
            got = SDL_GetAudioStreamData(stream, (nint)data, part.Length * sizeof(float)) / sizeof(float);
        for (var i = 0; i < got; i++)
            into[i] += part[i];
    }

    void WriteHead(int length)
    {
        const int bytesAFrame = Channels * sizeof(short);
        file.Write("RIFF"u8);
        file.Write(HeadLength - 8 + length);
        file.Write("WAVEfmt "u8);
        file.Write(16);
        file.Write((short)1); // plain samples
        file.Write((short)Channels);
        file.Write(Rate);
        file.Write(Rate * bytesAFrame);
        file.Write((short)bytesAFrame);
        file.Write((short)16);
        file.Write("data"u8);
        file.Write(length);
    }

    void Close()
    {
        var length = (int)file.BaseStream.Length - HeadLength;
        file.Seek(0, SeekOrigin.Begin);
        WriteHead(length);
        file.Dispose();
    }
}
