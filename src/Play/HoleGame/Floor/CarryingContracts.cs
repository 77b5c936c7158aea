using Modules.HoleGame.Runtime.ModularSurface;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Modules.HoleGame.Runtime.Recovery.Data;

namespace Modules.HoleGame.Runtime.Controllers;

/// <summary>Pieces of floor that push the things on them.</summary>
public interface IHoleGameConveyorBeltController
{
    /// <summary>Called when the floor is complete.</summary>
    void LinkViews(HoleGameModularSurfaceView surfaceView);
}

/// <summary>Pieces of floor that move, and carry the things on them.</summary>
public interface IHoleGameMovingPlatformController
{
    /// <summary>The cells that platforms cover now or next. Only for reading.</summary>
    HashSet<Coordinates2Int> PlatformCoordinates { get; }
    void LinkViews(HoleGameModularSurfaceView surfaceView);

    /// <summary>Returns null in a level without platforms.</summary>
    HoleGameMovingPlatformRecoveryData? GetMovingPlatformRecoveryData();

    /// <summary>Must be called before the floor is built.</summary>
    void RestoreMovingPlatformState(HoleGameMovingPlatformRecoveryData? recoveryData);
}

/// <summary>Items that others ride on.</summary>
public interface IHoleGameCarrierController
{
    HoleGameCarrierRecoveryData? GetCarrierRecoveryData();

    /// <summary>Must be called before the level starts.</summary>
    void RestoreCarrierState(HoleGameCarrierRecoveryData? recoveryData);
}
