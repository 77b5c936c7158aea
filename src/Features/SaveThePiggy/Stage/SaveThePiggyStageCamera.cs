using Nelvora.Engine.Drawing;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime.View;

/// <summary>
/// The camera for a stage. Its frame has the same shape in every window; otherwise, a line that wins in one window could lose in another.
/// Anything beside the frame is only scenery.
/// </summary>
public sealed class SaveThePiggyStageCamera : Component, IEachFrame
{
    private readonly ViewCamera _view = new() { Clear = ClearMode.Color };

    public SaveThePiggyStageCamera()
    {
        new SceneObject("Stage camera").With(this).Add(_view);
        Fit();
    }

    /// <summary>Half the frame's height.</summary>
    public const float Height = 10;

    public float OrthographicSize => Height;
    public float Aspect => CanvasRenderer.DesignWidth / CanvasRenderer.DesignHeight;
    public float HalfWidth => OrthographicSize * Aspect;
    public ViewCamera View => _view;

    /// <summary>Converts from pixels of the window.</summary>
    public Vector2 ToWorld(Vector2 screen)
    {
        var world = _view.ToWorld(screen);
        return new Vector2(world.X, world.Y);
    }

    public Vector2 ToScreen(Vector2 world) => _view.ToScreen(new Vector3(world, 0));

    /// <summary>0 to 1 within the frame, from its lower left corner.</summary>
    public Vector2 ToViewport(Vector2 world) => (world / new Vector2(HalfWidth, OrthographicSize) + Vector2.One) / 2;

    public void EachFrame() => Fit();

    /// <summary>As large as the canvas of the screens, so that both match.</summary>
    private void Fit() => _view.HalfHeight = OrthographicSize * GameHost.Current.Part<CanvasRenderer>().ScreenUnits.Y / CanvasRenderer.DesignHeight;
}
