/*
 * Drives the loading panel from waking to destruction. OnWake subscribes to two login signals and
 * to the one that dismisses the panel. The first login signal to arrive shows the player id and
 * drops both login subscriptions. Dismissal fades the panel out and destroys it, and OnDestroy
 * then announces the end to others.
 */
using Core.Signal;
using Nelvora.Core.Signals;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;
using Quillfen.Nelvora.Login;

namespace Nelvora.Game.Screens;

public sealed class OnLoadingPanelDestroySignal : Signal;

/// <summary>Covers the start of the game: its picture, how far it is, and who plays.</summary>
public sealed partial class LoadingPanel : Component
{
    private const float FadeSeconds = 0.25f;

    /// <summary>From 0 to 1.</summary>
    public void SetProgress(float percentage) => _loadingFillImage.fillAmount = percentage;

    protected override void OnWake()
    {
        SceneObject.SurvivesLoads = true;
        _playerIdDisplayer.Whole.Active = false;
        SignalBus.Get<OnAuthenticationFinishedSignal>().Subscribe(SetPlayerId);
        SignalBus.Get<OnProcessLoginResponseSignal>().Subscribe(OnLoginResponse);
        SignalBus.Get<LoadingPanelDisableSignal>().Subscribe(Deactivate);
    }

    protected override void OnDestroy()
    {
        // Often a repeat, since SetPlayerId may have unsubscribed already; the same holds for
        // Deactivate below.
        ForgetLogin();
        SignalBus.Get<LoadingPanelDisableSignal>().Unsubscribe(Deactivate);
        SignalBus.Get<OnLoadingPanelDestroySignal>().Invoke();
    }

    /// <summary>
    /// The progress itself isn't used. A named method with this signature lets ForgetLogin
    /// unsubscribe it again.
    /// </summary>
    private void OnLoginResponse(LoginProgressInfo progress) => SetPlayerId();

    /// <summary>Whichever of the two tells it first.</summary>
    private void SetPlayerId()
    {
        _playerIdDisplayer.Whole.Active = true;
        _playerIdDisplayer.Activate("loading_panel", "loading", includeTitle: true);
        ForgetLogin();
    }

    private void ForgetLogin()
    {
        SignalBus.Get<OnAuthenticationFinishedSignal>().Unsubscribe(SetPlayerId);
        SignalBus.Get<OnProcessLoginResponseSignal>().Unsubscribe(OnLoginResponse);
    }

    private void Deactivate()
    {
        // Dropped before the fade starts, so a second signal within the 0.25 seconds can't start
        // another fade and another Destroy.
        SignalBus.Get<LoadingPanelDisableSignal>().Unsubscribe(Deactivate);
        Motions.Current.Kill(_splashImage.SceneObject);
        _canvasGroup.FadeTo(0, FadeSeconds).Completed(SceneObject.Destroy);
    }
}
