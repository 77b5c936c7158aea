/*
 * Checks a horizontal list that repeats its four pages without end, and the callback that tells
 * when a scroll has ended. The constructor puts the list into a frame as wide as one page and runs
 * the host briefly, so each test starts with the list laid out at page 0. Page numbers go on past
 * both ends, and the item shown is the page number wrapped into 0 to 3. Time passes only when a
 * test runs the host.
 */
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Tests.Canvases;

public sealed class LoopingListTests : IDisposable
{
    private const int Pages = 4;

    private readonly GameHost _host = new();
    /// <summary>
    /// A page of 800 and a gap of 40 make a step of 840, on which the numbers in the tests rest.
    /// </summary>
    private readonly RecyclingList<int> _list = new(static _ => new Page(), static _ => 800) { IsHorizontal = true, Loops = true, Gap = 40 };

    public LoopingListTests()
    {
        var frame = new SceneObject("frame", new RectTransform { SizeDelta = new(800, 1000) });
        frame.Add(_list);
        Canvas.Create("canvas").SceneObject.Add(frame);
        _list.SetItems([.. Enumerable.Range(0, Pages)]);
        _host.Run(0.1f);
    }

    /// <summary>What may come between a list and the place to which it scrolls.</summary>
    public static TheoryData<string, Action<RecyclingList<int>>> Interruptions => new()
    {
        { "nothing", static _ => { } },
        { "a finger", static list => list.Axis.Hold() },
        { "a jump", static list => list.Scroll = 0 },
        { "another place", static list => list.ScrollTo(3, seconds: 0.1f) },
        { "it is hidden", static list => list.SceneObject.Active = false },
        { "it is destroyed", static list => list.SceneObject.Destroy() },
    };

    public void Dispose() => _host.Dispose();

    [Theory]
    [InlineData(Pages, 0)]
    [InlineData(-1, Pages - 1)]
    [InlineData(7 * Pages + 2, 2)]
    public void BeyondEitherEndThePagesComeAgain(int page, int item)
    {
        _list.ScrollTo(page, seconds: 0.2f);
        _host.Run(0.5f);
        // Nearest and RowAt use the number that isn't wrapped: page 30 shows item 30 - 7 * 4 = 2.
        Assert.Equal((page, item, 1), (_list.Nearest, ((Page)_list.RowAt(page)!).Item, _list.ShownCount));
        Assert.Equal(0, _list.RowAt(page)!.Whole.Transform.LocalPosition.X, 0.5f);
    }

    /// <summary>The last and the first page are both visible, each in its place.</summary>
    [Fact]
    public void WhileLoopingTheLastPageIsBesideTheFirst()
    {
        // Halfway between page 3 at 2520 and page 4 at 3360. No frame runs before the rows are
        // asked for, so setting Scroll has to place them at once.
        _list.Scroll = Pages * 840 - 420;
        Assert.Equal((Pages - 1, 0), (((Page)_list.RowAt(Pages - 1)!).Item, ((Page)_list.RowAt(Pages)!).Item));
        Assert.Equal(840, _list.RowAt(Pages)!.Whole.Transform.LocalPosition.X - _list.RowAt(Pages - 1)!.Whole.Transform.LocalPosition.X, 0.5f);
    }

    [Theory]
    [MemberData(nameof(Interruptions))]
    public void WhoWaitsForAScrollHearsOnceThatItHasEnded(string what, Action<RecyclingList<int>> interrupt)
    {
        var told = 0;
        _list.ScrollTo(2, seconds: 0.4f, arrived: () => told++);
        _host.Run(0.2f);
        Assert.Equal(0, told);
        interrupt(_list);
        // Longer than the 0.2 s that an undisturbed scroll still needs, so a second call would be
        // noticed too.
        _host.Run(0.5f);
        Assert.True(told == 1, $"{what}: told {told} times");
    }

    [Fact]
    public void AHiddenListIsAtOnceWhereItGoes()
    {
        var told = 0;
        _list.ScrollTo(2, seconds: 0.4f);
        _host.Run(0.1f);
        _list.SceneObject.Active = false;
        _list.SceneObject.Active = true;
        _host.Run(0.1f);
        // Only 0.2 s of the 0.4 s have been run, so the page is in the middle only if hiding the
        // list ended the way.
        Assert.Equal(0, _list.RowAt(2)!.Whole.Transform.LocalPosition.X, 0.5f);
        _list.SceneObject.Active = false;
        _list.ScrollTo(3, seconds: 0.4f, arrived: () => told++);
        Assert.Equal((3, 1), (_list.Nearest, told));
    }

    [Fact]
    public void ALongerViewIsFilled()
    {
        // Three pages and the two gaps between them fit exactly: 3 * 800 + 2 * 40 = 2480.
        Placing.RectOf(_list).SizeDelta = new(800 + 2 * 840, 1000);
        _host.Run(0.1f);
        Assert.Equal(3, _list.ShownCount);
    }

    private sealed class Page : Component, IRow<int>
    {
        public Page() => new SceneObject("page", new RectTransform { SizeDelta = new(800, 1000) }).With(this);

        public int Item { get; private set; }

        /// <summary>
        /// Keeps the item so that the tests can see which one the list has given to a page.
        /// </summary>
        public void SetData(int item) => Item = item;
    }
}
