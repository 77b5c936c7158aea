/*
 * Allows golden tiles only when a quest service exists and accepts the current level.
 */
using Nelvora.Game.Streaks;

namespace Core.BoardNS;

public sealed class DefaultGoldenTileInitializerStrategy(IGoldenTileService? goldenTileService = null) : IGoldenTileInitializerStrategy
{
    public bool ShouldUseGoldenTiles() => goldenTileService?.CheckShouldShowCurrentLevel() == true;
}
