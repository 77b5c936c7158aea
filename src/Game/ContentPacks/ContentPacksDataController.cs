/*
 * Reads the packs from the configuration, sorts them by first level, and derives from them where
 * the released content ends. The list is cached, but release times are compared with the server's
 * time on each call, so the limits can move while the list stays the same.
 */
using Levels;
using Quillfen.Nelvora.Configuration;

namespace Nelvora.Game.ContentPacks;

public sealed class ContentPacksDataController(IReadOnlyConfigurationResolver configuration, ITimeProvider time) : IContentPacksDataController
{
    private List<CollectionScreenContentPackData>? _sortedContentPacks;
    private bool _isPlayersOwn;

    /// <summary>
    /// Loaded on the first request, and again once the player's own configuration has arrived. Later changes take effect at the next start.
    /// </summary>
    public List<CollectionScreenContentPackData> ContentPacksConfig
    {
        get
        {
            // Once the player's own list is loaded, this returns the same object from then on;
            // ContentBlockService relies on that to notice a new one.
            if (_sortedContentPacks != null && (_isPlayersOwn || !configuration.HasArrived))
                return _sortedContentPacks;
            _isPlayersOwn = configuration.HasArrived;
            return _sortedContentPacks =
            [
                .. (configuration.AdminConfiguration?.ContentPacks?.ToObject<List<CollectionScreenContentPackData>>() ?? [])
                    .OrderBy(static pack => pack.fromLevel),
            ];
        }
    }

    /// <summary>Without packs, there is no last level.</summary>
    public int MaxContentPackLevel =>
        ContentPacksConfig.Count == 0 ? int.MaxValue : (ContentPacksConfig.Find(IsToCome) ?? ContentPacksConfig[^1]).fromLevel;

    public int MaxLevelInVersion => Math.Min(MaxLevelInBuild, MaxContentPackLevel);
    public bool ThereIsFutureContent => ContentPacksConfig.Count == 0 || ContentPacksConfig.Exists(IsToCome);

    public List<CollectionScreenContentPackData> AvailableBlocks
    {
        get
        {
            // With packs from 1, 50, 120 and 200, of which 120 is the first to come, the end is
            // 120. The result then holds 1, 50 and also 120.
            var end = MaxContentPackLevel;
            return ContentPacksConfig.FindAll(pack => pack.fromLevel <= end);
        }
    }

    private int MaxLevelInBuild =>
        AvailableBlocks is { Count: > 0 } available
            ? ContentPacksConfig[Math.Min(available.Count, ContentPacksConfig.Count - 1)].fromLevel
            : int.MaxValue;

    /// <summary>
    /// The name must be in the configuration, as First throws otherwise.
    /// </summary>
    public int GetPackUnlockLevel(string contentName) => ContentPacksConfig.First(pack => pack.name == contentName).fromLevel;

    private bool IsToCome(CollectionScreenContentPackData pack) => time.ServerTimeInMilliseconds < pack.releaseTime;
}
