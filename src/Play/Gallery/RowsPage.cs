/*
 * Fills a recycling list with ten thousand made-up racers, shown by the same RacerRow as in the
 * popup, and jumps to its top, middle or end.
 */
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Gallery;

/// <summary>A list of ten thousand rows, for trying out how it scrolls and jumps.</summary>
internal sealed class RowsPage : Component
{
    private const int Count = 10_000;
    private readonly RecyclingList<Racer> _list;

    private RowsPage() =>
        Screen(
            DaySky(),
            Panel(PopupWidth, 2180,
                _list = List(922, 1830, 133, () => new RacerRow()).Top(130),
                Ribbon("10,000 rows", PopupWidth - 40, Violet).Top(-76),
                Row(
                    24, Button("Top", () => Jump(0), Blue, 280, 140), Button("Middle", () => Jump(Count / 2), Blue, 280, 140),
                    Button("End", () => Jump(Count - 1), Blue, 280, 140))
                    .Bottom(40)).At(0, -40))
            .With(this);

    [Sample("rows")]
    public static SceneObject Create() => new RowsPage().Whole;

    /// <summary>
    /// All the records are made at once, before any scrolling. From index 76 on the points are 0,
    /// so further down it is the rank that tells rows apart.
    /// </summary>
    protected override void OnStart() => _list.SetItems([.. Enumerable.Range(0, Count).Select(PopupPage.Racer)]);

    /// <summary>
    /// Takes an index from zero: the buttons pass 0, 5000 and 9999.
    /// </summary>
    private void Jump(int index) => _list.ScrollTo(index, seconds: 0.8f);
}
