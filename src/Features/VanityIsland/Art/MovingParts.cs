using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using Nelvora.Game.Presentation.Theme;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.VanityIsland.Art;

/// <summary>Turns a picture in a plane that is seen at a slant: it keeps to its ellipse.</summary>
public sealed class Wheel(SceneObject turned, float secondsForARound) : Component, IEachFrame
{
    /// <summary>In turns.</summary>
    public float Position { get; private set; }
    public float Speed { get; set; } = 1;

    /// <param name="parts">Around the hub, which is the middle of their parent.</param>
    /// <param name="flatness">The visible height of a circle, compared to its width.</param>
    /// <param name="seconds">The time for one turn to the left. Negative values turn to the right.</param>
    public static Wheel Of(SceneObject parts, float flatness, float seconds)
    {
        Scale(parts, 1 / flatness);
        var turned = Group(0, 0, parts.At(0, 0));
        var slanted = Group(0, 0, turned.At(0, 0));
        Scale(slanted, flatness);
        return slanted.Add(new Wheel(turned, seconds));
    }

    public void EachFrame()
    {
        Position += GameHost.Current.Clock.Delta / secondsForARound * Speed;
        Position -= MathF.Floor(Position);
        turned.Transform.LocalAngles = new Vector3(0, 0, Position * 360);
    }

    private static void Scale(SceneObject part, float height) => part.Transform.LocalScale = new Vector3(1, height, 1);
}

/// <summary>Gondolas that hang upright from a turning wheel.</summary>
/// <param name="wheel">Takes them along.</param>
/// <param name="gondolas">In order, beginning at the right and going around to the left.</param>
/// <param name="radius">The visible radius of the wheel, horizontally and vertically.</param>
public sealed class Gondolas(Wheel wheel, SceneObject[] gondolas, Vector2 radius) : Component, IEachFrame
{
    public void EachFrame()
    {
        for (var i = 0; i < gondolas.Length; i++)
        {
            var start = i / (float)gondolas.Length;
            // Moved from where it was painted.
            Placing.RectOf(gondolas[i]).MotionOffset = On(start + wheel.Position) - On(start);
        }
    }

    private Vector2 On(float turns)
    {
        var (sin, cos) = MathF.SinCos(turns * MathF.Tau);
        return radius * new Vector2(cos, sin);
    }
}

/// <summary>Ponies that go round, rise and sink. Those behind the column pass behind it.</summary>
public sealed class Ponies : Component, IEachFrame
{
    private const int Count = 8, Views = 24, Columns = 6;
    private const float SecondsForARound = 14, PoleHeight = 112, Rise = 6;
    private static readonly Vector2 Radius = new(83.3f, 57);
    private static readonly string[] Coats = ["FFFFFF", "FFE3C2", "E6F0FF", "FFD3E2"];

    private readonly Sprite[] _views;
    private readonly Sprite _pole = GameHost.Current.Part<SpriteAtlas>().Bake("island/pole", new Vector2(8, PoleHeight), 1, default, static canvas =>
    {
        canvas.Round(0, 0, 8, PoleHeight, 4, Paints.Plain(Color.Hex("8A4A06")));
        canvas.Round(2, 0, 6, PoleHeight, 2, Paints.Plain(Color.Hex("FFC63A")));
    });
    private readonly (Image Pony, Image Pole)[] _back = new (Image, Image)[Count], _front = new (Image, Image)[Count];
    private float _turned;

    public Ponies(IslandArt art)
    {
        _views = [.. Enumerable.Range(0, Views).Select(view => art.Frames("ponies", view, Columns, Views / Columns))];
        for (var i = 0; i < Count; i++)
        {
            _back[i] = Make(i);
            _front[i] = Make(i);
        }
        Back = Group(0, 0, [.. _back.SelectMany(static pony => new[] { pony.Pole.SceneObject, pony.Pony.SceneObject })]);
        Front = Group(0, 0, [.. _front.SelectMany(static pony => new[] { pony.Pole.SceneObject, pony.Pony.SceneObject })]);
        Front.Add(this);
    }

    public SceneObject Back { get; }
    public SceneObject Front { get; }

    public void EachFrame()
    {
        _turned = (_turned + GameHost.Current.Clock.Delta / SecondsForARound) % 1;
        for (var i = 0; i < Count; i++)
            Place(i);
    }

    private void Place(int i)
    {
        var turns = (_turned + i / (float)Count) % 1;
        var (sin, cos) = MathF.SinCos(turns * MathF.Tau);
        var isBehind = sin > 0;
        _back[i].Pony.SceneObject.Active = isBehind;
        _back[i].Pole.SceneObject.Active = isBehind;
        _front[i].Pony.SceneObject.Active = !isBehind;
        _front[i].Pole.SceneObject.Active = !isBehind;
        var (pony, pole) = isBehind ? _back[i] : _front[i];
        var place = Radius * new Vector2(cos, sin);
        var view = (int)MathF.Round((turns + 0.25f) * Views) % Views;
        pony.Sprite = _views[view];
        Placing.RectOf(pony).AnchoredPosition = place + new Vector2(0, 24 + Rise * MathF.Sin((turns * 4 + i * 0.5f) * MathF.Tau));
        Placing.RectOf(pole).AnchoredPosition = place + new Vector2(0, PoleHeight / 2 - 11);
    }

    private (Image, Image) Make(int i)
    {
        var pony = Group(_views[0].Size.X, _views[0].Size.Y).Add(new Image { Sprite = _views[0], Tint = Color.Hex(Coats[i % Coats.Length]) });
        var pole = Group(8, PoleHeight).Add(new Image { Sprite = _pole });
        return (pony, pole);
    }
}

/// <summary>A figure that hops from one place to another, and dances where it rests. Its shadow stays on the ground.</summary>
public sealed class Stroll(RectTransform figure, Vector2[] places, float start) : Component, IEachFrame
{
    private const float Speed = 40, HopLength = 0.42f, HopHeight = 14, Rest = 3.4f;

    private Vector2 _place = places[0];
    private int _goal = 1 % places.Length;
    private float _rest = start, _hop;

    public void EachFrame()
    {
        var seconds = GameHost.Current.Clock.Delta;
        if ((_rest -= seconds) > 0)
        {
            var beat = MathF.Sin(_rest * 5);
            figure.MotionAngle = 4 * beat;
            figure.MotionScale = new Vector2(1, 1 - 0.03f * beat * beat);
            return;
        }
        _hop = (_hop + seconds / HopLength) % 1;
        var way = places[_goal] - _place;
        var step = Speed * seconds;
        _place = way.Length() > step ? _place + way * (step / way.Length()) : places[_goal];
        Placing.RectOf(this).MotionOffset = _place - places[0];
        var height = MathF.Sin(_hop * MathF.PI);
        // Pressed down where it lands, and drawn out in the air.
        var stretch = 0.08f * height - 0.13f * MathF.Pow(1 - height, 3);
        figure.MotionAngle = 0;
        figure.MotionOffset = new Vector2(0, height * HopHeight);
        figure.MotionScale = new Vector2(1 - 0.7f * stretch, 1 + stretch);
        if (_place != places[_goal])
            return;
        figure.MotionOffset = Vector2.Zero;
        _goal = (_goal + 1) % places.Length;
        _rest = Rest + places.Length * 0.9f;
        _hop = 0;
    }
}
