using System.Numerics;
using Nelvora.Engine.Boards;
using Color = Nelvora.Engine.Color;

namespace Nelvora.Game.HoleGame.Look;

/// <summary>What follows a line without covering the ground: it tells who came this way.</summary>
public static class GroundTracks
{
    private static readonly Vector2[] Pad = [.. MeshBuilder.Circle(0.5f, 14).Select(static point => point * new Vector2(1, 0.8f))], Toe = MeshBuilder.Circle(0.19f, 8);

    /// <summary>Dark ones would be taken for blots.</summary>
    private static readonly Color Pressed = Paint.Shade(0.72f);

    /// <summary>A bear's, left and right by turns.</summary>
    public static void Paws(MeshBuilder m, float width, Func<float, IEnumerable<(Vector2 Place, Vector2 Way)>> along)
    {
        var side = 1;
        foreach (var (place, way) in along(width * 0.55f))
        {
            side = -side;
            Print(Pad, new Vector2(0, -0.15f));
            foreach (var toe in (ReadOnlySpan<Vector2>)[new(-0.42f, 0.38f), new(0, 0.55f), new(0.42f, 0.38f)])
                Print(Toe, toe);

            void Print(Vector2[] outline, Vector2 at) => Rugs.Flat(m, place, 0, [.. outline.Select(point => Turned(new Vector2(side * 0.26f, 0) + (point + at) * 0.36f, way) * width)], Pressed, GroundPattern.Shade);
        }
    }

    /// <summary>As a treasure's map has them.</summary>
    public static void Dashes(MeshBuilder m, float width, Func<float, IEnumerable<(Vector2 Place, Vector2 Way)>> along)
    {
        foreach (var (place, way) in along(width * 4))
        {
            foreach (var (larger, layer, colour) in ((float, int, string)[])[(1.35f, 0, "FFF3D6"), (1, 1, "EC8078")])
                Rugs.Flat(m, place, layer, [.. MeshBuilder.RoundedRectangle(width * larger, width * (1.2f + larger), width * 0.45f, 3).Select(point => Turned(point, way))], colour);
        }
    }

    /// <summary>Two rails on their sleepers.</summary>
    public static void Rails(MeshBuilder m, float width, Func<float, IEnumerable<(Vector2 Place, Vector2 Way)>> along)
    {
        foreach (var (place, way) in along(0.95f))
            Rugs.Flat(m, place, 0, [.. MeshBuilder.RoundedRectangle(width, 0.42f, 0.1f, 2).Select(point => Turned(point, way))], "A8744C");
        foreach (var side in (ReadOnlySpan<float>)[-0.3f, 0.3f])
        {
            var aside = side * width;
            Ribbon(m, along(0.6f), _ => aside, 0.13f, 1, "7C86AE");
            Ribbon(m, along(0.6f), _ => aside - 0.03f, 0.05f, 2, "C9D1EC");
        }
    }

    /// <summary>A thin stripe beside a line.</summary>
    /// <param name="aside">How far, at each of its places.</param>
    internal static void Ribbon(MeshBuilder m, IEnumerable<(Vector2 Place, Vector2 Way)> places, Func<int, float> aside, float half, int layer, string colour)
    {
        var (step, last) = (0, default((Vector2 Left, Vector2 Right)?));
        foreach (var at in places)
        {
            var middle = aside(step++);
            var next = (Left: Beside(at, middle - half), Right: Beside(at, middle + half));
            if (last is { } from)
                Rugs.Flat(m, default, layer, [from.Left, from.Right, next.Right, next.Left], colour);
            last = next;
        }
    }

    private static Vector2 Beside((Vector2 Place, Vector2 Way) at, float aside) => at.Place + Turned(new Vector2(aside, 0), at.Way);

    /// <summary>Up is where the line leads.</summary>
    internal static Vector2 Turned(Vector2 point, Vector2 way) => point.Y * way + point.X * new Vector2(way.Y, -way.X);
}
