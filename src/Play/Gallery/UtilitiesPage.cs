/*
 * Runs three samples side by side on one canvas: a countdown, a text that starts again and again,
 * and falling coins from a pool. OnStart starts each as its own task without waiting for it, and
 * each loop pauses on the component's Token, so cancelling that ends them.
 */
using Controllers;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Localization;

namespace Nelvora.Game.Gallery;

/// <summary>Small things that many screens use, at work: a countdown, letters and pooled coins.</summary>
public sealed partial class UtilitiesPage : Component
{
    private const int CoinsAtOnce = 6;
    private const string Praise = "WELL DONE!";

    [Sample("utilities")]
    public static SceneObject Sample() => OnCanvas(new UtilitiesPage());

    internal static SceneObject OnCanvas(Component page)
    {
        var canvas = new SceneObject("Utilities", new RectTransform());
        canvas.Add(new Canvas { Layer = SortingLayers.ScreenSpaceUI });
        return canvas.Add(page.SceneObject);
    }

    protected override void OnStart()
    {
        _ = GameHost.Current.Part<Pointer>();
        CountDown().Forget();
        RainCoins().Forget();
        Celebrate().Forget();
    }

    private async Task CountDown()
    {
        // 1805 seconds are 30 minutes and 5 seconds, so the text soon passes the half hour. The
        // last value shown is 1.
        for (var left = 1805; left > 0; left--)
        {
            _time.Value = DurationNamingConvention.SecondToDuration(left);
            await Wait.RealSeconds(1, Token);
        }
    }

    private async Task Celebrate()
    {
        while (true)
        {
            _praise.StartWithString(Praise);
            await Wait.Seconds(8, Token);
        }
    }

    /// <summary>Lets coins fall. The pool never has more of them than fall at once.</summary>
    private async Task RainCoins()
    {
        // A coin falls for 1.4 seconds and a new one comes every 0.28, so about five are in the
        // air. A limit of six leaves one spare.
        var pool = new PoolController(Picture("coin", 90, 90), CoinsAtOnce, _sky);
        for (var fallen = 1; ; fallen++)
        {
            var coin = pool.CreateObject();
            // The sine spreads the coins between -460 and 460 without a random source: the first
            // lands near 311, the second near -458.
            var x = MathF.Sin(fallen * 2.4f) * 460;
            coin.Transform.LocalPosition = new Vector3(x, 330, 0);
            _ = coin.Transform.LocalTo(new Vector3(x, -330, 0), 1.4f).Ease(Ease.InQuad).Completed(() => pool.DestroyObject(coin));
            _coins.Value = $"{fallen} coins, {_sky.ChildCount} objects";
            await Wait.Seconds(0.28f, Token);
        }
    }
}
