namespace Nelvora.Game.Presentation.Sounds;

/// <summary>Effects for code that gets its services injected.</summary>
public interface ISoundManager
{
    void PlaySoundFx(SoundFxType soundFxType, float delay);
    void StopSoundFx(SoundFxType soundFxType);
    void PlaySoundFxWithPitch(SoundFxType soundFxType, float pitchValue);
}

/// <summary>Hands everything on to the scene's sound manager; without one there is nothing to hear.</summary>
public sealed class SoundManagerWrapper : ISoundManager
{
    public void PlaySoundFx(SoundFxType soundFxType, float delay) => SoundManager.Instance?.PlaySoundFx(soundFxType, delay, isLooping: false);
    public void StopSoundFx(SoundFxType soundFxType) => SoundManager.Instance?.StopSoundFx(soundFxType);
    public void PlaySoundFxWithPitch(SoundFxType soundFxType, float pitchValue) => SoundManager.Instance?.PlaySoundFxWithPitch(soundFxType, pitchValue);
}
