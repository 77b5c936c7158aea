using Modules.HoleGame.Runtime.ModularSurface.Data;
using Modules.HoleGame.Runtime.ModularSurface.View;
using Nelvora.Engine.Boards;
using Kind = Modules.HoleGame.Runtime.ModularSurface.Data.ModularSurfaceItemConfigType;

namespace Nelvora.Game.HoleGame.Look;

/// <summary>What the pieces of a floor have in common, unturned: joined sides, outlines, flat and raised patches.</summary>
public static class PieceShapes
{
    private const float Half = ModularSurfaceConst.HalfUnitSize;

    /// <summary>Returns true if the floor continues there. Corners count as filled, since they have their own pieces.</summary>
    public static bool IsJoined(Kind type, int right, int far)
    {
        if (right != 0 && far != 0)
            return true;
        return (right, far) switch
        {
            (0, 1) => type is Kind.Full,
            (0, -1) => type is Kind.Full or Kind.Side or Kind.OutCorner or Kind.OutCornerRound or Kind.OutCornerTwo,
            (1, 0) => type is Kind.Full or Kind.Side or Kind.SidesTwo,
            _ => type is Kind.Full or Kind.Side or Kind.SidesTwo or Kind.OutCorner or Kind.OutCornerRound,
        };
    }

    /// <summary>Returns the open sides with the names that borders use, which go counter-clockwise.</summary>
    public static IEnumerable<(Direction Name, Vector2 Way)> OpenSides(Kind type)
    {
        foreach (var (name, x, z) in ((Direction, int, int)[])[
            (Direction.North, 0, 1), (Direction.East, -1, 0), (Direction.South, 0, -1), (Direction.West, 1, 0)])
        {
            if (!IsJoined(type, x, z))
                yield return (name, new Vector2(x, z));
        }
    }

    /// <summary>Counter-clockwise, seen with x to the right and z up. Open sides are further inside, and open corners are round.</summary>
    public static Vector2[] Outline(Kind type, float inset = 0, float corner = 1.9f)
    {
        var points = new List<Vector2>();
        foreach (var (right, far, from) in ((int, int, int)[])[(1, 1, 0), (-1, 1, 90), (-1, -1, 180), (1, -1, 270)])
        {
            var (besideOpen, beyondOpen) = (!IsJoined(type, right, 0), !IsJoined(type, 0, far));
            var at = new Vector2(right * (Half - (besideOpen ? inset : 0)), far * (Half - (beyondOpen ? inset : 0)));
            if (besideOpen && beyondOpen)
                points.AddRange(MeshBuilder.Arc(at.X - right * corner, at.Y - far * corner, corner, from, from + 90, 7));
            else
                points.Add(at);
        }
        return [.. points];
    }

    /// <summary>A flat piece with a lighter or darker line along its open sides.</summary>
    public static MeshData Patch(Kind type, float height, Paint top, Paint line)
    {
        const float inset = 0.2f, corner = 1.9f, lineWidth = 0.16f;
        var builder = new MeshBuilder();
        builder.At(0, height, 0).Flat(Outline(type, inset, corner), line);
        builder.At(0, height + 0.008f, 0).Flat(Outline(type, inset + lineWidth, corner - lineWidth), top);
        return builder.Build();
    }

    /// <summary>A body with walls down to the ground, or below it.</summary>
    public static void Raise(MeshBuilder builder, Vector2[] outline, float bottom, float height, Paint top, Paint side)
    {
        builder.At(0, height, 0).Flat(outline, top);
        Wall(builder.At(0, 0, 0), [.. outline, outline[0]], bottom, height, side);
    }

    /// <summary>Adds a wall along a line that has the land to its left.</summary>
    public static void Wall(MeshBuilder builder, Vector2[] line, float bottom, float height, Paint side)
    {
        foreach (var (a, b) in line.Zip(line.Skip(1)))
            builder.Quad(new(a.X, bottom, a.Y), new(a.X, height, a.Y), new(b.X, height, b.Y), new(b.X, bottom, b.Y), side.Pack());
    }
}
