/*
 * Repeats the flight of four prizes from the places of the CollectibleAnimationManager to the
 * counters and the play button of a mock lobby. Create puts the page and the manager side by side
 * under one object. Run queues the four gifts, awaits their common animation, rests for half a
 * second and begins again until the page is destroyed.
 */
using Data;
using Modules.Booster.Scripts;
using Modules.Gift.Scripts;
using Nelvora.Engine.Views;
using Nelvora.Game.Lobby.Currencies;
using Nelvora.Game.Lobby.Pages;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Rewards.Collectibles;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Gallery;

/// <summary>Lets prizes fly through a lobby, again and again.</summary>
internal sealed class FlightsPage : Component
{
    private readonly CollectibleAnimationManager _flights = new();
    private readonly CoinVisualizer _coins = new(330);
    private readonly LifeSystemDataVisualizer _lives = new(270);
    /// <summary>
    /// Only a target for the boosters to fly to, so a press does nothing.
    /// </summary>
    private readonly SceneObject _play = PlayButton("Play", Label("Level 12", Number.On(Green), 400), static () => { }).SceneObject;

    private FlightsPage() => Screen(DaySky(), AreaScenery.Garden(), _lives.Top(60, -280), _coins.Top(60, 220), _play.Bottom(PlayBottom)).With(this);

    [Sample("flights")]
    public static SceneObject Create()
    {
        var page = new FlightsPage();
        return new SceneObject("Flights").Add(page.SceneObject).Add(page._flights.SceneObject);
    }

    protected override void OnStart()
    {
        _coins.Activate();
        _lives.Activate();
        Run().Forget();
    }

    private async Task Run()
    {
        while (!IsDestroyed)
        {
            Add(new GiftData(250, 0, GiftType.Coin), _flights.coinRectTransform, _coins.coinImage);
            Add(new GiftData(1800, 0, GiftType.LimitlessLife), _flights.heartRectTransform, _lives.heartImage);
            // This prize and the next start from the same place, so they are moved 1.2 to either
            // side, which keeps them 2.4 apart.
            Add(new GiftData(2, (int)BoosterType.Magnet, GiftType.Booster), _flights.boosterRectTransform, _play.Transform, aside: 1.2f);
            Add(new GiftData(900, 0, GiftType.MultiplierBy2), _flights.boosterRectTransform, _play.Transform, aside: -1.2f);
            await _flights.PlayClaimAnimation();
            await Wait.Seconds(0.5f, Token);
        }
    }

    /// <summary>
    /// Start, end and size are all given here, and positionsInitialized marks them as set. The size
    /// is taken from the place where the prize starts, not from its target.
    /// </summary>
    private void Add(GiftData gift, RectTransform from, Transform to, float aside = 0) =>
        _flights.AddToWillSpawnCollectibles(new CollectibleParams(gift)
        {
            positionsInitialized = true,
            screenPositionStart = from.Position + new Vector3(aside, 0, 0),
            screenPositionEnd = to.Position,
            targetWorldSize = CollectibleAnimationManager.GetWorldCorners(from),
        });
}
