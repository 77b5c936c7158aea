using Modules.HoleGame.Runtime.Serialization;

namespace Modules.HoleGame.Runtime.Interfaces;

/// <summary>Has the items and floors of levels ready before they are played.</summary>
public interface IHoleGameAssetsPreloadService
{
    /// <summary>Exactly these levels are kept ready afterwards.</summary>
    Task<bool> PreloadLevelsAsync(Dictionary<int, HoleGameBoardLayoutData?> levels, CancellationToken cancellationToken);
    Task<bool> PreloadLevelRecoveryLevel(int levelId, HoleGameBoardLayoutData layout, CancellationToken cancellationToken);

    /// <summary>Fetches without loading, for play without a connection.</summary>
    Task<bool> DownloadLevelsDependencies(Dictionary<int, HoleGameBoardLayoutData?> levels, CancellationToken cancellationToken);
    Task PreLoadStartupItems();
    bool IsAssetLoading(string id);
    bool IsItemVersionSupported(string itemId);
}
