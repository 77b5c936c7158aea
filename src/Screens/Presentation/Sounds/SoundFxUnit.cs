using Nelvora.Engine.Audio;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Game.Presentation.Sounds;

/// <summary>The players of one effect, used in turn.</summary>
public sealed class SoundFxUnit(SoundFxType type, params List<AudioSource> players) : Component
{
    public readonly SoundFxType soundFxType = type;
    public readonly List<AudioSource> soundPlayers = players;

    /// <summary>Whole seconds that must lie between two plays.</summary>
    public int MinInterval;

    private int _count = 1;
    private float _lastPlayTime;

    public void Initialize(SoundClip? clip)
    {
        foreach (var player in soundPlayers)
            player.Prepare(clip, loops: false);
    }

    public void Play() => PlayNext(pitch: null);
    public void Play(float pitch) => PlayNext(pitch);

    /// <summary>The delay follows the device's time, so it also passes while the game stands still.</summary>
    public void PlayWithDelay(float delay) => PlayLater(delay).Forget();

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

    private void PlayNext(float? pitch)
    {
        var now = (float)GameHost.Current.Clock.Now;
        if (now < _lastPlayTime + MinInterval)
            return;
        var player = soundPlayers[_count % soundPlayers.Count];
        player.Pitch = pitch ?? player.Pitch;
        player.Play();
        _lastPlayTime = now;
        _count++;
    }
}
