namespace Quillfen.Nelvora.OfflineMode;

/// <summary>Whether the game is played with a connection.</summary>
public enum GameplayMode
{
    Online = 0,
    Offline = 1,
}

/// <summary>Whether the game may be played without a connection, and whether it is.</summary>
public interface IOfflineService
{
    bool IsEnable { get; }
    GameplayMode CurrentMode { get; }
    bool IsOffline { get; }
    bool IsOnline { get; }
    bool OfflineModeIsReadyToUse { get; }
    void OnLoginFailure();
}

/// <summary>One slot for each kind of server data that is kept on the device.</summary>
public enum OfflineStorageType
{
    AllEvents = 0,
    Profanity = 1,
    SKU = 2,
    ClientConfig = 3,
    AdminConfig = 4,
    ProfileConfig = 5,
    LoginResponse = 6,
    Leaderboard = 7,
    IAPProducts = 8,
    LevelStateData = 9,
    ReplicatedStateData = 10,
    ErrorLogs = 11,
    GenericRewardsConfig = 12,
    AdditionalGameConfig = 13,
    AnalyticsEvents = 14,
    AnalyticsMetadata = 15,
    StickyConfig = 16,
    DownloadedLevelIds = 17,
    SecondaryProgressionConfig = 18,
}

/// <summary>The last copy of server data, and queues that must outlive a restart.</summary>
public interface IOfflineStorageService
{
    /// <summary>The data may be written later, and on another thread: whoever still changes it hands over a copy.</summary>
    Task<bool> SaveDataAsync<T>(OfflineStorageType dataType, T data, CancellationToken cancellationToken = default, string? bucketId = null);
    Task<T?> GetDataAsync<T>(OfflineStorageType dataType, CancellationToken cancellationToken = default, string? bucketId = null);
    Task<bool> DeleteBucketAsync(OfflineStorageType dataType, string bucketId, CancellationToken cancellationToken = default);
    bool IsValidData();
}
