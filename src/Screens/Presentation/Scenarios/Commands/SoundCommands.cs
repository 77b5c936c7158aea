/*
 * Plays or stops a sound on the scene's SoundManager, with _useAudioClip choosing between a clip
 * and a named effect. Execute needs a manager, as Sounds throws without one, whereas Stop then
 * does nothing. StopOn serves both Stop and StopSoundCommand, so they pick the sound by the same
 * rule.
 */
using Nelvora.Engine.Audio;
using Nelvora.Game.Presentation.Sounds;

namespace Common.ScenarioEditor.ScenarioActions;

/// <summary>A named effect, or any other clip.</summary>
public abstract class SoundCommand(bool createsKeys) : ReferencingCommand
{
    public SoundFxType _soundFxType;
    public ProxyObjectSaver<SoundClip> _proxyAudioClip = new(createsKeys);
    public bool _useAudioClip;

    protected sealed override IObjectReference[] References => [_proxyAudioClip];
    protected static SoundManager Sounds => SoundManager.Instance ?? throw new InvalidOperationException("the scene has no sound manager");

    public sealed override void Stop()
    {
        if (SoundManager.Instance is { } sounds)
            StopOn(sounds);
    }

    protected void StopOn(SoundManager sounds)
    {
        if (_useAudioClip)
            sounds.StopSoundFx(_proxyAudioClip.value);
        else
            sounds.StopSoundFx(_soundFxType);
    }
}

public sealed class PlaySoundCommand(bool createsKeys = false) : SoundCommand(createsKeys)
{
    public float _volume = 1;
    public bool _looping;

    public override bool SkipDuringWarmup => true;

    public override Task Execute()
    {
        // The second argument differs between the two calls: a volume for a clip, a delay for a
        // named effect. _volume therefore counts only for clips.
        if (_useAudioClip)
            Sounds.PlaySoundFx(_proxyAudioClip.value, _volume, _looping);
        else
            Sounds.PlaySoundFx(_soundFxType, 0, _looping);
        // Holds a waiting run for the shortest pause, not for the length of the sound.
        return Pause(0);
    }
}

public sealed class StopSoundCommand(bool createsKeys = false) : SoundCommand(createsKeys)
{
    public override Task Execute()
    {
        StopOn(Sounds);
        return Pause(0);
    }
}
