using System.Globalization;
using Modules.HoleGame.Runtime.View;
using Nelvora.Engine;
using Nelvora.Game.HoleGame.Look;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.HoleGame.Notes;

/// <summary>
/// A small lock on a thing that doesn't fit into the hole, with the size that it needs. It lies on a large thing, and points to one that it would
/// hide: just beside it, it would seem to lock the neighbours. The thing also has a red rim. If the hole touches several such things, the lock stays
/// with one until the player has had time to read it, but never after the hole has left.
/// </summary>
internal sealed class CoverLock : Component
{
    private const float PopSeconds = 0.14f, StaysSeconds = 0.6f, ReadSeconds = 1, Height = 56, Tip = 20;

    /// <summary>Half the width of the words that tell the hole's own size.</summary>
    private const float HalfSize = 96;

    /// <summary>From the middle of those words to the middle of the lock, if they are above each other.</summary>
    private const float Apart = 74;

    /// <summary>In radii of the hole: beyond this distance from its rim, the hole has left the thing.</summary>
    private const float Left = 0.25f;

    /// <summary>In heights of the lock: it only lies on things that are at least so high, since those can still be seen around it.</summary>
    private const float Roomy = 5;

    /// <summary>The lowest place in the canvas's world. The boosters are below it.</summary>
    private const float Lowest = -3.2f;

    private readonly LocalizedText _words = Hugging(Label("", Number.At(38).On(Red), 0), 560);
    private readonly SceneObject _plate, _pointer;
    private int? _told;
    private int _itemIndex;
    private float _shown;
    private double _leaves = double.MinValue, _isRead = double.MinValue;
    private Bounds _thing;
    private int _side = 1;

    public CoverLock()
    {
        _plate = Card(Red, 0, Height, Icon("lock", 42), _words);
        _plate.Add(new LayoutGroup { Gap = new Vector2(8), Padding = new Margins(8, 5, 18, 5), FitsWidth = true });
        _pointer = Pointer(Red);
        Group(0, 0, _plate.At(0, 0), _pointer.At(0, 0)).With(this);
        SceneObject.Active = false;
    }

    /// <summary>The item that it describes at present.</summary>
    public int? ItemIndex => _shown > 0 ? _itemIndex : null;

    /// <param name="size">The size to show, or 0 if growing doesn't help. Null if there is nothing to show.</param>
    public void Point(int? size, HoleCover? cover, IHoleGamePlayerView? hole)
    {
        var now = GameHost.Current.Clock.Now;
        if (size is { } needed && cover is { } thing && (thing.ItemIndex == ItemIndex || now >= _isRead))
        {
            if (thing.ItemIndex != ItemIndex)
            {
                _itemIndex = thing.ItemIndex;
                _isRead = now + ReadSeconds;
                _shown = 0;
            }
            _thing = thing.Box;
            _leaves = Math.Max(now + StaysSeconds, _isRead);
            // Put the lock on the side of the thing that is away from the hole, where it covers neither of them.
            if (_shown == 0)
                _side = hole != null && thing.Box.Center.Z < hole.PlayerPosition.Z ? -1 : 1;
            ShowNeededSize(needed);
        }
        if (hole != null && HasLeft(hole))
        {
            _leaves = now;
            _isRead = now;
        }
        var way = GameHost.Current.Clock.Delta / PopSeconds;
        _shown = Math.Clamp(_shown + (now < _leaves ? way : -way), 0, 1);
        SceneObject.Active = _shown > 0;
        Transform.LocalScale = new Vector3(_shown);
        if (_shown > 0)
            Place();
    }

    /// <summary>Hides the lock after the hole has grown: the thing may fit now, and the player reads the hole's own size.</summary>
    public void Forget()
    {
        _leaves = double.MinValue;
        _isRead = double.MinValue;
        _shown = 0;
    }

    private bool HasLeft(IHoleGamePlayerView hole)
    {
        var way = Vector3.Clamp(hole.PlayerPosition, _thing.Min, _thing.Max) - hole.PlayerPosition;
        return new Vector2(way.X, way.Z).Length() > (1 + Left) * hole.HoleRadius;
    }

    /// <summary>Puts the lock on the thing's middle, or beyond the edge of a small thing, as far as goals and boosters leave room.</summary>
    private void Place()
    {
        var (unit, depth) = (OnCanvas.Unit, Transform.Position.Z);
        var (place, room) = (OnCanvas.PlaceOf(_thing.Center, depth), MathF.Max(-OnCanvas.Corner.X - HalfWidth, 0));
        var (top, bottom) = (
            OnCanvas.PlaceOf(_thing.Center with { Y = _thing.Max.Y, Z = _thing.Max.Z }, depth).Y,
            OnCanvas.PlaceOf(_thing.Center with { Y = _thing.Min.Y, Z = _thing.Min.Z }, depth).Y);
        var isSmall = top - bottom < Roomy * Height * unit;
        if (isSmall)
            place.Y = (_side > 0 ? top : bottom) + _side * (Height / 2 + Tip / 2) * unit;
        var free = place with { X = Math.Clamp(place.X, -room, room), Y = Math.Clamp(place.Y, Lowest, OverHole.HighestBelowGoals(Height / 2)) };
        free = BesideSize(free, unit);
        Transform.Position = free;
        _pointer.Active = isSmall && free == place;
        _pointer.Transform.LocalPosition = new Vector3(0, -_side * (Height / 2 + Tip / 2 - 4), 0);
        _pointer.Transform.LocalAngles = new Vector3(0, 0, _side > 0 ? 0 : 180);
    }

    /// <summary>Moves a place to below the words that tell the hole's own size, or beside them if the boosters are too near.</summary>
    private Vector3 BesideSize(Vector3 place, float unit)
    {
        var (size, half) = (HoleSizeLabel.PlaceFor(place.Z), new Vector2(HalfWidth + HalfSize * unit, Apart * unit));
        if (MathF.Abs(place.X - size.X) >= half.X || MathF.Abs(place.Y - size.Y) >= half.Y)
            return place;
        return size.Y - half.Y >= Lowest ? place with { Y = size.Y - half.Y } : place with { X = size.X + MathF.CopySign(half.X, place.X - size.X) };
    }

    private float HalfWidth => MathF.Abs(Transform.ToWorld(new Vector3(Placing.RectOf(_plate).Size.X / 2, 0, 0)).X - Transform.Position.X);

    private void ShowNeededSize(int needed)
    {
        if (_told == needed)
            return;
        _told = needed;
        if (needed == 0)
            _words.SetLocalization("Too big for now!", "Too big for now!");
        else
            _words.SetLocalization("Size {0}", "Size {0}", needed.ToString(CultureInfo.InvariantCulture));
    }
}
