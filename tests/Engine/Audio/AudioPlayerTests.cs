/*
 * Plays clips of one constant value and checks the position, loudness and end of their voices.
 * Time passes in two ways: _host.Run moves the game's clock, and _player.Mix fills a buffer with
 * the next samples. xUnit makes a new instance for each test, so host and player start fresh.
 */
using Nelvora.Engine.Audio;
using Nelvora.Engine.Hosting;

namespace Nelvora.Engine.Tests.Audio;

public sealed class AudioPlayerTests : IDisposable
{
    private readonly GameHost _host = new();
    private readonly AudioPlayer _player;
    /// <summary>
    /// Left and right samples alternate, so Rate * 2 values last one second. As they are all the
    /// same, a single mixed sample tells the loudness.
    /// </summary>
    private readonly SoundClip _second = new("second", [.. Enumerable.Repeat(0.5f, SoundClip.Rate * 2)]);

    public AudioPlayerTests() => _player = _host.Part<AudioPlayer>();
    public void Dispose() => _host.Dispose();

    [Fact]
    public void WithoutASoundCardSoundsRunOnTheGamesClock()
    {
        // At pitch 2 the clip lasts half a second, so after 0.75 seconds it is over while the
        // others still play.
        var (once, loop, high) = (_player.Play(_second), _player.Play(_second, loops: true), _player.Play(_second, pitch: 2));
        _host.Run(0.75f);
        Assert.Equal((0.75f, true), (MathF.Round(once.Position, 2), high.HasEnded));
        loop.Pause();
        _host.Run(1);
        Assert.Equal((true, false), (once.HasEnded, loop.HasEnded));
        Assert.Equal(0.75f, loop.Position, 0.03f);
        // The pause has kept the loop at 0.75. Half a second more makes 1.25, which wraps round to
        // 0.25.
        loop.Resume();
        _host.Run(0.5f);
        Assert.Equal(0.25f, loop.Position, 0.04f);
    }

    [Fact]
    public void OneSoundThreeTimesAtOnceIsHardlyLouder()
    {
        var quiet = new SoundClip("quiet", [.. Enumerable.Repeat(0.2f, SoundClip.Rate)]);
        for (var i = 0; i < 3; i++)
            _player.Play(quiet);
        var heard = new float[4000];
        _player.Mix(heard);
        // One voice alone gives 0.2 and three simply added would give 0.6.
        Assert.InRange(heard[^1], 0.21f, 0.32f);
        var before = heard[^1];
        // A little later it plays at full volume.
        _player.Play(quiet);
        _player.Mix(heard);
        Assert.Equal(before + 0.2f, heard[^1], 0.01f);
    }

    [Fact]
    public void AVoiceThatIsSetToItsEndPlaysNothingMore()
    {
        var voice = _player.Play(_second);
        voice.Position = _second.Seconds;
        _player.Mix(new float[4]);
        Assert.True(voice.HasEnded);
    }

    [Fact]
    public void AFadeEndsTheVoiceAndTheMasterSilencesAll()
    {
        var voice = _player.Play(_second, loops: true);
        var heard = new float[2000];
        _player.Mix(heard);
        // The last sample is read, which leaves the player the whole buffer for a gradual change
        // of volume.
        Assert.Equal(0.5f, heard[1999], 0.01f);
        _player.MasterVolume = 0;
        _player.Mix(heard);
        Assert.Equal(0, heard[1999], 0.01f);
        // The master volume is still 0, and this voice has to be heard in spite of it.
        var always = _player.Play(_second, isHeardAlways: true);
        _player.Mix(heard);
        Assert.Equal(0.5f, heard[1999], 0.01f);
        always.Stop();
        // With stop the voice ends after the fade. The count of 0 below also needs the other voice
        // to be gone.
        voice.FadeTo(0, 0.3f, stop: true);
        _host.Run(0.5f);
        Assert.Equal((true, 0), (voice.HasEnded, _player.VoiceCount));
    }

    [Fact]
    public void ASoundThatMakesRoomForOthersHasEnded()
    {
        var oldest = _player.Play(_second);
        // With the first voice these are 49, one more than the player keeps, and the oldest has to
        // give way.
        for (var i = 0; i < 48; i++)
            _player.Play(_second);
        Assert.Equal((true, 48), (oldest.HasEnded, _player.VoiceCount));
    }

    [Fact]
    public void ALoopThatHasFadedAwayCanBeStopped()
    {
        var loop = _player.Play(_second, loops: true);
        // Without stop the loop goes on silently, and Stop must still end it at volume 0.
        loop.FadeTo(0, 0.1f);
        _host.Run(0.2f);
        Assert.False(loop.HasEnded);
        loop.Stop();
        _host.Run(0.1f);
        Assert.True(loop.HasEnded);
    }
}
