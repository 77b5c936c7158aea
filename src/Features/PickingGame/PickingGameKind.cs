/*
 * Joins the digging game to the mini game framework. The kind gives the framework its subtype, the
 * addresses of its popup and icon and the texts for unclaimed rewards, and creates the rules for
 * an event, while the installer binds it and the game's service.
 */
using Quillfen.Nelvora.CollectedRewards.Runtime.Data;
using Quillfen.Nelvora.MiniGameLiveOp.Runtime;

namespace Quillfen.Nelvora.PickingGame.Runtime;

/// <summary>The small game in which hammers break a wall, and treasures come to light.</summary>
public sealed class PickingGameKind : IMiniGameKind
{
    public const string PickingGameSubtype = "gem_hunt";

    public string SubType => PickingGameSubtype;
    public string PopupAddress => PickingGamePopupViewController.Address;
    public string IconAddress => PickingGameIconViewController.Address;
    public UnclaimedRewardsEventKeys? UnclaimedRewardsEventKeys =>
        new("picking_game_pending_rewards_header", "Gem HUNT REWARDS", "picking_game_pending_rewards_sub_header", "Here’s your unclaimed rewards!");

    /// <summary>
    /// Passes on the three objects that belong to this event. The strategy's other constructor
    /// parameters, such as logger and pictures, are left to the container.
    /// </summary>
    public IMiniGameStrategy CreateStrategy(
        Container container, MiniGameLiveOpData data, MiniGameStagesController stages, IMiniGameCurrencyController currency) =>
        container.Create<PickingGameStrategy>(data, stages, currency);
}

[RootInstaller]
public sealed class PickingGameInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<PickingGameKind>().AsInterfaces().Single();
        container.Bind<PickingGameService>().AsInterfaces().Single();
    }
}
