using Nelvora.Engine.Containers;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Masters;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.RewardMultiplier.UI;

/// <summary>The pictures of what levels pay twice just now.</summary>
public sealed class DynamicX2RewardContainer : Component
{
    private readonly SceneObject nelvoPassCup, nelvoMastersCrown, treasureHuntTiles, goldenTile, Coin;
    private INelvoMasterProgressService? _masters;

    public DynamicX2RewardContainer() => Row(4,
        Coin = Icon("coin", 60).SceneObject, nelvoMastersCrown = Icon("crown", 60).SceneObject, nelvoPassCup = Icon("trophy", 60).SceneObject,
        treasureHuntTiles = Icon("target", 60).SceneObject, goldenTile = Icon("star", 60).SceneObject).With(this);

    [Inject]
    public void Construct(INelvoMasterProgressService masters) => _masters = masters;

    public void ActivateNelvoPass() => nelvoPassCup.Active = true;
    public void ActivateNelvoMasters() => nelvoMastersCrown.Active = true;
    public void ActivateNelvoRoyale() => treasureHuntTiles.Active = true;
    public void ActivateDavereVuvuvevido() => goldenTile.Active = true;
    public void ActivateCoin() => Coin.Active = true;

    public void DeactivateAll()
    {
        foreach (var icon in (ReadOnlySpan<SceneObject>)[nelvoPassCup, nelvoMastersCrown, treasureHuntTiles, goldenTile, Coin])
            icon.Active = false;
    }

    protected override void OnEnable()
    {
        DeactivateAll();
        ActivateCoin();
        if (_masters?.HasJoined() == true)
            ActivateNelvoMasters();
    }
}
