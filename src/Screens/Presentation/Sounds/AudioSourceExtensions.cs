using Nelvora.Engine.Audio;

namespace Nelvora.Game.Presentation.Sounds;

internal static class AudioSourceExtensions
{
    /// <summary>Loaded and silent, whatever it did before.</summary>
    public static void Prepare(this AudioSource player, SoundClip? clip, bool loops)
    {
        player.Stop();
        (player.Clip, player.Loops, player.PlaysOnWake) = (clip, loops, false);
    }
}
