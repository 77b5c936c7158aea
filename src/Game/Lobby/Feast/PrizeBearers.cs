using Modules.Gift.Scripts;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Particles;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Rewards.Flights;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Feast;

/// <summary>Friends from elsewhere bring the prize to the feast, on a tray over their heads.</summary>
internal sealed class PrizeBearers : Component
{
    private const float Size = 230, TrayWidth = 800, TrayHeight = 200, Way = 1300, Seconds = 0.7f,
        HopHeight = 54, Leap = 240, LeapSeconds = 0.5f, BetweenLeaps = 0.14f, SplashSeconds = 0.4f;
    private const float CoinSize = 96, BurstSeconds = 0.18f, BurstWidth = 56, CoinSeconds = 0.48f, BetweenCoins = 0.045f, Spread = 8;
    private const int Hops = 4, Coins = 10;

    /// <summary>Places beside the title, which is below the purse.</summary>
    private const float BesideTitle = 380, BelowPurse = 330;

    private readonly RewardsHolderView _prizes = new(TrayWidth) { PictureSize = 204, HasLargePictures = true };
    private readonly SceneObject _all, _splash;
    private readonly ParticleSystem _drops = Sparkles(260);

    public PrizeBearers()
    {
        _all = Group(0, 0,
            Layer(PictureAt(TrayWidth, "feastTray"), TrayWidth, TrayHeight).At(0, Size + 30), Bearer("tiger", -270, 0.2f), Bearer("panda", 270, 0.7f),
            _prizes.At(0, Size + 123)).At(0, 0);
        _prizes.SceneObject.Add(new Ground(Pink));
        Group(0, 0, _all, _splash = Group(0, 0, Glow(900).At(0, 0), Glow(460).At(0, 0)).Off(), Group(0, 0).With(_drops)).With(this);
        GoTo(0);
    }

    public void SetRewards(GenericRewardsData? rewards) => _prizes.SetRewards(rewards, new TooltipAnalyticData(true));

    /// <summary>Comes in hops, from the left.</summary>
    public async Task Come()
    {
        SceneObject.Active = true;
        await Move.Value(0, 1, Seconds, GoTo).Ease(Ease.OutQuad).For(SceneObject);
    }

    /// <summary>Leaves with the empty tray, on to the right.</summary>
    public async Task Leave() => await Move.Value(1, 2, Seconds, GoTo).Ease(Ease.InQuad).For(SceneObject);

    /// <summary>Lets the prizes leap into the hole one after another, while their bearers cheer. Completes when the last prize has arrived.</summary>
    /// <param name="purse">Where a coin counter is in sight, coins leap there instead, and it counts from the first one on.</param>
    public async Task Give(CoinPurse purse)
    {
        foreach (var bearer in SceneObject.GetAllInChildren<Breathing>())
            bearer.Play(Act.Rejoice, 1);
        foreach (var prize in _prizes.Views)
        {
            if (prize.SceneObject.Parent?.Get<EntityWrapperView>()?.Gift == GiftType.Coin)
                await Pour(prize.SceneObject, purse);
            else
            {
                _ = PartMotion.Of(prize.SceneObject).LeapInto(PartMotion.LobbyHole, PartMotion.LobbyHoleSize, LeapSeconds, Leap);
                _ = Move.Sequence().For(SceneObject).InsertCall(LeapSeconds, Splash);
                await Wait.Seconds(BetweenLeaps);
            }
        }
        await Wait.Seconds(LeapSeconds);
    }

    /// <summary>The heap bursts, and one after the other is on its way.</summary>
    private async Task Pour(SceneObject heap, CoinPurse purse)
    {
        var isCounted = purse.IsInSight;
        var (from, goal) = (SceneObject.MiddleOf(heap), Placing.RectOf(SceneObject).ToLocal(isCounted ? purse.CoinPosition : PartMotion.LobbyHole));
        var to = new Vector2(goal.X, goal.Y);
        var past = isCounted ? new Vector2(BesideTitle, to.Y - BelowPurse) : new Vector2(Leap / 2, (from.Y + to.Y) / 2);
        _ = PartMotion.Of(heap).Scale(0, BurstSeconds).Ease(Ease.InQuad);
        for (var coin = 0; coin < Coins; coin++)
            Arrive(coin).Forget();
        await Wait.Seconds(BurstSeconds + Coins * BetweenCoins);

        async Task Arrive(int order)
        {
            await Fly(from, past, to, order);
            if (!isCounted)
                Splash();
            purse.Enabled = true;
            SoundManager.Instance?.PlaySoundFx(SoundFxType.CoinArrived, 0, isLooping: false);
        }
    }

    /// <param name="past">Half of them come by there, the others on the other side.</param>
    private async Task Fly(Vector2 from, Vector2 past, Vector2 to, int order)
    {
        var coin = Layer(Picture("coin"), CoinSize, CoinSize).At(from.X, from.Y);
        SceneObject.Add(coin);
        var (place, side, burst) = (Placing.RectOf(coin), order % 2 * 2 - 1, BurstWidth * FlyingView.PlaceInHeap(order));
        var path = MotionPath.CatmullRom(new(from + burst, 0), new(side * (past.X + order * Spread), past.Y, 0), new(to, 0));
        await Move.Value(0, 1, BurstSeconds, share => place.MotionOffset = burst * share).Ease(Ease.OutQuad).For(coin);
        await Wait.Seconds(order * BetweenCoins);
        await Move.Value(0, 1, CoinSeconds, share =>
        {
            var now = path.At(share);
            place.MotionOffset = new Vector2(now.X, now.Y) - from;
            place.MotionAngle = -side * 360 * share;
            place.MotionScale = new Vector2(1 - 0.4f * share * share * share);
        }).Ease(Ease.InQuad).For(coin);
        coin.Destroy();
    }

    /// <summary>Light, where something has fallen into the hole.</summary>
    private void Splash()
    {
        _splash.Active = true;
        _splash.Transform.Position = _drops.Transform.Position = PartMotion.LobbyHole;
        _ = PartMotion.Of(_splash).Scale(1, SplashSeconds).From(new Vector2(0.3f)).Ease(Ease.OutQuad);
        _ = PartMotion.Of(_splash).Alpha(0, SplashSeconds).From(1).Ease(Ease.InQuad);
        _drops.Play();
    }

    private void GoTo(float share) =>
        Placing.RectOf(_all).MotionOffset = new Vector2(-Way * (1 - share), HopHeight * MathF.Abs(MathF.Sin(share * Hops * MathF.PI)));

    private static SceneObject Bearer(string animal, float x, float phase) =>
        Standing(Figure(Stance.Carrying.Of(animal), Size, phase, hops: false), x, 0);
}
