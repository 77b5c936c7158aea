namespace Nelvora.Game.Screens.Widgets;

/// <summary>Places the children of a rectangle between two points, as soon as they are others than before.</summary>
public abstract class PointsLayout : Component, IAfterFrame
{
    private List<Transform> _arranged = [], _found = [];

    public void AfterFrame()
    {
        _found.Clear();
        foreach (var child in SceneObject)
        {
            if (Takes(child))
                _found.Add(child.Transform);
        }
        if (_found.SequenceEqual(_arranged))
            return;
        (_arranged, _found) = (_found, _arranged);
        if (_arranged.Count > 0)
            Distribute((RectTransform)Transform, _arranged);
    }

    protected virtual bool Takes(SceneObject child) => true;
    protected abstract void Distribute(RectTransform rect, List<Transform> children);
}

/// <summary>From the middle of the lower edge to that of the upper one.</summary>
public sealed class EndPointsLayoutGroup : PointsLayout
{
    /// <summary>How far the ends lie beyond the edges, as a part of half the way.</summary>
    public float padding;

    protected override void Distribute(RectTransform rect, List<Transform> children)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        rect.GetWorldCorners(corners);
        var (bottom, top) = ((corners[0] + corners[3]) / 2, (corners[1] + corners[2]) / 2);
        var middle = (bottom + top) / 2;
        bottom = middle + (bottom - middle) * (1 + padding);
        top = middle + (top - middle) * (1 + padding);
        for (var i = 0; i < children.Count; i++)
            children[i].Position = Vector3.Lerp(bottom, top, i / MathF.Max(children.Count - 1, 1));
    }
}

/// <summary>From the left edge to the right one, only those that are active.</summary>
public sealed class HorizontalEndPointsLayoutGroup : PointsLayout
{
    public float _paddingLeft, _paddingRight, _verticalOffset;
    public bool _reverseArrangement;

    protected override bool Takes(SceneObject child) => child.ActiveInHierarchy;

    protected override void Distribute(RectTransform rect, List<Transform> children)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        rect.GetWorldCorners(corners);
        var left = (corners[0] + corners[1]) / 2 + new Vector3(_paddingLeft, _verticalOffset, 0);
        var right = (corners[2] + corners[3]) / 2 + new Vector3(-_paddingRight, _verticalOffset, 0);
        for (var i = 0; i < children.Count; i++)
        {
            var fromRight = _reverseArrangement != rect.IsMirrored ? i : children.Count - 1 - i;
            children[i].Position = Vector3.Lerp(right, left, fromRight / MathF.Max(children.Count - 1, 1));
        }
    }
}
