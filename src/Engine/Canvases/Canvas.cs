using System.Numerics;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Canvases;

/// <summary>
/// Draws the graphics below it. At the top of a tree it fills the screen; inside another canvas it gives its part a sorting order of its own, or
/// switches off its input. With <see cref="FillsScreen"/> off, it stands in the 2D world.
/// </summary>
public sealed class Canvas : Component
{
    private string _layer = SortingLayers.Default;

    /// <summary>One of <see cref="SortingLayers"/>.</summary>
    public string Layer
    {
        get => _layer;
        set
        {
            LayerIndex = SortingLayers.IndexOf(value);
            _layer = value;
        }
    }

    public int Order { get; set; }

    /// <summary>Within another canvas: sorted by its own layer and order instead of the tree's.</summary>
    public bool OverrideSorting { get; set; }

    /// <summary>Off: drawn, but nothing on it can be touched.</summary>
    public bool ReceivesInput { get; set; } = true;
    public bool FillsScreen { get; set; } = true;

    /// <summary>The camera that sees it; without one it lies over all.</summary>
    public ViewCamera? Camera { get; set; }
    public float PlaneDistance { get; set; } = 10;

    internal int LayerIndex { get; private set; }
    internal int Sequence { get; private set; }

    /// <summary>Whether it is drawn for itself, not as a part of the canvas around it.</summary>
    internal bool IsOwnGroup => OverrideSorting || SceneObject.Parent?.GetInParents<Canvas>(includeInactive: true) == null;

    /// <summary>The canvas whose layer and order decide what lies in front.</summary>
    public Canvas SortedBy => IsOwnGroup ? this : SceneObject.Parent!.GetInParents<Canvas>(includeInactive: true)!.SortedBy;

    /// <summary>The canvas that decides over the camera.</summary>
    public Canvas Root
    {
        get
        {
            var root = this;
            for (var step = SceneObject.Parent; step != null; step = step.Parent)
                root = step.Get<Canvas>() ?? root;
            return root;
        }
    }

    protected override void OnEnable() => Sequence = GameHost.Current.Part<CanvasRenderer>().Add(this);
    protected override void OnDisable() => GameHost.Current.Part<CanvasRenderer>().Remove(this);

    /// <summary>A canvas of its own at the top of the world.</summary>
    public static Canvas Create(string name, string layer = SortingLayers.ScreenSpaceUI, int order = 0)
    {
        var canvas = new Canvas { Layer = layer, Order = order };
        new SceneObject(name, new RectTransform()).Add(canvas);
        GameHost.Current.World.Add(canvas.SceneObject);
        return canvas;
    }

    /// <summary>Makes the rectangle as large as what the camera sees.</summary>
    internal void FitTo(ViewCamera camera, Vector2 units)
    {
        var rect = (RectTransform)Transform;
        rect.Size = units;
        rect.IsMirror = GameHost.Current.Part<CanvasRenderer>().ReadsFromRight;
        rect.LocalScale = new Vector3(camera.HalfHeight * 2 / units.Y);
        rect.Position = camera.Transform.Position + camera.Transform.Forward * PlaneDistance;
        rect.Rotation = camera.Transform.Rotation;
    }
}

/// <summary>Fades, and switches off, everything below it.</summary>
public sealed class CanvasGroup : Component
{
    public float Alpha { get; set; } = 1;
    public bool Interactable { get; set; } = true;
    public bool BlocksRaycasts { get; set; } = true;
    public bool IgnoreParentGroups { get; set; }

    /// <summary>Asks the groups from here upwards, as far as they count.</summary>
    public static bool AllAllow(SceneObject? from, Func<CanvasGroup, bool> allows)
    {
        for (var step = from; step != null; step = step.Parent)
        {
            if (step.Get<CanvasGroup>() is not { Enabled: true } group)
                continue;
            if (!allows(group))
                return false;
            if (group.IgnoreParentGroups)
                break;
        }
        return true;
    }
}

/// <summary>Everything below it is invisible and can't be touched outside of its rectangle.</summary>
public sealed class Mask : Component
{
    public float Radius { get; set; }

    /// <summary>How wide the edge is on which everything fades.</summary>
    public float Softness { get; set; }

    /// <summary>Takes the rectangle's place while something opens or closes; touches don't ask for it.</summary>
    public Oval? Oval { get; set; }
}

/// <summary>An oval that limits what is drawn.</summary>
/// <param name="Middle">From the middle of the rectangle.</param>
/// <param name="HalfSize">To each side.</param>
/// <param name="IsWindow">If true, everything inside is hidden, instead of everything outside.</param>
public readonly record struct Oval(Vector2 Middle, Vector2 HalfSize, bool IsWindow = false);
