/*
 * Builds a card for each value of Ease and lets a coin run to and fro on it. Track collects the
 * coins while the page is built, and OnStart sets them all moving with the same way and time, so
 * only the easing differs.
 */
using Nelvora.Engine.Motion;
using Nelvora.Engine.Views;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Gallery;

/// <summary>Shows every easing by its name: a coin moves along it without end.</summary>
internal sealed class EasingsPage : Component
{
    private const float Way = 300, Seconds = 1.4f;
    private readonly List<(Ease Ease, RectTransform Coin)> _runners = [];

    private EasingsPage()
    {
        var grid = Group(1080, 0).Top(250);
        // Two cells of 530 and a gap of 20 fill the 1080 of the group exactly. Its height is given
        // as 0 and comes from the number of rows.
        grid.Add(new LayoutGroup { Flow = Flow.Grid, CellSize = new(530, 118), Gap = new(20, 8), Columns = 2, FitsHeight = true });
        foreach (var ease in Enum.GetValues<Ease>())
            grid.Add(Track(ease));
        Screen(DaySky(), Ribbon("Easings", 700, Orange).Top(60), grid).With(this);
    }

    [Sample("easings")]
    public static SceneObject Create() => new EasingsPage().Whole;

    protected override void OnStart()
    {
        foreach (var (ease, coin) in _runners)
            coin.AnchoredTo(coin.AnchoredPosition + new System.Numerics.Vector2(Way, 0), Seconds).Ease(ease).Loop(-1, LoopMode.BackAndForth);
    }

    private SceneObject Track(Ease ease)
    {
        var coin = Icon("coin", 62).Left(66, -18);
        _runners.Add((ease, Placing.RectOf(coin)));
        return Card(Cream, 530, 118, Label($"{ease}", SmallInk, 480).Top(6), coin);
    }
}
