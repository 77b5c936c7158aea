using System.Numerics;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Canvases;

/// <summary>Something that is seen on a canvas.</summary>
public abstract class Graphic : Component
{
    public Color Tint { get; set; } = Color.White;

    /// <summary>Adds light instead of covering.</summary>
    public bool Additive { get; set; }
    public bool IsGrey { get; set; }

    /// <summary>True if it can be touched, and then it blocks touches for everything behind it. False for pictures by default.</summary>
    public bool RaycastTarget { get; set; }
    protected RectTransform RectTransform => (RectTransform)Transform;

    protected internal abstract void Draw(Brush brush);

    /// <summary>Returns true if a touch at this point of the rectangle, in its own space, counts.</summary>
    protected internal virtual bool Accepts(Vector2 point) => true;
}
