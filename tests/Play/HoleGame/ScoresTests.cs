/*
 * Mixes the game's sounds into arrays instead of playing them aloud, and measures the samples.
 * Made waits until a clip is ready, Heard mixes one clip alone, and Mix runs a player frame by
 * frame while a callback adds sounds. The arrays hold two values for each moment, one per channel,
 * so lengths are doubled and indices are halved when they become times.
 */
using Nelvora.Engine.Audio;
using Nelvora.Engine.Hosting;
using Nelvora.Game.HoleGame.Hole;
using Nelvora.Game.Presentation.Sounds;

namespace Nelvora.Game.Tests.Presentation.Sounds;

/// <summary>Checks the game's sounds for faults that players would hear.</summary>
public sealed class ScoresTests : IDisposable
{
    /// <summary>
    /// The number of samples per channel in one frame at 60 frames a second.
    /// </summary>
    private const int Frame = SoundClip.Rate / 60;
    private const float MusicVolume = 0.7f;

    private readonly GameHost _host = new();

    public void Dispose() => _host.Dispose();

    [Fact]
    public void NoSoundIsSilentClippedOrCutOff()
    {
        var sounds = new GameSoundsContainer(name => SoundScores.Effects[name]);
        var clips = Enum.GetValues<SoundFxType>().SelectMany(type => sounds.VariantsOf(type).Prepend(sounds.ClipOf(type)!))
            .Concat(SoundScores.Music.Names.Select(name => SoundScores.Music[name])).ToList();
        // Several sound types may share a clip, so each clip is counted once. The number must be
        // changed whenever a sound is added or removed.
        Assert.Equal(58, clips.Distinct().Count());
        foreach (var clip in clips)
        {
            var heard = Heard(clip);
            var peak = heard.Max(MathF.Abs);
            Assert.True(peak is > 0.05f and < 0.9f, $"{clip.Name} goes up to {peak}");
            // The first eight values are four moments in two channels. With a peak of 0.5 they
            // must stay below 0.05. Music, which is played in loops below, is exempt.
            Assert.True(heard[..8].Max(MathF.Abs) < peak / 10 || SoundScores.Music.Names.Contains(clip.Name), $"{clip.Name} begins with a click");
            // This looks at the stretch from 20 to 10 milliseconds before the end, because Rate /
            // 25 values are Rate / 50 moments in two channels. A sound that is still loud there
            // has not died away.
            Assert.True(
                heard[^(SoundClip.Rate / 25)..^(SoundClip.Rate / 50)].Max(MathF.Abs) < peak / 10 || SoundScores.Music.Names.Contains(clip.Name),
                $"{clip.Name} ends too soon");
        }
    }

    [Theory]
    [InlineData("buttonDown")]
    [InlineData("tileClick")]
    [InlineData("coinArrived")]
    public void SoundsForTouchesStartAtOnce(string name)
    {
        var heard = Heard(SoundScores.Effects[name]);
        // The index is halved for the two channels and divided by the rate to give seconds. If no
        // sample is loud enough, the index is -1 and the negative time fails the check as well.
        Assert.InRange(Array.FindIndex(heard, sample => MathF.Abs(sample) > 0.05f) / 2f / SoundClip.Rate, 0, 0.015f);
    }

    /// <summary>Twelve things a second are swallowed, goals are reached, the hole grows, and things explode.</summary>
    [Fact]
    public void TenBusySecondsStayClearAndTheMusicStaysBelowThem()
    {
        var (player, melody) = (new AudioPlayer(), new SwallowMelody());
        player.Play(Made(SoundScores.Music["inLevelMusic2024"]), MusicVolume, loops: true);
        player.Play(Made(SoundScores.Music["atmosphere"]), MusicVolume, loops: true);
        // The music is measured alone first. The same player then goes on with it, so the second
        // mix contains music and effects together.
        var music = Loudness.Of(Mix(player, 10, static _ => { }));
        var all = Mix(player, 10, frame =>
        {
            // Every fifth of 60 frames makes twelve a second. Nothing is played when the melody
            // gives no pitch.
            if (frame % 5 == 0 && melody.Next(frame / 60f) is { } pitch)
                player.Play(Made(SoundScores.Effects["tileClick"]), pitch: pitch);
            foreach (var (name, pause) in (ReadOnlySpan<(string, int)>)[
                ("extraSlotActivation", 150), ("timeBaseBonusMilestoneReached", 200), ("planeExplode", 290)])
            {
                // A pause of 150 plays the sound at frames 149, 299, 449 and 599, so none of these
                // sounds starts in frame 0.
                if (frame % pause == pause - 1)
                    player.Play(Made(SoundScores.Effects[name]));
            }
        });
        // Louder sounds would be cut off by the sound card, and crackle.
        Assert.InRange(all.Max(MathF.Abs), 0.3f, 0.89f);
        Assert.InRange(Loudness.Of(all) - music, 5, 14);
    }

    /// <summary>
    /// The callback runs before its frame is mixed, so a sound that it starts is already heard in
    /// that frame.
    /// </summary>
    private static float[] Mix(AudioPlayer player, int seconds, Action<int> eachFrame)
    {
        var heard = new float[seconds * 60 * Frame * 2];
        for (var frame = 0; frame < seconds * 60; frame++)
        {
            eachFrame(frame);
            player.Mix(heard.AsSpan(frame * Frame * 2, Frame * 2));
        }
        return heard;
    }

    /// <summary>
    /// A new player keeps other sounds out. The clip must be ready before its length is read, since
    /// the array is made exactly that long.
    /// </summary>
    private static float[] Heard(SoundClip clip)
    {
        var (player, heard) = (new AudioPlayer(), new float[Made(clip).Frames * 2]);
        player.Play(clip);
        player.Mix(heard);
        return heard;
    }

    /// <summary>
    /// Waits up to a minute for a clip and fails the test after that. It returns the same clip so
    /// that calls can be nested.
    /// </summary>
    private static SoundClip Made(SoundClip clip)
    {
        Assert.True(SpinWait.SpinUntil(() => clip.Made.IsCompleted, TimeSpan.FromMinutes(1)));
        return clip;
    }
}
