using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;

namespace Nelvora.Game.Screens.Widgets;

/// <summary>Places the children of a rectangle between two points, as soon as there are others.</summary>
public abstract class PointsLayout : Component, IAfterFrame
{
    private int _arranged = -1;

    public void AfterFrame()
    {
        var count = CountOfChildren();
        if (count == _arranged)
            return;
        _arranged = count;
        if (count > 0)
            Distribute((RectTransform)Transform);
    }

    protected virtual int CountOfChildren() => SceneObject.ChildCount;
    protected abstract void Distribute(RectTransform rect);
}

/// <summary>From the middle of the lower edge to that of the upper one.</summary>
public sealed class EndPointsLayoutGroup : PointsLayout
{
    /// <summary>How far the ends lie beyond the edges, as a part of half the way.</summary>
    public float padding;

    protected override void Distribute(RectTransform rect)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        rect.GetWorldCorners(corners);
        var (bottom, top) = ((corners[0] + corners[3]) / 2, (corners[1] + corners[2]) / 2);
        var middle = (bottom + top) / 2;
        (bottom, top) = (middle + (bottom - middle) * (1 + padding), middle + (top - middle) * (1 + padding));
        for (var i = 0; i < SceneObject.ChildCount; i++)
            SceneObject.Child(i).Transform.Position = Vector3.Lerp(bottom, top, i / MathF.Max(SceneObject.ChildCount - 1, 1));
    }
}

/// <summary>From the left edge to the right one, only those that are active.</summary>
public sealed class HorizontalEndPointsLayoutGroup : PointsLayout
{
    public float _paddingLeft, _paddingRight, _verticalOffset;
    public bool _reverseArrangement;

    private readonly List<Transform> _active = [];

    protected override int CountOfChildren()
    {
        _active.Clear();
        foreach (var child in SceneObject)
        {
            if (child.ActiveInHierarchy)
                _active.Add(child.Transform);
        }
        return _active.Count;
    }

    protected override void Distribute(RectTransform rect)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        rect.GetWorldCorners(corners);
        var left = (corners[0] + corners[1]) / 2 + new Vector3(_paddingLeft, _verticalOffset, 0);
        var right = (corners[2] + corners[3]) / 2 + new Vector3(-_paddingRight, _verticalOffset, 0);
        for (var i = 0; i < _active.Count; i++)
        {
            var fromRight = _reverseArrangement ? i : _active.Count - 1 - i;
            _active[i].Position = Vector3.Lerp(right, left, fromRight / MathF.Max(_active.Count - 1, 1));
        }
    }
}
