/*
 * Shows one step of the picking game's tutorial: Show asks for the canvas and reports the step's
 * impression, while the base action does the waiting. A step without a canvas never gets to Show,
 * so it reports no impression.
 */
using Nelvora.Game.Lobby.Tutorials.Flows;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.MiniGameLiveOp.Runtime;

namespace Quillfen.Nelvora.PickingGame.Runtime;

public sealed class PickingGameShowTutorialGameAction(int priority, string tutorialStep, IAsset? tutorialStepAsset, string eventId)
    : ShowStepGameAction<PickingGameTutorialStepShownSignal>(priority, tutorialStep, tutorialStepAsset, eventId)
{
    protected override void Show(string step, IAsset asset)
    {
        SignalBus.Get<TriggerPickingGameTutorialCanvasSignal>().Invoke(asset);
        SignalBus.Get<MiniGameTutorialStepImpression>().Invoke(EventId, step);
    }
}
