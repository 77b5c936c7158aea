using Core.Signal;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;
using Quillfen.Nelvora.Login;

namespace Nelvora.Game.Screens;

/// <summary>Nobody in the game hears it.</summary>
public sealed class OnLoadingPanelDestroySignal : Signal;

/// <summary>Covers the start of the game: its picture, how far it is, and who plays.</summary>
public sealed partial class LoadingPanel : GameView, IEachFrame
{
    private const float FadeSeconds = 0.25f, FillSpeed = 6;

    /// <summary>What follows the last news of the progress is the scene's own part. Between two news the bar creeps on, but never far ahead of them.</summary>
    private const float PartTold = 0.45f, Ahead = 0.06f, AlmostFull = 0.98f, Drift = 0.35f;

    private readonly Listeners _login = new();
    private float _progress;
    private bool _isOver;

    /// <summary>From 0 to 1. The bar follows softly.</summary>
    public void SetProgress(float percentage) => _progress = percentage;

    public void EachFrame()
    {
        if (_isOver)
            return;
        GameHost.Current.IsHurried = true;
        var (seconds, fill) = (GameHost.Current.Clock.UnscaledDelta, _loadingFillImage.fillAmount);
        fill = float.Lerp(fill, MathF.Max(fill, _progress * PartTold), MathF.Min(FillSpeed * seconds, 1));
        var limit = _progress < 1 ? _progress * PartTold + Ahead : AlmostFull;
        _loadingFillImage.fillAmount = float.Lerp(fill, MathF.Max(fill, limit), MathF.Min(Drift * seconds, 1));
    }

    protected override void OnWake()
    {
        SceneObject.SurvivesLoads = true;
        _playerIdDisplayer.Whole.Active = false;
        _login.Listen<OnAuthenticationFinishedSignal>(SetPlayerId);
        _login.Listen<OnProcessLoginResponseSignal>(OnLoginResponse);
        AtEnd(_login.End);
        Listen<LoadingPanelDisableSignal>(Deactivate);
    }

    protected override void OnDestroy()
    {
        GameHost.Current.IsHurried = false;
        SignalBus.Get<OnLoadingPanelDestroySignal>().Invoke();
    }

    private void OnLoginResponse(LoginProgressInfo progress) => SetPlayerId();

    /// <summary>Whichever of the two tells it first.</summary>
    private void SetPlayerId()
    {
        _playerIdDisplayer.Whole.Active = true;
        _playerIdDisplayer.Activate("loading_panel", "loading", includeTitle: true);
        _login.End();
    }

    private void Deactivate()
    {
        SignalBus.Get<LoadingPanelDisableSignal>().Unsubscribe(Deactivate);
        (_isOver, _loadingFillImage.fillAmount, GameHost.Current.IsHurried) = (true, 1, false);
        Motions.Current.Kill(_splashImage.SceneObject);
        _canvasGroup.FadeTo(0, FadeSeconds).Completed(SceneObject.Destroy);
    }
}
