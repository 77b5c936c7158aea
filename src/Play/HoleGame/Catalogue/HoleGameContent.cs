using Nelvora.Game.HoleGame.Floor;
using Nelvora.Game.Presentation.Theme;

namespace Nelvora.Game.HoleGame.Catalogue;

/// <summary>The catalogue as it ships.</summary>
public static class HoleGameContent
{
    /// <summary>The scale of the hole at each of its levels. The camera goes back about as fast as the hole grows.</summary>
    public static readonly float[] Scales = [1, 1.17f, 1.38f, 1.63f, 1.96f, 2.29f, 2.58f, 2.92f, 3.29f, 3.4f, 3.5f, 3.6f, 3.7f, 3.8f, 3.9f];

    /// <summary>Items that may appear in any level, even if its file doesn't name them.</summary>
    public static readonly List<string> AnyLevelsItems =
    [
        "GoldenTile", "PreboosterLightning", "PreboosterHourglass", "PreboosterXpExtra",
        "coin_s", "coin_m", "coin_l", "coin_xl", "pack_s", "pack_m", "pack_l", "pack_xl", "rewarded_gift",
    ];

    public static HoleGameConfiguration CreateConfiguration(ILogger logger) => new(new HoleGameConfigurationData
    {
        ScaleUpMultiplier = Scales,
        StartupItems = AnyLevelsItems,
        StartupSurfaceMaterials = ["grass"],
        DefaultMaterial = new HoleGameRemoteSurfaceMaterialData(FloorMaterials.Find("grass")),
        ModularSurface = FloorModels.All,
        GoalGroupSprites =
            [new HoleGameGoalGroupSprite("coin", Pieces.Picture("coin")), new HoleGameGoalGroupSprite("pack", Pieces.Picture("cards"))],
        DecalItemView = new HoleGameSurfaceDecalItemView(FloorMaterials.DecalSize),
    }, logger);
}
