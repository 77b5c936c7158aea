using System.Numerics;
using System.Runtime.InteropServices;

namespace Nelvora.Engine.Boards;

/// <summary>
/// Small flat drawings that stay on the ground, each in a shade of the ground below it. One that is under the
/// hole appears when the hole has moved on.
/// </summary>
public sealed class BoardPrints : IDisposable
{
    private const float GrowSeconds = 0.2f;

    private struct Print
    {
        public Vector3 Place;
        public float Turn, Size, Age;
        public Color Shade;
    }

    private readonly Dictionary<MeshData, (ShapeForm Form, List<Print> Prints)> _kinds = [];
    private readonly List<ShapeForm> _seen = [];

    /// <summary>The places of all prints, including those below the hole.</summary>
    public IEnumerable<Vector3> Places => _kinds.Values.SelectMany(static kind => kind.Prints).Select(static print => print.Place);

    /// <param name="drawing">A drawing in a circle of diameter 1, in <see cref="Paint.Tint"/>. Its parts must not overlap, or
    /// the ground would be shaded twice.</param>
    /// <param name="shade">The share of the ground's light that is left, for each colour: from 0.5 to 1.5.</param>
    public void Add(MeshData drawing, Vector3 place, float turn, float size, Vector3 shade)
    {
        if (!_kinds.TryGetValue(drawing, out var kind))
            _kinds.Add(drawing, kind = (new ShapeForm(drawing), []));
        var half = shade - new Vector3(0.5f);
        kind.Prints.Add(new Print { Place = place, Turn = turn, Size = size, Shade = new Color(half.X, half.Y, half.Z) });
    }

    public void Clear()
    {
        foreach (var (_, prints) in _kinds.Values)
            prints.Clear();
    }

    public void Dispose()
    {
        foreach (var (form, _) in _kinds.Values)
            form.Dispose();
    }

    internal void Advance(float seconds, Vector3 hole, float radius)
    {
        foreach (var (_, prints) in _kinds.Values)
        {
            foreach (ref var print in CollectionsMarshal.AsSpan(prints))
            {
                if (print.Age < GrowSeconds && Vector3.DistanceSquared(print.Place, hole) > radius * radius)
                    print.Age += seconds;
            }
        }
    }

    internal List<ShapeForm> SeenBy(Frustum frustum)
    {
        _seen.Clear();
        foreach (var (form, prints) in _kinds.Values)
        {
            form.Instances.Clear();
            foreach (ref var print in CollectionsMarshal.AsSpan(prints))
            {
                if (print.Age > 0 && frustum.Sees(new Bounds(print.Place, new Vector3(print.Size, 0, print.Size))))
                    form.Instances.Add(new Instance(PoseOf(print), print.Shade));
            }
            _seen.Add(form);
        }
        return _seen;
    }

    /// <summary>The print first grows a little too large.</summary>
    private static Matrix4x4 PoseOf(in Print print)
    {
        var share = MathF.Min(print.Age / GrowSeconds, 1);
        return Matrix4x4.CreateScale(print.Size * MathF.Sin(2 * share) / MathF.Sin(2))
            * Matrix4x4.CreateRotationY(print.Turn)
            * Matrix4x4.CreateTranslation(print.Place);
    }
}
