namespace UI.Refreshable;

/// <summary>Adapts to the size of something else at each call of <see cref="Refresh"/>.</summary>
public abstract class BaseRefreshable : Component
{
    public abstract void Refresh();
}

/// <summary>Refreshes several, one after the other.</summary>
public sealed class RefreshableSequence(params BaseRefreshable[] _sequence) : BaseRefreshable
{
    public override void Refresh()
    {
        foreach (var refreshable in _sequence)
            refreshable.Refresh();
    }
}

/// <summary>Of a picture.</summary>
public enum Edge { Top, Right, Bottom, Left }

/// <summary>Stands at the middle of an edge of a picture.</summary>
public sealed class SpriteEdgeConstraint(RectTransform? targetSpriteRenderer, Edge edge, Vector3 offset) : BaseRefreshable
{
    public override void Refresh()
    {
        if (targetSpriteRenderer == null)
            return;
        Span<Vector3> corners = stackalloc Vector3[4];
        targetSpriteRenderer.GetWorldCorners(corners);
        var (middle, half) = ((corners[0] + corners[2]) / 2, Vector3.Abs(corners[2] - corners[0]) / 2);
        Transform.Position = offset + edge switch
        {
            Edge.Top => middle with { Y = middle.Y + half.Y },
            Edge.Right => middle with { X = middle.X + half.X },
            Edge.Bottom => middle with { Y = middle.Y - half.Y },
            Edge.Left => middle with { X = middle.X - half.X },
        };
    }
}

/// <summary>Turns with the width of a picture, as a wheel that it runs over.</summary>
public sealed class WireSpriteSizeToRotation(RectTransform? targetSpriteRenderer, float rotationOffsetZ) : BaseRefreshable
{
    private const float rotationLap = 2.89855f;

    public float rotationFactor = 1;

    public override void Refresh()
    {
        if (targetSpriteRenderer == null)
            return;
        var degrees = rotationOffsetZ + targetSpriteRenderer.Size.X * (rotationFactor * rotationLap) * 36;
        Transform.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, degrees * MathF.PI / 180);
    }
}
