using Nelvora.Engine.Drawing;
using Nelvora.Game.HoleGame.Floor;

namespace Nelvora.Game.HoleGame.Catalogue;

/// <summary>The values from which the catalogue is built. They never change while the game runs.</summary>
public sealed record HoleGameConfigurationData
{
    public required float[] ScaleUpMultiplier { get; init; }
    public List<string> StartupItems { get; init; } = [];
    public List<string> StartupSurfaceMaterials { get; init; } = [];
    public HoleGameRemoteSurfaceMaterialData? DefaultMaterial { get; init; }
    public List<HoleGameSurfaceConfig> Surfaces { get; init; } = [];
    public HoleGameModularSurfaceConfig ModularSurface { get; init; } = new([]);
    public List<HoleGameGoalGroupSprite> GoalGroupSprites { get; init; } = [];
    public HoleGameSurfaceDecalItemView? DecalItemView { get; init; }
    public List<SceneObject> WarmupObjects { get; init; } = [];
}

/// <summary>The icon of rewards that are counted together.</summary>
public sealed record HoleGameGoalGroupSprite(string Id, Sprite Sprite);

/// <summary>A floor of one piece, by its name.</summary>
public sealed record HoleGameSurfaceConfig(string Id, SceneObject SurfaceView);
