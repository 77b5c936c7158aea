using Nelvora.Engine.Audio;

namespace Nelvora.Game.Presentation.Sounds;

/// <summary>The players of one effect, used in turn.</summary>
public sealed class SoundFxUnit(SoundFxType type, params List<AudioSource> players) : Component
{
    /// <summary>Four decibels less, for as long as the other sound needs to be understood.</summary>
    private const float BehindOthers = 0.63f, SecondsBehind = 0.4f;

    public readonly SoundFxType soundFxType = type;
    public readonly List<AudioSource> soundPlayers = players;

    /// <summary>The minimum number of whole seconds between two plays.</summary>
    public int MinInterval;

    private int _count = 1;
    private double _lastPlayTime, _isBehindUntil;

    /// <summary>Variants are heard in turn, as the players are.</summary>
    public void Initialize(SoundClip? clip, IReadOnlyList<SoundClip> variants)
    {
        SoundClip?[] clips = [clip, .. variants];
        foreach (var (index, player) in soundPlayers.Index())
            player.Prepare(clips[index % clips.Length], loops: false);
    }

    public void Play() => PlayNext(pitch: null, volume: 1);
    public void Play(float pitch, float volume = 1) => PlayNext(pitch, volume);

    /// <summary>The delay uses real time, so it also passes while the game is paused.</summary>
    public void PlayWithDelay(float delay) => PlayLater(delay).Forget();

    /// <summary>Leaves room for another sound, with what is heard already too.</summary>
    public void StepBack()
    {
        _isBehindUntil = GameHost.Current.Clock.Now + SecondsBehind;
        foreach (var player in soundPlayers)
            player.Volume = MathF.Min(player.Volume, BehindOthers);
    }

    public void Stop()
    {
        foreach (var player in soundPlayers)
            player.Stop();
    }

    private async Task PlayLater(float delay)
    {
        await Wait.RealSeconds(delay, Token);
        Play();
    }

    private void PlayNext(float? pitch, float volume)
    {
        var now = GameHost.Current.Clock.Now;
        if (now < _lastPlayTime + MinInterval)
            return;
        var player = soundPlayers[_count % soundPlayers.Count];
        player.Pitch = pitch ?? player.Pitch;
        player.Volume = now < _isBehindUntil ? volume * BehindOthers : volume;
        player.Play();
        _lastPlayTime = now;
        _count++;
    }
}
