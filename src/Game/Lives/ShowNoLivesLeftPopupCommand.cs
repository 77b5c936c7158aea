using Data.DataBaseNS;
using Nelvora.Core.Signals;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.Promotions.Runtime.Commands;
using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Nelvora.Game.Lives;

/// <summary>Offers lives to a player who has none.</summary>
/// <param name="isOutOfLives">The player wanted to play: promotions may answer first.</param>
public sealed class ShowNoLivesLeftPopupCommand(bool isOutOfLives) : PromotionConsumeDependentCommand
{
    protected override bool AbortIfPromotionIsConsumed => isOutOfLives;

    protected override void InvokeTrigger() => SignalBus.Get<OutOfLivesSignal>().Invoke();

    protected override void ExecuteAction()
    {
        if (!LifeSystemData.CanUseLives())
            UIContainer.Instance?.screenManager?.OpenScreen(NoLifesleftPopupScreen.ScreenName, new NoLivesLeftPopupScreenArguments(isOutOfLives));
    }
}
