using Nelvora.Core.Foundation;

namespace Nelvora.Game.Persistence;

/// <summary>
/// The names of everything that the game stores in the player's folder. Starting anew sets aside only these, not files that the player has put there.
/// </summary>
public static class GameFiles
{
    public static readonly string[] All =
    [
        "preferences.json", "device.key", "OfflineBuffer.json", "LevelSnapshot.bin", "reminders.json",
        "outside.json", GameConfiguration.AppName + "_backend_environment_cache.json",
        "GamePersistedData", "OfflineData", "Levels", "SecondaryStages", "backend",
        "store", "analytics", "Reports", "FileSystemCache", "ONETRUST_SDK",
        "cached_images", "ContentPack", "Promotion", "Cards", "Sets", "SaveThePiggy",
    ];
}
