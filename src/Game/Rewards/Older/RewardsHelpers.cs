/*
 * Opens the general error popup for a card pack that failed, with a message that depends on
 * whether the album is active.
 */
using Modules.CardsLiveOp.Runtime.Service;
using Nelvora.Game.Screens;
using UI.PopUpNs;

namespace Modules.Rewards.Helpers;

public interface IRewardsHelpers
{
    /// <summary>Tells the player that a pack couldn't be opened.</summary>
    void OpenFailedPopup(Action? onComplete, Dictionary<string, object>? extraParameters);
}

public sealed class RewardsHelpers(ICardsActiveEvent? album = null) : IRewardsHelpers
{
    /// <summary>
    /// Without a container or screen manager nothing opens, and onComplete is only handed on to the
    /// popup's arguments. A missing album counts as an inactive one.
    /// </summary>
    public void OpenFailedPopup(Action? onComplete, Dictionary<string, object>? extraParameters) => UIContainer.Instance?.screenManager?.OpenScreen(
        "GeneralErrorPopUp", new GenericErrorPopUpArguments(onComplete, SomethingWentWrongPopUpType.SeasonalAlbumPackFailed)
        {
            ExtraParams = extraParameters,
            Message = album?.IsActive == true ? "This pack can't be opened right now." : "Your card pack waits for the album.",
        });
}
