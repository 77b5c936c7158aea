using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Game.Presentation.Sounds;

/// <summary>What is heard for a while instead of a level's song: time that runs out, a question that waits, a win that is counted.</summary>
public sealed partial class MusicManager : IEachFrame
{
    /// <summary>So long after one counted second the next must have come, or there is time again.</summary>
    private const double LongestSecond = 1.3;
    private const float HandOverSeconds = 0.25f, FanfareSeconds = 2.4f, LossSeconds = 3;

    private readonly MusicPlayerUnit _momentMusic;
    private bool _isHurrying;
    private double _hurriesUntil;
    private int _moment;

    /// <summary>With each second that is counted aloud: they are the bars of this piece.</summary>
    public void Hurry()
    {
        _hurriesUntil = GameHost.Current.Clock.UnscaledNow + LongestSecond;
        if (_isHurrying || !isMusicOn)
            return;
        EndMoment();
        _isHurrying = true;
        gameMusicPlayerUnit.FadeOut(HandOverSeconds);
        _momentMusic.Initialize(SoundScores.Music["hurryMusic"]);
        _momentMusic.Play();
    }

    /// <summary>The level is lost, unless the player takes an offer: he may think as long as he likes.</summary>
    public void FollowLoss() => After(LossSeconds, () =>
    {
        _momentMusic.Initialize(SoundScores.Music["questionMusic"]);
        FadeInIfOn(_momentMusic);
    }).Forget();

    /// <summary>Prizes are counted to the song that is heard at home.</summary>
    public void FollowFanfare() => After(FanfareSeconds, PlayLobbyMusic).Forget();

    public void EachFrame()
    {
        if (_isHurrying && GameHost.Current.Clock.UnscaledNow > _hurriesUntil)
            ContinueGameMusic();
    }

    private async Task After(float seconds, Action play)
    {
        var moment = ++_moment;
        await Wait.RealSeconds(seconds, Token);
        if (moment == _moment)
            play();
    }

    private void EndHurry()
    {
        if (_isHurrying)
            EndMoment();
    }

    /// <summary>Also one that was still to come.</summary>
    private void EndMoment()
    {
        _moment++;
        _isHurrying = false;
        _momentMusic.FadeOut(HandOverSeconds);
    }
}
