using System.Numerics;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Canvases;

/// <summary>One row of a list. Rows are reused for other items, so <see cref="SetData"/> must set everything each time.</summary>
public interface IRow<in T> : IPart
{
    void SetData(T item);
}

/// <summary>
/// A list of any length that makes only the rows in sight. Rows of one template are used again for each other.
/// </summary>
public partial class RecyclingList<T>(Func<T, IRow<T>> newRow, Func<T, float> length) : Component, IDragTarget, IWheelTarget, IEachFrame
{
    private readonly Dictionary<object, Stack<IRow<T>>> _spare = [];
    private readonly Dictionary<int, (IRow<T> Row, object Template)> _shown = [];
    private readonly List<int> _leaving = [];
    private readonly RowPlan _plan = new();
    private List<T> _items = [];
    private Vector2 _plannedSize = NotPlanned;

    public bool IsHorizontal { get; init; }
    public int Columns { get; init; } = 1;
    public float Gap { get; init; }

    /// <summary>Between the list's edges and its rows.</summary>
    public Margins Padding { get; init; }

    /// <summary>Rows with equal keys serve each other; by default all do.</summary>
    public Func<T, object>? TemplateOf { get; init; }

    /// <summary>Comes to rest only where a row begins.</summary>
    public bool Snaps { get; set; }

    /// <summary>
    /// If true, the first item follows after the last one, and the other way round. The positions and numbers
    /// of items then continue beyond both ends.
    /// </summary>
    public bool Loops { get => Axis.IsEndless; init => Axis.IsEndless = value; }
    public bool DragEnabled { get; set; } = true;
    public ScrollAxis Axis { get; } = new();

    public event Action? DragBegan;

    public IReadOnlyList<T> Items => _items;
    public int ShownCount => _shown.Count;

    /// <summary>The item that begins nearest to where the view begins.</summary>
    public int Nearest => NearestTo(Axis.Position + Before);

    /// <summary>How far the list has been scrolled, in canvas units.</summary>
    public float Scroll
    {
        get => Axis.Position;
        set
        {
            Plan();
            Axis.JumpTo(value);
            Refresh();
        }
    }

    /// <summary>Keeps the position and speed, unless the list should start again.</summary>
    public void SetItems(List<T> items, bool fromStart = false)
    {
        _items = items;
        RecycleAll();
        _plannedSize = NotPlanned;
        Plan();
        if (fromStart)
            Axis.JumpTo(0);
        else if (!Axis.IsHeld && Axis.Position > Axis.Range)
            Axis.JumpTo(Axis.Range);
        Refresh();
    }

    /// <summary>The row of an item, if it is in sight.</summary>
    public IRow<T>? RowAt(int index) => _shown.TryGetValue(index, out var entry) ? entry.Row : null;

    /// <summary>Shows a row: the given point of it at the given fraction of the view, both 0 at the start and 1 at the end.</summary>
    public void ScrollTo(int index, float viewFraction = 0.5f, float rowPivot = 0.5f, float seconds = 0, Action? arrived = null)
    {
        if (_items.Count == 0 || (!Loops && (index < 0 || index >= _items.Count)))
            throw new ArgumentOutOfRangeException(nameof(index), $"the list has {_items.Count} items, none at {index}");
        Plan();
        var place = StartOf(index) + _plan.LengthOf(PlaceInList(index)) * rowPivot - Axis.View * viewFraction;
        if (seconds > 0 && IsActiveAndEnabled)
        {
            Axis.GlideTo(place, seconds, arrived);
            return;
        }
        Axis.JumpTo(place);
        Refresh();
        arrived?.Invoke();
    }

    public float Speed => Axis.Speed;

    /// <summary>What is touched must not slide away under the finger.</summary>
    public void OnTouched() => Axis.Velocity = 0;

    public virtual void OnBeginDrag(PointerEvent pointer)
    {
        var way = Vector2.Abs(pointer.Position - pointer.PressPosition);
        if (!DragEnabled || (IsHorizontal ? way.Y > way.X : way.X > way.Y))
        {
            pointer.HandOn(SceneObject);
            return;
        }
        Axis.Hold();
        DragBegan?.Invoke();
    }

    public virtual void OnDrag(PointerEvent pointer)
    {
        if (!Axis.IsHeld)
            return;
        var way = pointer.ToUnits(pointer.Delta);
        Axis.Pull(IsHorizontal ? -way.X : way.Y, GameHost.Current.Clock.UnscaledDelta);
        Refresh();
    }

    public virtual void OnEndDrag(PointerEvent pointer)
    {
        Axis.LetGo();
        if (Snaps && _items.Count > 0)
            Axis.GlideTo(StartOf(NearestTo(Axis.Destination + Before)) - Before, 0.3f);
    }

    public virtual void OnWheel(float turns)
    {
        if (DragEnabled)
            Axis.Turn(turns);
    }

    public virtual void EachFrame()
    {
        if (View.Size != _plannedSize)
        {
            Plan();
            Refresh();
        }
        if (!Axis.IsMoving)
            return;
        Axis.Step(GameHost.Current.Clock.UnscaledDelta);
        Refresh();
    }

    /// <summary>A hidden list doesn't move, but somebody may wait until it has arrived. Its rows follow when it is seen again.</summary>
    protected override void OnDisable()
    {
        _plannedSize = NotPlanned;
        Axis.Arrive();
    }
}
