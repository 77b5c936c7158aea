using Core.Signal;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;
using Quillfen.Nelvora.Login;

namespace Nelvora.Game.Screens;

public sealed class OnLoadingPanelDestroySignal : Signal;

/// <summary>Covers the start of the game: its picture, how far it is, and who plays.</summary>
public sealed partial class LoadingPanel : GameView, IEachFrame
{
    private const float FadeSeconds = 0.25f, FillSpeed = 6;

    private readonly Listeners _login = new();
    private float _progress;

    /// <summary>From 0 to 1. The bar follows softly.</summary>
    public void SetProgress(float percentage) => _progress = percentage;

    public void EachFrame() =>
        _loadingFillImage.fillAmount = float.Lerp(_loadingFillImage.fillAmount, _progress, MathF.Min(FillSpeed * GameHost.Current.Clock.UnscaledDelta, 1));

    protected override void OnWake()
    {
        SceneObject.SurvivesLoads = true;
        _playerIdDisplayer.Whole.Active = false;
        _login.Listen<OnAuthenticationFinishedSignal>(SetPlayerId);
        _login.Listen<OnProcessLoginResponseSignal>(OnLoginResponse);
        AtEnd(_login.End);
        Listen<LoadingPanelDisableSignal>(Deactivate);
    }

    protected override void OnDestroy() => SignalBus.Get<OnLoadingPanelDestroySignal>().Invoke();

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
        Motions.Current.Kill(_splashImage.SceneObject);
        _canvasGroup.FadeTo(0, FadeSeconds).Completed(SceneObject.Destroy);
    }
}
