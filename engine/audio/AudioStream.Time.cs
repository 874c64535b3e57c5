namespace Engine;

using SDL;
using static SDL.SDL3;

// How sounds keep their time where no card takes them. All of it runs on the game's thread.
sealed unsafe partial class AudioStream
{
    /// <summary>A card at work takes samples many times in so many seconds.</summary>
    const double Patience = .3;

    static readonly byte[] thrownAway = new byte[32768];
    static double sinceTaken;

    /// <summary>Of the frames put in, how many had been taken at the last look.</summary>
    long taken;

    /// <summary>
    /// After each frame. Where no card takes the samples, as there is none yet or it stalls, the frame takes its share in the
    /// card's place: every sound and film keeps its time, and what waits for its end goes on.
    /// </summary>
    public static void KeepTime()
    {
        if (AudioRecorder.Current != null)
            return;
        // The sound thread does this too, but not while a card holds it up.
        AudioOutput.FeedOnce();
        lock (all)
        {
            bool isWaiting = false,
                isTaken = false;
            foreach (var stream in all)
                stream.Look(ref isWaiting, ref isTaken);
            if (isTaken)
                sinceTaken = 0;
            else if (isWaiting)
                sinceTaken += Clock.UnscaledDelta;
            if (sinceTaken < Patience)
                return;
            foreach (var stream in all)
                stream.Take(Clock.UnscaledDelta);
        }
    }

    void Look(ref bool isWaiting, ref bool isTaken)
    {
        lock (this)
        {
            if (isPaused || isOver)
                return;
            var queued = Queued;
            isWaiting |= queued > 0;
            isTaken |= put - queued != taken;
            taken = put - queued;
        }
    }

    void Take(double seconds)
    {
        lock (this)
        {
            if (isPaused || isOver)
                return;
            SDL_AudioSpec asked;
            SDL_GetAudioStreamFormat(stream, null, &asked);
            var left = (int)(seconds * asked.freq) * (int)SDL_AUDIO_FRAMESIZE(asked);
            fixed (byte* data = thrownAway)
                while (
                    left > 0 && SDL_GetAudioStreamData(stream, (nint)data, Math.Min(left, thrownAway.Length)) is > 0 and var got
                )
                    left -= got;
            taken = put - Queued;
        }
    }
}
