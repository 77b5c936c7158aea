/*
 * Fills the host's shared BoardRenderer with one example of each effect and keeps them moving.
 * OnWake sets up the floor, hole, lamp, trail and objects, OnEnable and OnDisable show and hide
 * the board for this component, and EachFrame moves the duck with its trail, runs the belt and
 * repeats the bursts.
 */
using Nelvora.Engine;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Views;

namespace Nelvora.Game.HoleGame.Look;

/// <summary>Everything on a board that is no item: letters, a lamp, a trail, bursts, a lone shadow and a running belt.</summary>
public sealed class EffectShow : Component, IEachFrame
{
    private readonly BoardMesh _duck = new() { Shape = "duck", IsAwake = true }, _belt = new() { Shape = "belt of the gallery" };
    private BoardRenderer _board = null!;
    private BoardTrail _trail = null!;
    private float _time, _nextBurst;

    [Sample("board_effects")]
    public static SceneObject Sample() => new SceneObject("effects").With(new EffectShow());

    protected override void OnWake()
    {
        _board = GameHost.Current.Part<BoardRenderer>();
        ItemShapes.AddTo(_board);
        // The renderer belongs to the host and not to this show, so the shape may be there
        // already.
        if (!_board.HasShape(_belt.Shape!))
            _board.AddShape(_belt.Shape!, Belt(), isGround: true);
        // The ranges give x from -1 to 1 and z from -3 to 3, so 21 floor cells.
        _board.SetFloor(FloorMesh.Build(Enumerable.Range(-1, 3).SelectMany(x => Enumerable.Range(-3, 7).Select(z => (x, z))).ToHashSet()));
        _board.SetHole(new Vector3(0, 0, -2), 1.7f);
        _board.Camera.Target = new Vector3(0, 0, 1);
        _trail = _board.Effects.AddTrail(Color.Hex("FFF6C8").Fade(0.9f), 0.7f, 0.6f);
        Put(_duck, Vector3.Zero);
        Put(_belt, new Vector3(0, 0.03f, 10));
        Put(new BoardMesh { Shape = "crate" }, new Vector3(-5, 0, 3));
        Put(new BoardMesh { Shape = "tree", ShadowOnly = true }, new Vector3(5, 0, 3));
        Put(new BoardText { Value = "SIZE 12", Size = 2.2f, Tint = Color.Hex("FFD23A") }, new Vector3(0, 0.8f, 6)).LocalAngles = new Vector3(
            40, 0, 0);
        _board.Lamp = new SpotLight(new Vector3(-3, 26, -14), new Vector3(0, 0, 1)) { Angle = 24 };
    }

    protected override void OnEnable() => _board.ShowFor(this);
    protected override void OnDisable() => _board.HideFor(this);

    public void EachFrame()
    {
        var seconds = GameHost.Current.Clock.Delta;
        _time += seconds;
        // The duck circles the hole at (0, -2), with x from -4 to 4 and z from -5 to 1. Three
        // radians a second are about 172 degrees, the factor of its turn below, so it turns once
        // per round, in about 2.1 seconds. Change both together.
        var (sin, cos) = MathF.SinCos(_time * 3);
        _duck.Transform.Position = new Vector3(sin * 4, 0.3f, cos * 3 - 2);
        _duck.Transform.LocalAngles = new Vector3(0, _time * 172, 0);
        _trail.MoveTo(_duck.Transform.Position + new Vector3(0, 0.3f, 0));
        _belt.Flow = _time;
        // The next time starts at 0, so the first frame bursts at once, and later ones follow at
        // least 0.8 seconds apart.
        if (_time < _nextBurst)
            return;
        _nextBurst = _time + 0.8f;
        _board.Effects.Burst(_board.HoleCenter, Bursts.Swallow, _board.HoleRadius);
        _board.Effects.Burst(new Vector3(-5, 0, 3), Bursts.Dust, 2);
        _board.Effects.Burst(new Vector3(5, 0.5f, -6), Bursts.Grow);
    }

    /// <summary>
    /// Gives the part an object of its own below this one, and returns its transform for further
    /// changes, such as the tilt of the text.
    /// </summary>
    private Transform Put(Component part, Vector3 place)
    {
        var item = new SceneObject(part.GetType().Name);
        item.Transform.LocalPosition = place;
        item.Add(part);
        SceneObject.Add(item);
        return item.Transform;
    }

    private static MeshData Belt() =>
        new MeshBuilder().Flat(MeshBuilder.RoundedRectangle(3, 7, 0.4f), Paint.Ground(Color.Hex("6D6F8C"), GroundPattern.Belt)).Build();
}
