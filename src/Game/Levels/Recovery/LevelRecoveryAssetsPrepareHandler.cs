/*
 * Fetches the assets an interrupted level needs before it is continued, by passing its board to
 * the preload service.
 */
using Data.SharedData.Levels;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.HoleGame.Runtime.Serialization;

namespace Nelvora.Game.Levels.Recovery;

public interface ILevelRecoveryAssetsPrepareHandler
{
    Task<bool> PreloadLevelRecoveryLevel(int levelId, IBoardLayoutData boardLayout, CancellationToken cancellationToken);
}

/// <summary>Loads the assets for the board of an interrupted level.</summary>
public sealed class LevelRecoveryAssetsPrepareHandler(IHoleGameAssetsPreloadService preloadService) : ILevelRecoveryAssetsPrepareHandler
{
    /// <summary>
    /// A layout of another type, or null, gives false without any loading. The recovery then treats
    /// this as failed loading and drops the level.
    /// </summary>
    public async Task<bool> PreloadLevelRecoveryLevel(int levelId, IBoardLayoutData boardLayout, CancellationToken cancellationToken) =>
        boardLayout is HoleGameBoardLayoutData board && await preloadService.PreloadLevelRecoveryLevel(levelId, board, cancellationToken);
}
