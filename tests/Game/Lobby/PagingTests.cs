/*
 * Checks the paging manager alone, with three plain pages 1000 units wide and no real screen. The
 * test opens a page, drags it for a given time and compares the index that the end of the drag
 * returns. The host then runs so that the chosen page can slide into place.
 */
using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Lobby.Paging;

namespace Nelvora.Game.Tests.Lobby;

public sealed class PagingTests : IDisposable
{
    private sealed class Page : IPageItem
    {
        public bool IsVisible;
        public int PageIndex { get; set; }
        public Vector2 Position { get; set; }
        public void SetSelected(bool isSelected) { }
        public void SetPageHandler(IPageDragHandler handler) { }
        public void SetVisible(bool isVisible) => IsVisible = isVisible;
        public void OnBeginDrag(PointerEvent pointer) { }
        public void OnDrag(PointerEvent pointer) { }
        public void OnEndDrag(PointerEvent pointer) { }
    }

    private readonly GameHost _host = new();
    private readonly PagingManager _pages = new(new Vector2(1000, 500));
    private readonly Page[] _items = [new(), new(), new()];

    public PagingTests()
    {
        for (var i = 0; i < _items.Length; i++)
            _pages.AddPageItem(_items[i], i);
    }

    public void Dispose() => _host.Dispose();

    /// <summary>
    /// Speed isn't enough by itself: 100 units in 0.2 seconds turn the page, but 50 in 0.1 seconds,
    /// just as fast, don't. Swipes past the first or the last page stay where they are.
    /// </summary>
    [Theory]
    [InlineData(0, -600, 1, 1)]
    [InlineData(0, -100, 0.2f, 1)]
    [InlineData(0, -100, 0.4f, 0)]
    [InlineData(0, -50, 0.1f, 0)]
    [InlineData(0, 600, 1, 0)]
    [InlineData(2, -600, 1, 2)]
    [InlineData(2, 600, 1, 1)]
    public void OnlyALongOrAQuickSwipeTurnsAPage(int from, float way, float seconds, int selected)
    {
        _pages.OpenPage(from);
        _pages.OnBeginDrag(new Vector2(500, 0), from);
        _host.Run(seconds);
        _pages.OnDrag(new Vector2(500 + way, 0), from);
        Assert.Equal(selected, _pages.OnEndDrag(new Vector2(500 + way, 0), from));
        // The index is known at once, but the page needs time to reach position 0 and the others
        // to be hidden.
        _host.Run(0.7f);
        Assert.Equal(0, _items[selected].Position.X, 0.5f);
        Assert.Equal([selected], _items.Where(static page => page.IsVisible).Select(static page => page.PageIndex));
    }
}
