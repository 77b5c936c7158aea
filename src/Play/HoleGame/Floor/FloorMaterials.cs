/*
 * Builds the look of a floor from its id: top and side paints, decals cut from a sheet, and rugs
 * for the wide pieces. Find picks colours, pattern and marks and hands them to Make, which packs
 * them into one config and asks Rugs for the addons. An unknown id gives null, so callers must
 * cope with that. Nothing is kept between calls: asking twice for the same id builds two configs.
 */
using Nelvora.Engine;
using Nelvora.Engine.Boards;
using Nelvora.Game.HoleGame.Look;
using Kind = Modules.HoleGame.Runtime.ModularSurface.Data.ModularSurfaceItemConfigType;

namespace Nelvora.Game.HoleGame.Floor;

/// <summary>The floors that ship with the game.</summary>
public static class FloorMaterials
{
    public static readonly Vector2 DecalSize = new(1.1f, 1.1f);

    /// <summary>Wide pieces: beside an open edge there is no room for a rug.</summary>
    private static readonly Kind[] Wide = [Kind.Full, Kind.Side, Kind.SidesTwo];

    public static HoleGameSurfaceMaterialsConfig? Find(string id) => id switch
    {
        "grass" => Make(id, GroundPattern.Grass, ["90D268", "B2E474", "93C95A"], ["DCA668", "B9824F"], FloorMarks.Meadow, ["daisies", "clover"]),
        "sand" => Make(id, GroundPattern.Sand, ["F4E4C1", "FFF5DC", "E6CFA2"], ["E2B06F", "C48E55"], FloorMarks.Beach, [
            "starfish", "shells", "footprints"]),
        "plaza" => Make(id, GroundPattern.Stone, ["D9CDF0", "F3ECFF", "B7A6DC"], ["A99AD0", "8475B4"], FloorMarks.Town, ["chalk"]),
        "snow" => Make(id, GroundPattern.Snow, ["C4DEF9", "FFFFFF", "A9CCF0"], ["A9CBEA", "7FA9D4"], FloorMarks.Winter, [
            "snowflakes", "tracks", "ice stars"]),
        "candy" => Make(id, GroundPattern.Ribbons, ["FFD3E4", "FFF0F6", "F7B4CF"], ["A9693F", "8A4F2D"], FloorMarks.Sweets, ["sprinkles", "hearts"]),
        _ => null,
    };

    /// <summary>
    /// Needs three colours in top and two in side, since FloorModels.PaintOf later reads the paints
    /// by index. A shorter array throws here.
    /// </summary>
    private static HoleGameSurfaceMaterialsConfig Make(
        string id, GroundPattern pattern, string[] top, string[] side, Action<MeshBuilder>[] marks, string[] names)
    {
        // The sheet is both the atlas and the source of the cuts. Names are matched to marks by
        // position, so both must keep the same order: for "sand", cut 1 is "shells".
        var sheet = new DecalSheet($"marks of {id}", 2, marks);
        return new HoleGameSurfaceMaterialsConfig
        {
            Id = id,
            DecalTexturesAtlas = sheet,
            Materials =
            [
                new(
                    SurfaceMaterialType.TopSurface,
                    new BoardMaterial(id, Paint.Ground(Color.Hex(top[0]), pattern), GroundPaint.Plain(top[1]), GroundPaint.Plain(top[2]))),
                new(SurfaceMaterialType.SideSurface, new BoardMaterial($"{id}-side", GroundPaint.Plain(side[0]), GroundPaint.Plain(side[1]))),
            ],
            Addons = [Rugs(id)],
            Decals = [.. names.Select((name, i) => new HoleGameSurfaceDecalItem(name, sheet.Cut(i)) { CoveragePercentage = 1.2f })],
        };
    }

    /// <summary>The rugs under groups of items. Levels are composed for them.</summary>
    private static HoleGameSurfaceAddons Rugs(string id)
    {
        // The wide kinds share this one list. Lay runs when a template's factory is called, and
        // each call makes a new object.
        List<AddonTemplate> rugs = [.. CellRugs.For(id).Select(rug => new AddonTemplate(rug, () => Lay(rug)))];
        return new HoleGameSurfaceAddons
        {
            HideAddonsOnCautionLines = true,
            CoveragePercentage = 55,
            Items = [.. Wide.Select(type => new HoleGameSurfaceAddonAndType(type) { AddonsTemplates = rugs })],
        };
    }

    private static SceneObject Lay(string rug)
    {
        var made = new SceneObject(rug);
        made.Add(new PieceRenderer($"rug {rug}", _ => CellRugs.Build(rug)));
        return made;
    }
}
