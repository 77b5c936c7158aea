using System.Numerics;
using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Canvases;

/// <summary>
/// A rectangle on a canvas, with y up. Anchors give its place within the parent, so that it fits any window. Animated offsets are kept apart from the
/// place, so that an interrupted motion leaves nothing crooked.
/// </summary>
public sealed class RectTransform : Transform
{
    private Vector2 _anchorMin = new(0.5f), _anchorMax = new(0.5f), _pivot = new(0.5f), _anchoredPosition, _sizeDelta = new(100);
    private Vector2 _motionOffset, _motionScale = Vector2.One, _size;
    private Vector2? _hold;
    private int _sizeVersion = -1, _mirrorVersion = -1;
    private bool _isMirrored;

    /// <summary>The corners of the parent, 0 to 1, between which this rectangle is hung up.</summary>
    public Vector2 AnchorMin { get => _anchorMin; set => Change(ref _anchorMin, value); }
    public Vector2 AnchorMax { get => _anchorMax; set => Change(ref _anchorMax, value); }

    /// <summary>The point of the rectangle that is placed, and about which it turns and grows.</summary>
    public Vector2 Pivot { get => _pivot; set => Change(ref _pivot, value); }
    public Vector2 AnchoredPosition { get => _anchoredPosition; set => Change(ref _anchoredPosition, value); }

    /// <summary>The size, or how much larger it is than the stretched anchors.</summary>
    public Vector2 SizeDelta { get => _sizeDelta; set => Change(ref _sizeDelta, value); }

    /// <summary>The greatest width, however wide the parent is, so that parts which belong together stay together in a wide window.</summary>
    public float Widest { get; set => Change(ref field, value); } = float.PositiveInfinity;

    /// <summary>Away from its place, by the steps of a script.</summary>
    public Vector2 MotionOffset { get => _motionOffset; set => Change(ref _motionOffset, value); }
    public Vector2 MotionScale { get => _motionScale; set => Change(ref _motionScale, value); }
    public float MotionAlpha { get; set; } = 1;

    /// <summary>An additional opacity that other code sets, independent of the object's own.</summary>
    public float OuterAlpha { get; set; } = 1;

    /// <summary>If true, the part and everything below it is drawn in shades of a pale violet.</summary>
    public bool IsGrey { get; set; }

    /// <summary>In degrees, added to the rotation.</summary>
    public float MotionAngle { get; set => Change(ref field, value); }

    /// <summary>
    /// The point of the rectangle that hangs at the anchor, if it isn't the pivot: an edge keeps its distance when the size changes.
    /// </summary>
    public Vector2? Hold
    {
        get => _hold;
        set
        {
            if (_hold == value)
                return;
            _hold = value;
            MarkMoved();
        }
    }

    /// <summary>Seen as in a mirror, with all that hangs below it: so a page is read from right to left.</summary>
    public bool IsMirror { get; set => Change(ref field, value); }

    /// <summary>True if this part and everything below it is never mirrored, even inside a mirrored parent.</summary>
    public bool Stays { get; set => Change(ref field, value); }

    public override bool IsMirrored
    {
        get
        {
            if (_mirrorVersion != Version)
            {
                _isMirrored = !Stays && IsMirror != base.IsMirrored;
                _mirrorVersion = Version;
            }
            return _isMirrored;
        }
    }

    /// <summary>1, or -1 where x grows to the left of the screen: between the two multiply by it.</summary>
    public int Reading => IsMirrored ? -1 : 1;

    public RectTransform? ParentRect => Parent as RectTransform;

    public Vector2 Size
    {
        get
        {
            if (_sizeVersion != Version)
            {
                _size = _anchorMin == _anchorMax ? _sizeDelta : (_anchorMax - _anchorMin) * ParentSize + _sizeDelta;
                _size.X = MathF.Min(_size.X, Widest);
                _sizeVersion = Version;
            }
            return _size;
        }
        set => SizeDelta = value - (_anchorMax - _anchorMin) * ParentSize;
    }

    /// <summary>Around the pivot, in this object's own space.</summary>
    public Rect Rect
    {
        get
        {
            var size = Size;
            return new Rect(-_pivot.X * size.X, -_pivot.Y * size.Y, size.X, size.Y);
        }
    }

    public override Vector3 LocalPosition
    {
        get
        {
            var place = AnchorPoint + _anchoredPosition;
            return new Vector3(place, base.LocalPosition.Z);
        }
        set
        {
            base.LocalPosition = new Vector3(0, 0, value.Z);
            AnchoredPosition = new Vector2(value.X, value.Y) - AnchorPoint;
        }
    }

    protected override Matrix4x4 LocalMatrix => IsTurnedOver ? TurnOver * OwnMatrix : OwnMatrix;

    /// <summary>An object that moves between a mirrored page and one that isn't must not appear mirrored because of that.</summary>
    protected override Matrix4x4 WithoutMirror(Matrix4x4 local)
    {
        var own = IsTurnedOver ? TurnOver * local : local;
        return own.GetDeterminant() < 0 == LocalScale.X * LocalScale.Y < 0 ? own : Matrix4x4.CreateScale(-1, 1, 1) * own;
    }

    private Matrix4x4 OwnMatrix =>
        Matrix4x4.CreateScale(LocalScale * new Vector3(_motionScale, 1))
        * Matrix4x4.CreateRotationZ(MotionAngle * MathF.PI / 180) * Matrix4x4.CreateFromQuaternion(LocalRotation)
        * Matrix4x4.CreateTranslation(LocalPosition + new Vector3(_motionOffset, 0));

    private bool IsTurnedOver => Stays ? base.IsMirrored : IsMirror;

    /// <summary>Exchanges left and right within the rectangle.</summary>
    private Matrix4x4 TurnOver => Matrix4x4.CreateScale(-1, 1, 1) * Matrix4x4.CreateTranslation(2 * Rect.Center.X, 0, 0);

    private Vector2 ParentSize => ParentRect?.Size ?? Vector2.Zero;

    /// <summary>The position of the pivot without any movement from its anchors.</summary>
    private Vector2 AnchorPoint
    {
        get
        {
            var hold = _hold ?? _pivot;
            var fromHold = _hold == null ? Vector2.Zero : (_pivot - hold) * Size;
            return ParentRect is { } parent
                ? (_anchorMin + (_anchorMax - _anchorMin) * hold - parent._pivot) * parent.Size + fromHold
                : fromHold;
        }
    }

    /// <summary>Hangs the rectangle at one point of its parent.</summary>
    public void SetAnchor(Vector2 point) => (AnchorMin, AnchorMax) = (point, point);

    /// <summary>Fills the parent, but for a margin.</summary>
    public void Stretch(float margin = 0)
    {
        AnchorMin = Vector2.Zero;
        AnchorMax = Vector2.One;
        AnchoredPosition = Vector2.Zero;
        SizeDelta = new Vector2(-2 * margin);
    }

    /// <summary>Lower left, upper left, upper right, lower right, in the world.</summary>
    public void GetWorldCorners(Span<Vector3> corners)
    {
        var (min, max) = (Rect.Min, Rect.Max);
        var (left, right) = IsMirrored ? (max.X, min.X) : (min.X, max.X);
        corners[0] = ToWorld(new Vector3(left, min.Y, 0));
        corners[1] = ToWorld(new Vector3(left, max.Y, 0));
        corners[2] = ToWorld(new Vector3(right, max.Y, 0));
        corners[3] = ToWorld(new Vector3(right, min.Y, 0));
    }

    /// <summary>Whether a point of the canvas plane, in the world, lies inside.</summary>
    public bool Contains(Vector3 world)
    {
        var local = ToLocal(world);
        return Rect.Contains(new Vector2(local.X, local.Y));
    }

    public override void CopyFrom(Transform other)
    {
        base.CopyFrom(other);
        if (other is not RectTransform rect)
            return;
        _anchorMin = rect._anchorMin;
        _anchorMax = rect._anchorMax;
        _pivot = rect._pivot;
        _hold = rect._hold;
        _anchoredPosition = rect._anchoredPosition;
        _sizeDelta = rect._sizeDelta;
        Widest = rect.Widest;
        Stays = rect.Stays;
        MarkMoved();
    }

    public override Transform NewOfSameKind() => new RectTransform();

    private void Change<T>(ref T field, T value) where T : struct, IEquatable<T>
    {
        if (field.Equals(value))
            return;
        field = value;
        MarkMoved();
    }
}
