namespace Nelvora.Game.Presentation.Sounds;

public partial class MusicPlayerUnit
{
    /// <summary>Goes on where it was paused.</summary>
    public void FadeIn() => FadeIn(fadeTime);

    public void Pause() => FadeOut();

    public void StartMusic()
    {
        musicPlayer.Stop();
        FadeIn();
    }
}
