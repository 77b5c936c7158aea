using System.Numerics;
using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Canvases;

public enum Flow
{
    Row,
    Column,
    /// <summary>Cells of one size, in rows.</summary>
    Grid,
    /// <summary>In rows, like words: a child that doesn't fit goes into the next row.</summary>
    Wrap,
}

/// <summary>Distances inwards from the four edges.</summary>
public readonly record struct Margins(float Left, float Top, float Right, float Bottom)
{
    public Margins(float all) : this(all, all, all, all) { }
    public Vector2 Sum => new(Left + Right, Top + Bottom);
}

/// <summary>Arranges the active children of its object, each frame before drawing: first all sizes from the leaves up, then all places.</summary>
public abstract class Layout : Component
{
    /// <summary>Its object can take the size of the content.</summary>
    protected internal abstract void Measure();
    protected internal abstract void Arrange();
}

/// <summary>The usual arrangements.</summary>
public sealed class LayoutGroup : Layout
{
    protected internal override void Measure() => LayoutPass.Measure(this, (RectTransform)Transform);
    protected internal override void Arrange() => LayoutPass.Place(this, (RectTransform)Transform);

    public Flow Flow { get; set; }
    public Vector2 Gap { get; set; }
    public Margins Padding { get; set; }

    /// <summary>Where the children are if there is more room: from 0 to 1, with y upwards.</summary>
    public Vector2 ChildAlign { get; set; } = new(0.5f);

    /// <summary>The object takes the size of its content.</summary>
    public bool FitsWidth { get; set; }
    public bool FitsHeight { get; set; }
    public bool IsReversed { get; set; }

    /// <summary>Used by grids.</summary>
    public Vector2 CellSize { get; set; } = new(100);
    /// <summary>Used by grids. With 0, as many as fit into the width.</summary>
    public int Columns { get; set; }
}

/// <summary>What an object asks of the layout group around it.</summary>
public sealed class LayoutElement : Component
{
    /// <summary>The group neither moves nor counts the object.</summary>
    public bool IsFree { get; set; }
    public Vector2? MinSize { get; set; }
    public Vector2? PreferredSize { get; set; }

    /// <summary>The share of the remaining room that it takes. 0 for none.</summary>
    public Vector2 Flexible { get; set; }
}

/// <summary>A component that knows how large its content is, such as a text.</summary>
public interface IMeasured
{
    /// <summary>The wanted size if the width is limited; nothing if the object's own size counts.</summary>
    Vector2? PreferredSize { get; }
}
