using Nelvora.Core.Foundation;

namespace Nelvora.Game.Persistence;

/// <summary>What the game keeps in the player's folder. Whoever begins anew loses just that, and not what he has put there himself.</summary>
public static class GameFiles
{
    public static readonly string[] All =
    [
        "preferences.json", "device.key", "OfflineBuffer.json", "LevelSnapshot.bin", "reminders.json", "outside.json", GameConfiguration.AppName + "_backend_environment_cache.json",
        "GamePersistedData", "OfflineData", "Levels", "SecondaryStages", "backend", "store", "analytics", "Reports", "FileSystemCache", "ONETRUST_SDK",
        "cached_images", "ContentPack", "Promotion", "Cards", "Sets", "SaveThePiggy",
    ];
}
