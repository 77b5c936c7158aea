namespace Nelvora.Game.Presentation.Sounds;

/// <summary>Hands everything on to the scene's sound manager; without one there is nothing to hear.</summary>
public sealed class SoundManagerWrapper : ISoundManager
{
    public void PlaySoundFx(SoundFxType type, float delay = 0) => SoundManager.Instance?.PlaySoundFx(type, delay, isLooping: false);
    public void StopSoundFx(SoundFxType type) => SoundManager.Instance?.StopSoundFx(type);
    public void PlaySoundFxWithPitch(SoundFxType type, float pitch) => SoundManager.Instance?.PlaySoundFxWithPitch(type, pitch);
}
