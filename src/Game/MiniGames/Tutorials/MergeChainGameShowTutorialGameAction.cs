/*
 * Runs one tutorial step of the merge chain game with the swipe menu off: Show disables it and
 * asks for the canvas, and OnStepComplete enables it before the base ends the action.
 */
using Nelvora.Game.Lobby.Tutorials.Flows;
using Quillfen.Nelvora.AssetManagement.Data;
using UI.ScreenNS;

namespace Quillfen.Nelvora.MergeChainGame.Runtime;

/// <summary>While a step is shown, the lobby's pages can't be changed.</summary>
public sealed class MergeChainGameShowTutorialGameAction(int priority, string tutorialStep, IAsset? tutorialAsset, string eventId)
    : ShowStepGameAction<MergeChainGameTutorialStepShownSignal>(priority, tutorialStep, tutorialAsset, eventId)
{
    protected override void Show(string step, IAsset asset)
    {
        // Comes before the canvas: if that can't open, the step may be completed at once, and a
        // later false would leave the menu off.
        SignalBus.Get<UpdateSwipeMenuEnableStatusSignal>().Invoke(false);
        SignalBus.Get<TriggerMergeChainGameTutorialCanvasSignal>().Invoke(asset, step);
    }

    protected override void OnStepComplete()
    {
        SignalBus.Get<UpdateSwipeMenuEnableStatusSignal>().Invoke(true);
        base.OnStepComplete();
    }
}
