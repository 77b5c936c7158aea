namespace Nelvora.Game.Presentation.Theme;

/// <summary>
/// A window that is wider than the design has room for larger words: all that belongs to a popup grows, as far as its height allows.
/// </summary>
internal sealed class GrowsInWideWindow : Component, IEachFrame
{
    private const float Most = 1.2f, AboveAndBelow = 700;

    private RectTransform? _view;

    public float Growth { get; private set; } = 1;

    public void EachFrame()
    {
        if (_view == null)
            return;
        var units = GameHost.Current.Part<CanvasRenderer>().ScreenUnits;
        var room = MathF.Min(units.X / CanvasRenderer.DesignWidth, units.Y / (Placing.RectOf(SceneObject).Size.Y + AboveAndBelow));
        Growth = Math.Clamp(room, 1, Most);
        if (_view.LocalScale.X == Growth)
            return;
        _view.LocalScale = new Vector3(Growth);
        // The view still ends at the window's edges.
        _view.AnchorMin = new Vector2(0.5f - 0.5f / Growth);
        _view.AnchorMax = new Vector2(0.5f + 0.5f / Growth);
    }

    /// <summary>Only for parts with their own shade that fill the window. A part of a page keeps the page's size.</summary>
    protected override void OnStart()
    {
        if (SceneObject.Parent is { ChildCount: > 1 } view
            && view.Parent?.GetInParents<Canvas>() != null
            && (Pieces.IsShade(view.Child(0)) || Pieces.IsShade(view.Child(1)))
            && Placing.RectOf(view) is { } whole
            && whole.AnchorMin == Vector2.Zero
            && whole.AnchorMax == Vector2.One)
            _view = whole;
    }
}
