namespace Tests.EngineTests;

using Engine;
using SDL;
using Shouldly;
using Xunit;

public class SoundPlayerTests
{
    // One second: a sine of amplitude 0.5 at 192/8192 of the sample rate on the left, nothing on the right.
    static readonly byte[] tone = ReadTone();

    readonly AudioClip clip = AudioClip.Read("tone", tone)!;
    readonly SoundPlayer player;

    public SoundPlayerTests()
    {
        FrameLoop.Reset();
        player = Node.Create("Sound").Add<SoundPlayer>();
        player.Clip = clip;
    }

    static byte[] ReadTone()
    {
        using var stream = typeof(SoundPlayerTests).Assembly.GetManifestResourceStream("tone.ogg")!;
        var bytes = new byte[stream.Length];
        stream.ReadExactly(bytes);
        return bytes;
    }

    int FramesUntilSilent(int most = 200)
    {
        var frames = 0;
        for (; player.IsPlaying && frames < most; frames++)
            FrameLoop.Run(1);
        return frames;
    }

    [Fact]
    public void A_clip_plays_for_its_length_and_pauses_in_between()
    {
        player.Play();
        player.IsPlaying.ShouldBeTrue();
        FrameLoop.Run(20);
        player.Pause();
        player.IsPlaying.ShouldBeFalse();
        FrameLoop.Run(100);
        player.Time.ShouldBe(20 / 60.0, .001);
        player.Resume();
        FramesUntilSilent().ShouldBeInRange(40, 41);

        player.Loop = true;
        player.Play();
        FrameLoop.Run(150);
        player.Time.ShouldBe(.5, .001);
        player.Loop = false;
        FramesUntilSilent().ShouldBeInRange(30, 31);
    }

    [Fact]
    public void A_clip_starts_in_its_middle_runs_faster_and_loops_from_where_its_file_says()
    {
        player.Play(.75);
        FramesUntilSilent().ShouldBeInRange(15, 16);
        player.Speed = 2;
        player.Play();
        FramesUntilSilent().ShouldBeInRange(30, 31);

        var tagged = (byte[])tone.Clone();
        var comment = "encoder=Lavc libvorbis"u8;
        "LOOPSTART=22050"u8.CopyTo(tagged.AsSpan(tagged.AsSpan().IndexOf(comment)));
        player.Speed = 1;
        player.Loop = true;
        player.Clip = AudioClip.Read("with an introduction", tagged);
        player.Play();
        FrameLoop.Run(75);
        player.Time.ShouldBe(.75, .001);
    }

    [Fact]
    public void Where_no_sound_card_takes_it_a_sound_still_ends_in_time()
    {
        SDL3.SDL_SetHint(SDL3.SDL_HINT_AUDIO_DRIVER, "none"u8);
        Host.Current = new WatchedHost();
        try
        {
            SpinWait.SpinUntil(() => clip.IsReadyAt(clip.Seconds), 5000).ShouldBeTrue();
            player.Play();
            FrameLoop.Run(50);
            player.IsPlaying.ShouldBeTrue();
            FramesUntilSilent().ShouldBeInRange(10, 30);
        }
        finally
        {
            Host.Current = null;
        }
    }

    [Fact]
    public void One_shots_count_as_playing_and_overlap()
    {
        player.Clip = null;
        player.Play();
        player.IsPlaying.ShouldBeFalse();
        player.PlayOneShot(null);
        player.IsPlaying.ShouldBeFalse();
        player.PlayOneShot(clip);
        FrameLoop.Run(30);
        player.PlayOneShot(clip);
        FramesUntilSilent().ShouldBeInRange(60, 61);
    }

    [Fact]
    public void A_hidden_or_destroyed_player_is_silent()
    {
        player.Play();
        player.Node.Active = false;
        player.IsPlaying.ShouldBeFalse();
        player.Play();
        player.Node.Active = true;
        player.IsPlaying.ShouldBeFalse();
        player.Play();
        player.Node.Destroy();
        player.IsPlaying.ShouldBeFalse();
        player.Play();
        player.IsPlaying.ShouldBeFalse();
    }

    [Theory]
    [InlineData(SpectrumWindow.Rectangular, 4096)]
    [InlineData(SpectrumWindow.Triangle, 4096)]
    [InlineData(SpectrumWindow.Hamming, 1024)]
    [InlineData(SpectrumWindow.Hanning, 1024)]
    [InlineData(SpectrumWindow.Blackman, 512)]
    [InlineData(SpectrumWindow.BlackmanHarris, 4096)]
    public void The_spectrum_shows_a_tone_at_its_place_whatever_the_volume(SpectrumWindow window, int size)
    {
        player.Volume = .1f;
        player.Play();
        var values = new float[size];
        player.GetSpectrum(values, 0, window); // the first look has the clip decoded
        FrameLoop.Run(30);

        player.GetSpectrum(values, 0, window);
        var peak = Array.IndexOf(values, values.Max());
        peak.ShouldBe(192 * size / 4096);
        values[peak].ShouldBe(.5f, .02f);
        values[peak + 20].ShouldBeLessThan(.01f);

        player.GetSpectrum(values, 1, window);
        values.Max().ShouldBeLessThan(.001f);
        player.Stop();
        player.GetSpectrum(values, 0, window);
        values.Max().ShouldBe(0);
    }

    [Fact]
    public void Damaged_sounds_are_told_and_never_hold_anybody_up()
    {
        var lines = new List<string>();
        Log.Sink = (_, line) => lines.Add(line);
        AudioClip.Read("empty", []).ShouldBeNull();
        AudioClip.Read("text", "no sound at all"u8.ToArray()).ShouldBeNull();
        lines.Count.ShouldBe(2);

        byte[] broken = [.. tone];
        broken.AsSpan(5000, 500).Fill(0xAA);
        player.Clip = AudioClip.Read("broken", broken);
        player.Play();
        player.GetSamples(new float[64]);
        FramesUntilSilent().ShouldBeInRange(60, 61);
    }
}
