/*
 * Ties the lobby page to its play button. Activation sets the button up for the normal game state
 * and refreshes the progress, and the ILobbyPlayButton methods pass straight on to that same
 * button. From waking until it is destroyed, the page listens to the static CollectibleArrived
 * event, and an arrival replays the one bounce sequence kept in a field, with a light vibration
 * and a sound.
 */
using Core.Event;
using Nelvora.Core;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Motion;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Screens;
using Screen = Nelvora.Game.Screens.Screen;

namespace Nelvora.Game.Lobby;

/// <summary>The lobby's main page, with the button that starts the next level.</summary>
public sealed partial class LobbyScreenLifeSystem : Screen, ILobbyPlayButton
{
    private const float BounceScale = 1.15f, BounceSeconds = 0.07f;

    private Sequence? collectibleArrivedSequence;

    public override string GetName() => ScreenManager.LobbyScreen;

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        playButton.Activate(GameState.NORMALSEQUENCE, PlayButtonOpenLocation.Lobby);
        ShowProgress();
    }

    public void ActivatePlayButton() => playButton.MakeButtonInteractable();
    public void DeactivatePlayButton() => playButton.MakeButtonUninteractable();
    public void SetPlayButtonIgnoreParentGroups(bool ignores) => playButton.SceneObject.GetOrAdd<CanvasGroup>().IgnoreParentGroups = ignores;

    protected override void OnWake()
    {
        currencyPanelVisibilitySO = new CurrencyPanelVisibilitySO(new CurrencyPanelVisibility(true, true, false, true, true, 0));
        EventManager.CollectibleArrived += OnCollectibleArrived;
    }

    /// <summary>
    /// The event is static and can outlive the page: a handler left attached would keep the page in
    /// memory and move a destroyed button.
    /// </summary>
    protected override void OnDestroy() => EventManager.CollectibleArrived -= OnCollectibleArrived;

    /// <summary>A prize that lands on the button makes it jump.</summary>
    private void OnCollectibleArrived()
    {
        // A second prize may land within the 0.14 seconds of a bounce (0.07 up to 1.15, 0.07 back
        // to 1). Stopping the running sequence first keeps two of them from scaling the button at
        // once.
        collectibleArrivedSequence?.Kill();
        var button = playButton.SceneObject.Transform;
        collectibleArrivedSequence = Move.Sequence().For(playButton.SceneObject)
            .Append(button.ScaleTo(BounceScale, BounceSeconds)).Append(button.ScaleTo(1, BounceSeconds));
        VibrationManager.VibrateLight();
        SoundManager.Instance?.PlaySoundFx(SoundFxType.LotusArrived, 0, false);
    }
}
