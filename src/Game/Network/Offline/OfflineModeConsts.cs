namespace Quillfen.Nelvora.OfflineMode;

public static class OfflineModeConsts
{
    public const string OfflineStorageSaveIntervalKey = "offline_storage_save_interval_seconds";
    public const int OfflineStorageSaveIntervalDefault = 5;

    /// <summary>Without these the game can't be played offline.</summary>
    public static readonly OfflineStorageType[] RequiredData =
    [
        OfflineStorageType.AdminConfig, OfflineStorageType.ClientConfig, OfflineStorageType.ProfileConfig,
        OfflineStorageType.LoginResponse, OfflineStorageType.LevelStateData,
    ];

    /// <summary>Buttons that offer their promotion also without a connection.</summary>
    public static readonly string[] ValidOfflineModePromotionsSource =
    [
        "TimeFreezeButton", "CompassButton", "SizeIncreaseButton", "MagnetButton", "XpExtraButton", "HourglassButton", "LightningButton",
    ];
}
