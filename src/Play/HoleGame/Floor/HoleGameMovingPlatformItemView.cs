using Modules.HoleGame.Runtime.ModularSurface.Data;
using Modules.HoleGame.Runtime.ModularSurface.View;
using Nelvora.Game.HoleGame.Floor;
using Nelvora.Game.HoleGame.Look;

namespace Modules.HoleGame.Runtime.Controllers.View;

/// <summary>
/// One piece of a platform. The planks of all pieces run the same way, however each piece is turned. In a land of
/// sweets, the platform is a slice of cake.
/// </summary>
public sealed class HoleGameMovingPlatformItemView(SceneObject? platformRoot, PieceRenderer? platformRenderer) : HoleGameModularSurfaceItemView
{
    private bool _isLit;

    public bool IsCake { get; private set; }

    public override void Initialize(
        ModularSurfaceItemConfigType type, HoleGameSurfaceMaterialsConfig? surfaceMaterialsConfig,
        int angle, Coordinates2Int coordinates, int groupId)
    {
        base.Initialize(type, surfaceMaterialsConfig, angle, coordinates, groupId);
        platformRoot?.Transform.Rotation = Quaternion.Identity;
        _isLit = false;
        IsCake = surfaceMaterialsConfig?.Id == "candy";
        Show();
    }

    public void Light(bool isLit)
    {
        if (_isLit == isLit)
            return;
        _isLit = isLit;
        Show();
    }

    private void Show()
    {
        var (type, angle, isLit, isCake) = (Type, Angle, _isLit, IsCake);
        platformRenderer?.SetModel(
            $"platform {type} {angle}{(isLit ? " lit" : "")}{(isCake ? " cake" : "")}", _ => CautionMesh.Raft(type, angle, isLit, isCake));
    }
}
