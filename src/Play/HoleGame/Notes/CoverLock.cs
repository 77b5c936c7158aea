using System.Globalization;
using System.Numerics;
using Modules.HoleGame.Runtime.View;
using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.HoleGame.Notes;

/// <summary>
/// A small lock with the size that a thing needs which doesn't fit. It stands behind the thing, as the hole sees it, and covers neither.
/// Among several it stays with one until that has been read, but never longer than the hole does.
/// </summary>
internal sealed class CoverLock : Component
{
    private const float PopSeconds = 0.14f, StaysSeconds = 0.6f, ReadSeconds = 1, Height = 84, Aside = Height / 2 + 6;

    /// <summary>In radii of the hole: so far from its rim a thing has been left.</summary>
    private const float Left = 0.25f;

    /// <summary>Below that, in the canvas's world, the boosters lie.</summary>
    private const float Lowest = -3.2f;

    private readonly LocalizedText _words = Hugging(Label("", Number.At(56).On(Red), 0), 560);
    private readonly SceneObject _plate;
    private int _told = -1, _itemIndex;
    private float _shown;
    private double _leaves = double.MinValue, _isRead = double.MinValue;
    private Bounds _thing;
    private bool _isNearer;

    public CoverLock()
    {
        _plate = Card(Red, 0, Height, Icon("lock", 66), _words);
        _plate.Add(new LayoutGroup { Gap = new Vector2(8), Padding = new Margins(12, 9, 26, 9), FitsWidth = true });
        Group(0, 0, _plate.At(0, Aside)).With(this);
        SceneObject.Active = false;
    }

    /// <summary>Of which it tells now.</summary>
    public int? ItemIndex => _shown > 0 ? _itemIndex : null;

    /// <param name="size">0 where growing isn't what helps; nothing once the hole has left the thing.</param>
    public void Point(int? size, HoleCover? cover, IHoleGamePlayerView? hole)
    {
        var now = GameHost.Current.Clock.Now;
        if (size is { } needed && cover is { } thing && (thing.ItemIndex == ItemIndex || now >= _isRead))
        {
            if (thing.ItemIndex != ItemIndex)
                (_itemIndex, _isRead, _shown) = (thing.ItemIndex, now + ReadSeconds, 0);
            (_thing, _leaves) = (thing.Box, Math.Max(now + StaysSeconds, _isRead));
            Tell(needed);
        }
        if (hole != null && HasLeft(hole))
            (_leaves, _isRead) = (now, now);
        var (way, wasHidden) = (GameHost.Current.Clock.Delta / PopSeconds, _shown == 0);
        _shown = Math.Clamp(_shown + (now < _leaves ? way : -way), 0, 1);
        SceneObject.Active = _shown > 0;
        Transform.LocalScale = new Vector3(_shown);
        if (_shown > 0 && hole != null)
            Place(hole.PlayerPosition, hole.HoleRadius, wasHidden);
    }

    /// <summary>The hole has grown: the thing may fit now, and the hole's own size is what is read.</summary>
    public void Forget() => (_leaves, _isRead, _shown) = (double.MinValue, double.MinValue, 0);

    private bool HasLeft(IHoleGamePlayerView hole)
    {
        var way = Vector3.Clamp(hole.PlayerPosition, _thing.Min, _thing.Max) - hole.PlayerPosition;
        return new Vector2(way.X, way.Z).Length() > (1 + Left) * hole.HoleRadius;
    }

    /// <summary>Beyond what reaches farther, the thing or the hole. It never changes sides while it is read.</summary>
    private void Place(Vector3 hole, float radius, bool choosesSide)
    {
        var rim = new Vector3(0, 0, radius);
        var far = MathF.Max(OnCanvas(_thing.Max).Y, OnCanvas(hole + rim).Y);
        var near = MathF.Min(OnCanvas(_thing.Min).Y, OnCanvas(hole - rim).Y);
        var corner = GameHost.Current.Part<CanvasRenderer>().ScreenCamera.ToWorld(Vector2.Zero);
        var highest = OverHole.HighestBelowGoals(Aside + Height / 2);
        if (choosesSide)
            _isNearer = (hole.Z > _thing.Center.Z || far > highest) && near > Lowest;
        var room = MathF.Max(-corner.X - HalfWidth, 0);
        Transform.Position = Transform.Position with { X = Math.Clamp(OnCanvas(_thing.Center).X, -room, room), Y = MathF.Min(_isNearer ? near : far, highest) };
        _plate.Transform.LocalPosition = new Vector3(0, _isNearer ? -Aside : Aside, 0);
    }

    private float HalfWidth => MathF.Abs(Transform.ToWorld(new Vector3(Placing.RectOf(_plate).Size.X / 2, 0, 0)).X - Transform.Position.X);
    private Vector3 OnCanvas(Vector3 place) => OverHole.OnCanvas(place, Transform.Position.Z);

    private void Tell(int needed)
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
