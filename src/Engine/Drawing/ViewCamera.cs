using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Drawing;

public enum ClearMode { Nothing, Color }

/// <summary>Looks straight onto the plane of the canvas. Those with a higher depth draw later.</summary>
public sealed class ViewCamera : Component
{
    /// <summary>Half of the height that it sees, in the world's units.</summary>
    public float HalfHeight { get; set; } = 5;
    public int Depth { get; set; }
    public ClearMode Clear { get; set; }
    public Color Background { get; set; } = Color.Black;

    /// <summary>One bit for each layer of scene objects that it sees.</summary>
    public uint LayerMask { get; set; } = uint.MaxValue;

    /// <summary>Draws into this picture instead of the window.</summary>
    public RenderPicture? Target { get; set; }

    public bool Sees(SceneObject node) => (LayerMask >> node.Layer & 1) == 1;

    /// <summary>Pixels from the lower left corner.</summary>
    public Vector2 ToScreen(Vector3 world) => Vector2.Transform(Flat(world), ToPixels);

    public Vector3 ToWorld(Vector2 screen)
    {
        Matrix3x2.Invert(ToPixels, out var inverse);
        var flat = Vector2.Transform(screen, inverse);
        return Transform.ToWorld(new Vector3(flat, 0));
    }

    /// <summary>Converts from the camera's plane to pixels.</summary>
    internal Matrix3x2 ToPixels
    {
        get
        {
            var size = Target?.Size ?? GameHost.Current.Part<CanvasRenderer>().ScreenSize;
            var scale = size.Y / (2 * HalfHeight);
            return Matrix3x2.CreateScale(scale) * Matrix3x2.CreateTranslation(size / 2);
        }
    }

    private Vector2 Flat(Vector3 world)
    {
        var local = Transform.ToLocal(world);
        return new Vector2(local.X, local.Y);
    }

    protected override void OnEnable() => GameHost.Current.Part<CanvasRenderer>().Add(this);
    protected override void OnDisable() => GameHost.Current.Part<CanvasRenderer>().Remove(this);
}
