using System.Numerics;
using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;

namespace Nelvora.Game.Demo;

/// <summary>The demo's board under a sheet of glass that feels the hand.</summary>
public sealed class DemoScreen : Component, IPressTarget, IDragTarget
{
    private const float FullSpeedAfter = 110;

    private readonly DemoBoard _board = new();
    private readonly Text _count = new() { Style = new TextStyle(70, Color.White, Color.Hex("FFF3DC"), Color.Hex("331C82"), 6, 6) };

    [Template("Demo")]
    public DemoScreen()
    {
        var glass = new SceneObject("glass", new RectTransform()).Fill();
        glass.Add(new Image { Tint = Color.Clear, RaycastTarget = true });
        var count = new SceneObject("count", new RectTransform { SizeDelta = new Vector2(600, 100) }).Top(60);
        count.Add(_count);
        glass.Add(count);
        glass.With(this);
        var canvas = new SceneObject("Demo", new RectTransform());
        canvas.Add(new Canvas { Layer = SortingLayers.ScreenSpaceUI });
        canvas.Add(glass);
        canvas.Add(_board);
    }

    [Sample("demo")]
    public static SceneObject Sample() => new DemoScreen().SceneObject.Parent!;

    protected override void OnWake()
    {
        _ = GameHost.Current.Part<Pointer>();
        _board.Swallow += _ => Count();
        Count();
    }

    public void OnPointerDown(PointerEvent pointer) { }
    public void OnPointerUp(PointerEvent pointer) { }
    public void OnBeginDrag(PointerEvent pointer) => OnDrag(pointer);
    public void OnEndDrag(PointerEvent pointer) => _board.Direction = Vector2.Zero;

    public void OnDrag(PointerEvent pointer)
    {
        var way = pointer.ToUnits(pointer.Position - pointer.PressPosition) / FullSpeedAfter;
        _board.Direction = way.Length() > 1 ? Vector2.Normalize(way) : way;
    }

    private void Count() => _count.Value = $"{_board.Swallowed} / 300";
}
