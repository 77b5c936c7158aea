using Data.DataBaseNS;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.Promotions.Runtime.Commands;
using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Nelvora.Game.Lives;

/// <param name="isOutOfLives">True if the popup opened because the player wanted to play.</param>
public sealed class NoLivesLeftPopupScreenArguments(bool isOutOfLives) : ScreenArguments
{
    public bool IsOutOfLives => isOutOfLives;
}

/// <summary>Offers lives to a player who has none, or wants more.</summary>
/// <param name="isOutOfLives">The player can't play, so promotions may make an offer first.</param>
public sealed class ShowNoLivesLeftPopupCommand(bool isOutOfLives) : PromotionConsumeDependentCommand
{
    public const string PopupName = "NoLifesleftPopupScreen";

    protected override bool AbortIfPromotionIsConsumed => isOutOfLives;

    protected override void InvokeTrigger() => SignalBus.Get<OutOfLivesSignal>().Invoke();

    protected override void ExecuteAction()
    {
        if (!isOutOfLives || !LifeSystemData.CanUseLives())
            UIContainer.Instance?.screenManager?.OpenScreen(PopupName, new NoLivesLeftPopupScreenArguments(isOutOfLives));
    }
}
