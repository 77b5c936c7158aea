/*
 * Shows a row of icons for whatever pays twice at the moment. Each Activate method switches on one
 * icon and leaves the others alone, so call DeactivateAll before showing a different set.
 */
using Nelvora.Engine.Scenes;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.RewardMultiplier.UI;

/// <summary>A row with what pays twice now.</summary>
public sealed class DynamicX2RewardContainer : Component
{
    private const float IconSize = 96;

    private readonly SceneObject nelvoPassCup, nelvoMastersCrown, treasureHuntTiles, goldenTile, Coin;

    /// <summary>
    /// The fields are assigned while the row is built, so they refer to the icons in the row
    /// itself.
    /// </summary>
    public DynamicX2RewardContainer() => Row(16,
        nelvoPassCup = Icon("trophy", IconSize), nelvoMastersCrown = Icon("crown", IconSize), treasureHuntTiles = Icon("gem", IconSize),
        goldenTile = Icon("token", IconSize), Coin = Icon("coin", IconSize)).With(this);

    public void ActivateNelvoPass() => nelvoPassCup.Active = true;
    public void ActivateNelvoMasters() => nelvoMastersCrown.Active = true;
    public void ActivateNelvoRoyale() => treasureHuntTiles.Active = true;
    public void ActivateDavereVuvuvevido() => goldenTile.Active = true;
    public void ActivateCoin() => Coin.Active = true;

    /// <summary>
    /// One chained assignment switches off all five icons; a new icon must be added here too.
    /// </summary>
    public void DeactivateAll() =>
        nelvoPassCup.Active = nelvoMastersCrown.Active = treasureHuntTiles.Active = goldenTile.Active = Coin.Active = false;
}
