/*
 * Tests a scrolling list inside a page that can be swiped sideways: a drag goes either to the menu
 * or to the list. The constructor builds canvas, page, menu and list, and each case then plays one
 * touch. The menu notes the drag events it gets, the list shows its share as its scroll position.
 */
using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Inputs;
using Nelvora.Engine.Scenes;
using Quillfen.Nelvora.Common.Common;

namespace Nelvora.Core.Tests.Lists;

public sealed class SwipeScrollAdapterTests : IDisposable
{
    private readonly GameHost _host = new();
    private readonly Names _list = new();
    private readonly Menu _menu = new();

    public SwipeScrollAdapterTests()
    {
        _host.Part<Pointer>();
        var page = new SceneObject("page", new RectTransform()).Fill();
        page.Add(_menu);
        var frame = new SceneObject("list", new RectTransform()).Fill();
        // Gives the frame something that a touch can hit.
        frame.Add(new Image { RaycastTarget = true });
        frame.Add(_list);
        Canvas.Create("lobby").SceneObject.Add(page.Add(frame));
        _list.SetItems([.. Enumerable.Range(0, 100)]);
        // Lets frames pass before the touch, so the new objects are up to date.
        _host.Run(0.1f);
    }

    public void Dispose() => _host.Dispose();

    /// <summary>
    /// The larger part of the first movement decides, and a tie of 20 and 20 goes to the page.
    /// </summary>
    [Theory]
    [InlineData(20, 6, true)]
    [InlineData(20, 20, true)]
    [InlineData(6, 20, false)]
    public void TheFirstMovementTellsWhoGetsTheWholeDrag(float x, float y, bool turnsPage)
    {
        var touch = _host.Part<TouchInput>();
        var start = new Vector2(200, 300);
        touch.Press(start);
        touch.MoveTo(start + new Vector2(x, y));
        // Mostly vertical in each case, yet it must not change who owns the drag.
        touch.MoveTo(start + new Vector2(x, 150));
        touch.Release(start + new Vector2(x, 150));
        _host.Run(0.2f);
        // One drag may be told several times, so only the kinds of event and their order count.
        Assert.Equal(turnsPage ? ["begin", "drag", "end"] : [], _menu.Told.Distinct());
        Assert.Equal(!turnsPage, _list.Scroll > 0);
    }

    private sealed class Names() : SwipeScrollAdapter<int, Row>(_ => new Row(), _ => 100);

    private sealed class Row : Component, IRow<int>
    {
        public Row() => new SceneObject("row", new RectTransform()).Add(this);

        public void SetData(int item) { }
    }

    private sealed class Menu : Component, ISwipeMenu
    {
        public List<string> Told { get; } = [];

        public void OnBeginDrag(PointerEvent eventData) => Told.Add("begin");
        public void OnDrag(PointerEvent eventData) => Told.Add("drag");
        public void OnEndDrag(PointerEvent eventData) => Told.Add("end");
    }
}
