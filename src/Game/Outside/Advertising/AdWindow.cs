using Nelvora.Engine.Audio;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Screens;
using Quillfen.ScenarioEditor;

namespace Nelvora.Game.Outside.Advertising;

/// <summary>Fills the screen for some seconds. Before a player leaves a video early, it warns that there is no reward then.</summary>
public sealed partial class AdWindow : Component, IEachFrame, IClosedByBackKey
{
    public const int Seconds = 10;

    private const int AboveAll = 190;
    private const float MusicVolume = 0.4f;

    private readonly bool _paysReward;
    private float _secondsLeft = Seconds;
    private int _shownSeconds;

    /// <summary>The video was watched to its end. Raised before <see cref="Closed"/>.</summary>
    public event Action? Earned;
    public event Action? Closed;

    private bool IsOver => _secondsLeft <= 0;

    public void EachFrame()
    {
        if (IsOver || _question.Active || GameHost.Current.IsPaused)
            return;
        _secondsLeft -= GameHost.Current.Clock.UnscaledDelta;
        _progress.fillAmount = 1 - MathF.Max(_secondsLeft, 0) / Seconds;
        if (IsOver)
            End();
        else
            ShowSeconds((int)MathF.Ceiling(_secondsLeft));
    }

    public void OnExitButtonDown()
    {
        if (_question.Active)
            Stay();
        else
            Leave();
    }

    protected override void OnWake()
    {
        var canvas = SceneObject.Get<Canvas>()!;
        canvas.OverrideSorting = true;
        canvas.Layer = SortingLayers.Curtain;
        canvas.Order = AboveAll;
        ShowSeconds(Seconds);
        PlayMusic();
        EscapeCommandManager.Cover(this);
        AtEnd(() => EscapeCommandManager.Uncover(this));
    }

    /// <summary>Plays as long as the scene. The game behind it is silent.</summary>
    private void PlayMusic()
    {
        if (MusicManager.Instance is { isMusicOn: true })
            SceneObject.Add(new AudioSource { Clip = SoundScores.Music["videoMusic"], Volume = MusicVolume, IsHeardAlways = true }).Play();
    }

    private void ShowSeconds(int seconds)
    {
        if (seconds == _shownSeconds)
            return;
        _shownSeconds = seconds;
        _words.SetLocalization(_paysReward ? "AD_PRIZE_IN" : "AD_GOES_ON_IN", _paysReward ? "Your prize in {0}" : "On with the game in {0}", seconds);
    }

    private void End()
    {
        _words.SetLocalization(_paysReward ? "Your prize is waiting!" : "Thank you for watching!", "");
        _endScenario.ExecuteSafe();
    }

    private void Leave()
    {
        if (_paysReward && !IsOver)
            _askScenario.ExecuteSafe();
        else
            Close();
    }

    private void Stay() => _question.Active = false;

    /// <summary>The prize comes when the player sees the game again: it would fly unseen behind this window.</summary>
    private void Close()
    {
        SceneObject.Active = false;
        SceneObject.Destroy();
        if (_paysReward && IsOver)
            Earned?.Invoke();
        Closed?.Invoke();
    }
}
