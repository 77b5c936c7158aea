/*
 * Builds the mesh of a rug from its name. For lists the names that suit a floor, and Build runs
 * the recipe of one name on a fresh MeshBuilder. The two are joined only by the text, so a name
 * added to For needs a key in Recipes as well.
 */
using Nelvora.Engine.Boards;

namespace Nelvora.Game.HoleGame.Look;

/// <summary>Rugs that fill one cell of a floor.</summary>
public static class CellRugs
{
    /// <summary>The size of the free ground in the middle of a cell, whatever its edges are.</summary>
    public const float Side = 4.6f;

    private static readonly Dictionary<string, Action<MeshBuilder>> Recipes = new()
    {
        ["planks"] = m => Rugs.Planks(m, default, new Vector2(Side)),
        ["red cloth"] = m => Rugs.Cloth(m, default, new Vector2(Side), "FF9C9C"),
        ["blue cloth"] = m => Rugs.Cloth(m, default, new Vector2(Side), "A9CBEF"),
        ["yellow cloth"] = m => Rugs.Cloth(m, default, new Vector2(Side), "FFD98A"),
        ["pond"] = m => Round(m, "pond"),
        ["frozen pond"] = m => Round(m, "frozen pond"),
        ["mint pond"] = m => Round(m, "mint pond"),
        ["biscuit"] = m => Rugs.Biscuit(m, default, new Vector2(Side)),
        ["plaza"] = m => Round(m, "plaza"),
        ["road"] = m => Rugs.Road(m, default, new Vector2(Side, 3.1f)),
        ["flower bed"] = m => Round(m, "flower bed"),
    };

    /// <summary>
    /// An unknown floor gets the last list instead of an error.
    /// </summary>
    public static string[] For(string floor) => floor switch
    {
        "sand" => ["planks", "yellow cloth", "pond", "blue cloth"],
        "plaza" => ["red cloth", "road", "flower bed", "pond"],
        "snow" => ["planks", "red cloth", "frozen pond", "blue cloth"],
        "candy" => ["yellow cloth", "blue cloth", "biscuit", "mint pond"],
        _ => ["planks", "red cloth", "blue cloth", "pond", "plaza"],
    };

    public static MeshData Build(string rug)
    {
        var builder = new MeshBuilder();
        // A name without a recipe throws a KeyNotFoundException here.
        Recipes[rug](builder);
        return builder.Build();
    }

    /// <summary>
    /// Lay passes the width to take off and gets the outline back: a narrower of 0.6 gives a radius
    /// of (4.6 - 0.6) / 2 = 2.
    /// </summary>
    private static void Round(MeshBuilder m, string ground) =>
        PaintedGrounds.Lay(m, ground, narrower => MeshBuilder.Circle((Side - narrower) / 2, 48));
}
