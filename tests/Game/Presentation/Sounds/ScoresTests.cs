/*
 * Collects the clips of all effect types and music pieces, waits until they are made, and mixes
 * each through a player of its own to measure its loudness.
 */
using Nelvora.Engine.Audio;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Presentation.Sounds;

namespace Nelvora.Game.Tests.Presentation.Sounds;

public sealed class ScoresTests : IDisposable
{
    private readonly GameHost _host = new();

    public void Dispose() => _host.Dispose();

    [Fact]
    public void EveryEffectAndEveryPieceOfMusicIsHeard()
    {
        var clips = Enum.GetValues<SoundFxType>().Select(type => new GameSoundsContainer(name => SoundScores.Effects[name]).ClipOf(type)!)
            .Concat(SoundScores.Music.Names.Select(name => SoundScores.Music[name])).ToList();
        // Two types that share a clip would lower this count, so a new sound must raise the
        // number.
        Assert.Equal(52, clips.Distinct().Count());
        Assert.True(SpinWait.SpinUntil(() => clips.TrueForAll(clip => clip.Made.IsCompleted), TimeSpan.FromMinutes(1)));
        foreach (var clip in clips)
        {
            var player = new AudioPlayer();
            player.Play(clip);
            var heard = new float[SoundClip.Rate * 10];
            player.Mix(heard);
            // The peak must lie above 0.05 and not exceed 1, so a silent clip fails as well as one
            // that overshoots.
            Assert.True(heard.Max(MathF.Abs) is > 0.05f and <= 1, clip.Name);
        }
    }
}
