namespace Nelvora.Game.Presentation.Sounds;

/// <summary>Plays the named effects, unless the player has switched sound off.</summary>
public interface ISoundManager
{
    void PlaySoundFx(SoundFxType type, float delay = 0);
    void StopSoundFx(SoundFxType type);
    void PlaySoundFxWithPitch(SoundFxType type, float pitch);
}
