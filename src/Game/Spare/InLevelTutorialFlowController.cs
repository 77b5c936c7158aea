/*
 * Passes level and board events on to the tutorial flow, remembering the current split and trying
 * to add a tutorial action after changes.
 */
using Nelvora.Core;
using Nelvora.Game.GameLoop;

namespace Modules.InLevelTutorialFlow;

public partial class InLevelTutorialFlowController
{
    public void OnLevelInitialized(LevelEntranceDetails levelEntranceDetails)
    {
        // Other game states leave the record of shown tutorials as it is.
        if (levelEntranceDetails.gameState == GameState.NORMALSEQUENCE)
            inlevelTutorialFlowService.ResetTutorialShown();
    }

    public void OnBoardChanged(int boardNumber) => _currentSplitNumber = boardNumber;
    public void OnSplitChangeAnimationCompleted() => TryAddInLevelTutorialGameAction(0, actionSequence: null);
    public void OnStackSizeChangedAfterHolderCalculation(int amount) => TryAddInLevelTutorialGameAction(amount, actionSequence: null);
}
