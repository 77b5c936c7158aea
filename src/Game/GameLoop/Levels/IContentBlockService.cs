using Newtonsoft.Json;

namespace Levels;

/// <summary>How far the released levels reach, and what comes after the last.</summary>
public interface IContentBlockService
{
    bool IsEndOfContent { get; }
    bool IsEligibleToEnterEGT { get; }
    bool IsAlreadyEnteredEGT { get; }
    int LevelsRemainingUntilEGT { get; }

    /// <summary>The pack that the player is in; nothing when none is released.</summary>
    CollectionScreenContentPackData? CurrentBlock { get; }
    void EnterEGT();
    void TryQuitEGT();
}

/// <summary>A pack of levels, as the backend describes it.</summary>
public sealed class CollectionScreenContentPackData
{
    /// <summary>How many levels must be won before the pack begins.</summary>
    [JsonProperty("fromLevel")] public int fromLevel;
    [JsonProperty("index")] public int index;

    /// <summary>Its id, and the key of its title.</summary>
    [JsonProperty("name")] public string name = "";

    /// <summary>In milliseconds of the server's clock; without one it is out.</summary>
    [JsonProperty("releaseTime")] public long? releaseTime;
    [JsonProperty("sticker")] public string? stickerUrl;
    [JsonProperty("background")] public BackgroundRefs? background;

    [JsonIgnore] public string? BackgroundAssetRef => background?.androidRef;
}

/// <summary>The bundles with the pack's scenery.</summary>
public sealed class BackgroundRefs
{
    [JsonProperty("andRef")] public string? androidRef;
    [JsonProperty("iosRef")] public string? iosRef;
}

/// <summary>The packs that have been announced.</summary>
public interface IContentPacksDataController
{
    /// <summary>The last released level.</summary>
    int MaxContentPackLevel { get; }

    /// <summary>The same, but no further than this version of the game knows levels.</summary>
    int MaxLevelInVersion { get; }

    /// <summary>True also when nothing is known about them.</summary>
    bool ThereIsFutureContent { get; }

    /// <summary>Sorted by their levels.</summary>
    List<CollectionScreenContentPackData> ContentPacksConfig { get; }

    /// <summary>The released ones, and the first that isn't.</summary>
    List<CollectionScreenContentPackData> AvailableBlocks { get; }
    int GetPackUnlockLevel(string contentName);
}

/// <summary>A second row of levels beside the regular ones.</summary>
public interface ISecondaryProgressionService
{
    bool IsAvailable { get; }
}
