using Nelvora.Engine.Audio;

namespace Nelvora.Game.Presentation.Sounds;

internal static class AudioSourceExtensions
{
    /// <summary>Sets the clip, stops an earlier sound, and stays silent.</summary>
    public static void Prepare(this AudioSource player, SoundClip? clip, bool loops)
    {
        player.Stop();
        player.Clip = clip;
        player.Loops = loops;
        player.PlaysOnWake = false;
    }
}
