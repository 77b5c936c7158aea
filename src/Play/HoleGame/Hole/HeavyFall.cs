using Nelvora.Game.HoleGame.Items;

namespace Nelvora.Game.HoleGame.Hole;

/// <summary>
/// A large thing tips over the hole's rim, slowly at first, and drops. Only its picture does, and goes with the hole: the body falls ahead of it.
/// </summary>
public sealed class HeavyFall : Component, IAfterFrame
{
    /// <summary>
    /// Things smaller than SmallestSize fall lightly, even into a small hole. So do things that fill less than SmallestShare of the hole's width.
    /// </summary>
    private const float SmallestSize = 1.9f, SmallestShare = 0.4f;

    private const float TipSeconds = 0.2f, Tip = 1.2f, LeastLeaning = 0.5f, Depth = 3;

    /// <summary>The heavier it is, the longer it resists, and the longer it falls.</summary>
    private const float LongestStay = 0.04f, ShortestDrop = 0.2f, LongestDrop = 0.26f;

    private readonly HoleGameItemView _item;
    private readonly Transform _hole;
    private readonly Action<HeavyFall> _onDrop;
    private readonly float _radius;
    private readonly Vector3 _place, _away;
    private readonly Quaternion _turn;
    private readonly float _height, _leaning;
    private float _time;
    private bool _drops;

    public HeavyFall(HoleGameItemView item, Transform hole, float radius, Action<HeavyFall> onDrop)
    {
        _item = item;
        _hole = hole;
        _radius = radius;
        _onDrop = onDrop;
        var box = item.RendererBounds;
        _place = item.Transform.Position - hole.Position;
        _turn = item.Transform.Rotation;
        _height = box.Size.Y;
        _away = (box.Center - hole.Position) with { Y = 0 };
        // A thing right above the hole hardly tips, and a thing that already lies on its side only drops.
        _leaning = Math.Clamp(_away.Length() / (0.5f * radius), LeastLeaning, 1) * MathF.Max(item.Transform.Up.Y, 0);
        Weight = Math.Clamp(Width(item) / (2 * radius), 0, 1);
        var picture = new SceneObject("heavy fall").With(this);
        picture.Transform.LocalScale = item.Transform.Scale;
        foreach (var part in item.LeavePicture())
            picture.Add(part);
        Place();
    }

    public static bool IsHeavy(HoleGameItemView item, float radius)
    {
        var width = Width(item);
        return width >= SmallestSize && width >= SmallestShare * 2 * radius && item is { ItemEffect: null, ShrunkAmount: 0 };
    }

    private float Stay => LongestStay * _leaning * Weight;
    private float DropSeconds => float.Lerp(ShortestDrop, LongestDrop, Weight);

    /// <summary>True if a trick has begun, so that the body stands on the floor again.</summary>
    private bool IsHeld => _item.Alive() && _item is { HasLeftPicture: true, Consumed: false } && _item.GetWorldBounds().Center.Y > 0;

    /// <summary>The thing's width as a share of the hole's.</summary>
    public float Weight { get; }

    public void AfterFrame()
    {
        // While the level is paused, the picture must not fall on, like the body.
        if (_item is { HasLeftPicture: true, Consumed: false, IsPhysicsActive: false })
            return;
        _time += GameHost.Current.Clock.Delta;
        if (!_drops && _time > Stay + DropSeconds / 2)
        {
            _drops = true;
            _onDrop(this);
        }
        if (_time < Stay + DropSeconds)
        {
            Place();
            return;
        }
        if (IsHeld)
            _item.TakeBackPicture();
        SceneObject.Destroy();
    }

    private static float Width(HoleGameItemView item)
    {
        var size = item.RendererBounds.Size;
        return (size.X + size.Y + size.Z) / 3;
    }

    private void Place()
    {
        var way = _away.Length();
        var (tipped, dropped) = (_time / TipSeconds, MathF.Max(_time - Stay, 0) / DropSeconds);
        var angle = Tip * _leaning * (0.4f * tipped + 0.6f * tipped * tipped);
        var outwards = way > 0.01f ? _away / way : Vector3.UnitZ;
        var turn = Quaternion.CreateFromAxisAngle(new Vector3(-outwards.Z, 0, outwards.X), angle);
        var rim = outwards * MathF.Min(way, _radius);
        var sunk = -(_height / 2 + Depth) * dropped * (0.3f + 0.7f * dropped) * Vector3.UnitY - _away * (0.6f * MathF.Min(dropped, 1));
        Transform.Position = _hole.Position + rim + Vector3.Transform(_place - rim, turn) + sunk;
        Transform.Rotation = turn * _turn;
    }
}
