namespace Nelvora.Game.Presentation.Sounds;

/// <summary>Music that replaces a level's song for a while: when time runs out, while a question waits, and while a win is counted.</summary>
public sealed partial class MusicManager : IEachFrame
{
    /// <summary>If no further second is counted within this time, the player has time again.</summary>
    private const double LongestSecond = 1.3;
    private const float HandOverSeconds = 0.25f, LossSeconds = 2.4f;

    /// <summary>The duration of the fanfare, including the end of its last chord.</summary>
    private const float FanfareSeconds = 4.2f, AfterFanfareFade = 0.5f;

    /// <summary>Each of them begins with a tune.</summary>
    private const int PartsOfTheLobbysSong = 4;

    private readonly MusicPlayerUnit _momentMusic;
    private bool _standsIn;
    private double _standsInUntil;
    private int _moment;

    /// <summary>Call it with each second that is counted aloud. Each second is one bar of this piece.</summary>
    public void Hurry()
    {
        var nextSecond = GameHost.Current.Clock.UnscaledNow + LongestSecond;
        if (_standsIn)
            _standsInUntil = Math.Max(_standsInUntil, nextSecond);
        else
            StandIn("hurryMusic", nextSecond);
    }

    /// <summary>The last goal has been swallowed: a drum roll leads to the fanfare, however long that takes.</summary>
    public void Rejoice() => StandIn("joyMusic", double.PositiveInfinity);

    /// <summary>The level is lost, unless the player accepts an offer. There is no time limit for that.</summary>
    public void FollowLoss() => After(LossSeconds, () =>
    {
        _momentMusic.Initialize(SoundScores.Music["questionMusic"]);
        FadeInIfOn(_momentMusic);
    }).Forget();

    /// <summary>Prizes are counted to the song that is heard at home, from the beginning of a tune that is nearest to where it was left.</summary>
    public void FollowFanfare() => After(FanfareSeconds, () =>
    {
        if (lobbyMusicPlayer.musicPlayer is { IsPlaying: false, Clip: { } song } player)
            player.Position =
                MathF.Round(player.Position / song.Seconds * PartsOfTheLobbysSong) % PartsOfTheLobbysSong * song.Seconds / PartsOfTheLobbysSong;
        EndMoment();
        FadeInIfOn(lobbyMusicPlayer, AfterFanfareFade);
    }).Forget();

    public void EachFrame()
    {
        if (_standsIn && GameHost.Current.Clock.UnscaledNow > _standsInUntil)
            ContinueGameMusic();
    }

    /// <summary>Replaces the level's song at once. The first beat of the new piece covers the last one of the song.</summary>
    private void StandIn(string piece, double until)
    {
        if (!isMusicOn || !(_standsIn || gameMusicPlayerUnit.musicPlayer.IsPlaying))
            return;
        EndMoment();
        _standsIn = true;
        _standsInUntil = until;
        gameMusicPlayerUnit.FadeOut(HandOverSeconds);
        _momentMusic.Initialize(SoundScores.Music[piece]);
        _momentMusic.Play();
    }

    private async Task After(float seconds, Action play)
    {
        var moment = ++_moment;
        await Wait.RealSeconds(seconds, Token);
        if (moment == _moment)
            play();
    }

    private void EndStandIn()
    {
        if (_standsIn)
            EndMoment();
    }

    /// <summary>Also cancels a moment that hasn't begun yet.</summary>
    private void EndMoment()
    {
        _moment++;
        _standsIn = false;
        _momentMusic.FadeOut(HandOverSeconds);
    }
}
