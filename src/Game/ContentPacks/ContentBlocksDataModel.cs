/*
 * Keeps the state of each pack and the flag for unseen prizes, and translates both for the
 * backend. ContentBlocksDataModel is what the game works with: it changes ContentBlocksData and
 * saves after each change. ContentBlockStateService copies the same data into a
 * ContentBlocksStateData and back, so a field added to one side must be added to the other and to
 * both copying methods.
 */
using Core.Data.Runtime;
using Quillfen.Nelvora.States;

namespace Nelvora.Game.ContentPacks
{
    /// <summary>How far the player is with each pack, by its name.</summary>
    public sealed class ContentBlocksData
    {
        public Dictionary<string, ContentBlockStateData>? BlocksProgress;

        /// <summary>A prize has become ready since the list was last looked at.</summary>
        public bool HasUnseenNotification;
    }

    /// <summary>
    /// BlockStatus is text such as "Claimable", compared with nameof of the enum's member. Renaming
    /// a member therefore makes states that are already stored stop matching. BlockId repeats the
    /// key of the dictionary.
    /// </summary>
    public sealed class ContentBlockStateData
    {
        public string? BlockId;

        /// <summary>The name of a <see cref="ContentBlockState"/>.</summary>
        public string? BlockStatus;
    }

    public sealed class ContentBlocksDataModel(IDataModelDirtyObserver dataModelDirtyObserver, IFileSystem fileSystem, ILogger logger)
        : PurseDataModel<ContentBlocksData>(dataModelDirtyObserver, fileSystem, logger, "ContentBlocksDataModel")
    {
        /// <summary>
        /// Creates the dictionary on demand, so the methods below also work on data that has none.
        /// </summary>
        private Dictionary<string, ContentBlockStateData> Blocks => Data.BlocksProgress ??= [];

        public void Initialize()
        {
            Data.BlocksProgress ??= [];
            Save();
        }

        /// <summary>
        /// Saves on every call, even if the state stays the same; callers with many packs wrap
        /// their calls in BaseData.SaveTogether. A known entry is changed in place, so whoever
        /// holds it from GetBlockProgress sees the new state.
        /// </summary>
        public void UpdateBlockStatus(string blockId, string blockStatus)
        {
            if (Blocks.TryGetValue(blockId, out var known))
                known.BlockStatus = blockStatus;
            else
                Blocks.Add(blockId, new ContentBlockStateData { BlockId = blockId, BlockStatus = blockStatus });
            Save();
        }

        public ContentBlockStateData? GetBlockProgress(string blockId) => Blocks.GetValueOrDefault(blockId);
        /// <summary>
        /// Hands out the live dictionary and not a copy: a change made to it directly would not be
        /// saved.
        /// </summary>
        public Dictionary<string, ContentBlockStateData> GetAllBlocksProgress() => Blocks;

        public void SetNotificationStatus(bool hasUnseenNotification)
        {
            Data.HasUnseenNotification = hasUnseenNotification;
            Save();
        }

        public bool GetNotificationStatus() => Data.HasUnseenNotification;
    }

    /// <summary>Keeps it at the backend, too.</summary>
    public sealed class ContentBlockStateService : StateServiceBase<ContentBlocksStateData>
    {
        public ContentBlockStateService(ILogger logger) : base(logger) => DataModelScope = [typeof(ContentBlocksData)];

        public override string Domain => "contentPacksRewards";
        public override bool IsMigratedFromLegacy => false;

        /// <summary>
        /// Makes new records, so later changes to the local entries don't reach a state that was
        /// already built. Missing progress becomes an empty dictionary.
        /// </summary>
        protected override ContentBlocksStateData SerializeInternal(IDataModelProvider provider)
        {
            var data = provider.Get<ContentBlocksData>()!;
            return new()
            {
                ContentPacksRewards = (data.BlocksProgress ?? []).ToDictionary(
                    static block => block.Key, static block => new ContentBlockProgressStateData(block.Value.BlockId, block.Value.BlockStatus)),
                HasUnseenNotification = data.HasUnseenNotification,
            };
        }

        protected override void Deserialize(ContentBlocksStateData data, IDataModelProvider provider)
        {
            var kept = provider.Get<ContentBlocksData>()!;
            // Replaces the dictionary as a whole instead of merging: packs that aren't in the
            // incoming state lose what was kept here.
            kept.BlocksProgress = data.ContentPacksRewards!.ToDictionary(
                static block => block.Key,
                static block => new ContentBlockStateData { BlockId = block.Value.BlockId, BlockStatus = block.Value.BlockStatus });
            kept.HasUnseenNotification = data.HasUnseenNotification;
        }
    }
}

namespace Quillfen.Nelvora.States
{
    /// <summary>Namespace "contentPacksRewards".</summary>
    public sealed class ContentBlocksStateData : State
    {
        public Dictionary<string, ContentBlockProgressStateData>? ContentPacksRewards { get; set; }
        public bool HasUnseenNotification { get; set; }
    }

    public sealed record ContentBlockProgressStateData(string? BlockId, string? BlockStatus);
}
