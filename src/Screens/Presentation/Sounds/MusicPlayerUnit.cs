using Nelvora.Engine.Audio;
using Nelvora.Engine.Motion;

namespace Nelvora.Game.Presentation.Sounds;

/// <summary>One channel of music, which always loops, and fades in and out.</summary>
public sealed partial class MusicPlayerUnit(AudioSource musicPlayer) : Component
{
    private const float Silence = 0.02f, StopSeconds = 1;

    public readonly AudioSource musicPlayer = musicPlayer;
    public float musicVolume = 0.4f;
    public float fadeTime = 1;

    private Movement? _musicFadeTweener;

    public void Initialize(SoundClip? clip) => musicPlayer.Prepare(clip, loops: true);
    public void FadeIn(float seconds)
    {
        if (musicPlayer.Clip == null)
            return;
        // Music that is still audible fades in from its present volume.
        var now = musicPlayer.IsPlaying ? musicPlayer.Volume : 0;
        musicPlayer.Volume = now;
        Continue();
        Fade(now, musicVolume, seconds, musicPlayer.Pause);
    }

    public void FadeOut() => FadeOut(fadeTime);
    public void FadeOut(float seconds) => Fade(musicPlayer.Volume, 0, seconds, musicPlayer.Pause);

    /// <summary>Fades out from full volume, whatever the volume was. The next start begins from the song's beginning.</summary>
    public void Stop() => Fade(musicVolume, 0, StopSeconds, musicPlayer.Stop);

    public void Play()
    {
        if (musicPlayer.Clip == null)
            return;
        _musicFadeTweener?.Kill();
        musicPlayer.Volume = musicVolume;
        Continue();
    }

    private void Continue()
    {
        if (!musicPlayer.IsPlaying)
            musicPlayer.Play();
    }

    private void Fade(float start, float end, float duration, Action silenced)
    {
        _musicFadeTweener?.Kill();
        musicPlayer.Volume = start;
        _musicFadeTweener = Move.Value(start, end, duration, volume => musicPlayer.Volume = volume).For(SceneObject).Completed(() =>
        {
            if (musicPlayer.Volume < Silence)
                silenced();
        });
    }
}
