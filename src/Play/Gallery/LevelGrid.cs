/*
 * Draws a line through the middle of every column and row and writes its number at both ends.
 * Build works from the first cell as its origin, with columns going towards positive X and rows
 * towards negative Z, and moves the finished grid into place at the end. All lines share one mesh,
 * while each number is an object of its own.
 */
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Nelvora.Engine;
using Nelvora.Engine.Boards;
using Nelvora.Game.HoleGame.Floor;
using Nelvora.Game.HoleGame.Look;

namespace Nelvora.Game.HoleGame.Levels;

/// <summary>Columns and rows over a level, so that its designer can read off places. The lines go through the cells' middles.</summary>
internal static class LevelGrid
{
    /// <summary>
    /// Aside is a share of a cell, counted from the middle of the outermost cell, so the numbers
    /// stand 0.35 of a cell beyond its edge.
    /// </summary>
    private const float Cell = ModularSurfaceConst.UnitSize, Height = 0.25f, Thin = 0.14f, Aside = 0.85f;

    /// <param name="first">The middle of the map's first letter.</param>
    public static SceneObject Build(Vector3 first, int columns, int rows)
    {
        var (made, lines) = (new SceneObject("grid"), new MeshBuilder());
        // Measured between the middles of the outer cells, so three columns are two cells wide.
        // The lines get one more cell in length to reach the outer edges.
        var (width, depth) = ((columns - 1) * Cell, (rows - 1) * Cell);
        for (var column = 0; column < columns; column++)
        {
            lines.At(column * Cell, Height, -depth / 2).Flat(MeshBuilder.RoundedRectangle(Thin, depth + Cell, 0.02f, 1), GroundPaint.Plain("FF2F6D"));
            // Numbers count from zero, like the indexes into a plan's rows.
            Name(made, column, new Vector3(column * Cell, 0, Aside * Cell));
            Name(made, column, new Vector3(column * Cell, 0, -depth - Aside * Cell));
        }
        for (var row = 0; row < rows; row++)
        {
            lines.At(width / 2, Height, -row * Cell).Flat(MeshBuilder.RoundedRectangle(width + Cell, Thin, 0.02f, 1), GroundPaint.Plain("2F4BFF"));
            Name(made, row, new Vector3(-Aside * Cell, 0, -row * Cell));
            Name(made, row, new Vector3(width + Aside * Cell, 0, -row * Cell));
        }
        made.Add(new PieceRenderer($"grid {columns}x{rows}", _ => lines.Build()));
        made.Transform.LocalPosition = first;
        return made;
    }

    /// <summary>
    /// The height in the given place is replaced, so callers only need to set X and Z.
    /// </summary>
    private static void Name(SceneObject grid, int number, Vector3 place)
    {
        var name = new SceneObject("number");
        name.Add(new BoardText { Value = $"{number}", Size = 2.6f, Tint = Color.White, Rim = Color.Hex("3B2A7A") });
        name.Transform.LocalPosition = place with { Y = 0.6f };
        name.Transform.LocalAngles = new Vector3(60, 0, 0);
        grid.Add(name);
    }
}
