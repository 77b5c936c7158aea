/*
 * Shows a row of icons, one for each reward that is doubled at the moment. Whenever the component
 * is enabled, ShowRewards hides all icons, asks the injected services, and lights those whose
 * condition holds. Nothing is watched in between, so a change shows only after another call.
 * Construct has to run first, because the masters and toggle services are used without a null
 * check.
 */
using FeatureToggles.Runtime;
using Modules.NelvoPass.Scripts;
using Nelvora.Game.Masters;
using Nelvora.Game.Streaks;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.RewardMultiplier.UI;

/// <summary>The pictures of what levels pay twice just now.</summary>
public sealed class DynamicX2RewardContainer : Component
{
    private readonly SceneObject nelvoPassCup, nelvoMastersCrown, treasureHuntTiles, goldenTile, Coin;
    private INelvoMasterProgressService _masters = null!;
    /// <summary>
    /// This service and the pass are optional: when one is missing, its reward counts as not
    /// doubled.
    /// </summary>
    private IGoldenTileService? _goldenTiles;
    private IConfigDefaultsService _toggles = null!;
    private IWeeklyPass? _pass;

    public DynamicX2RewardContainer() => Row(4,
        Coin = Icon("coin", 60).SceneObject, nelvoMastersCrown = Icon("crown", 60).SceneObject, nelvoPassCup = Icon("trophy", 60).SceneObject,
        treasureHuntTiles = Icon("target", 60).SceneObject, goldenTile = Icon("token", 60).SceneObject).With(this);

    [Inject]
    public void Construct(
        INelvoMasterProgressService masters, IConfigDefaultsService toggles, IGoldenTileService? goldenTiles = null, IWeeklyPass? pass = null) =>
        (_masters, _goldenTiles, _toggles, _pass) = (masters, goldenTiles, toggles, pass);

    public void ActivateNelvoPass() => nelvoPassCup.Active = true;
    public void ActivateNelvoMasters() => nelvoMastersCrown.Active = true;
    public void ActivateNelvoRoyale() => treasureHuntTiles.Active = true;
    public void ActivateDavereVuvuvevido() => goldenTile.Active = true;
    public void ActivateCoin() => Coin.Active = true;

    public void DeactivateAll()
    {
        // All five are cleared, also the target icon, which ShowRewards doesn't light itself.
        foreach (var icon in (ReadOnlySpan<SceneObject>)[nelvoPassCup, nelvoMastersCrown, treasureHuntTiles, goldenTile, Coin])
            icon.Active = false;
    }

    /// <returns>Returns the number of rewards.</returns>
    public int ShowRewards()
    {
        // Icons left from an earlier call would otherwise stay lit. The coin's toggle works in
        // reverse: its icon appears while the toggle is off. With an active pass, masters not
        // joined, that toggle off and no golden tile service, trophy and coin light up and the
        // result is 2.
        DeactivateAll();
        (bool IsDoubled, Action Show)[] rewards =
        [
            (_pass?.IsActive == true, ActivateNelvoPass),
            (_masters.HasJoined(), ActivateNelvoMasters),
            (!_toggles.GetToggle("disable_legacy_coin_multiply"), ActivateCoin),
            (_goldenTiles?.CheckShouldShowCurrentLevel() == true, ActivateDavereVuvuvevido),
        ];
        var doubled = rewards.Where(static reward => reward.IsDoubled).ToList();
        doubled.ForEach(static reward => reward.Show());
        return doubled.Count;
    }

    protected override void OnEnable() => ShowRewards();
}
