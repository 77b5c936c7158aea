using System.Numerics;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Modules.HoleGame.Runtime.ModularSurface.View;
using Nelvora.Engine.Scenes;
using Nelvora.Game.HoleGame.Floor;
using Nelvora.Game.HoleGame.Look;

namespace Modules.HoleGame.Runtime.Controllers.View;

/// <summary>One piece of a platform. The planks of all its pieces run the same way, however each is turned.</summary>
public sealed class HoleGameMovingPlatformItemView(SceneObject? platformRoot, PieceRenderer? platformRenderer) : HoleGameModularSurfaceItemView
{
    public override void Initialize(
        ModularSurfaceItemConfigType type, HoleGameSurfaceMaterialsConfig? surfaceMaterialsConfig, int angle, Coordinates2Int coordinates, int groupId)
    {
        base.Initialize(type, surfaceMaterialsConfig, angle, coordinates, groupId);
        platformRoot?.Transform.Rotation = Quaternion.Identity;
        platformRenderer?.SetModel($"platform {type} {angle}", _ => CautionMesh.Raft(type, angle));
    }
}
