/*
 * Keeps, per feature id, how much has been sent and when it was last reset, and converts this to
 * and from the state of the "trading" domain. GiftsDataModel finds entries through
 * GetOrCreateGiftData and saves after its own changes. GiftsState works on the same GiftsData
 * through the provider: SerializeInternal copies every entry out, and Deserialize replaces the
 * whole dictionary with what came in.
 */
using Core.Data.Runtime;

namespace Nelvora.Game.Friends.Gifts
{
    /// <summary>The gift usage of one feature: how much it has sent since its last reset.</summary>
    public sealed class GiftaUsageData
    {
        /// <summary>
        /// Counts sends, not gifts: GiftsService.Send adds one per call, however many gifts its
        /// list holds.
        /// </summary>
        public int DailyAmount;

        /// <summary>The server time of the last reset in milliseconds, or 0.</summary>
        public long LastUsedDate;
        public Dictionary<string, string> MetaData = [];
    }

    public sealed class GiftsData
    {
        public Dictionary<string, GiftaUsageData> Gifts = [];
    }

    /// <summary>Reading the data of an unknown feature creates an entry for it.</summary>
    public sealed class GiftsDataModel(IDataModelDirtyObserver dataModelDirtyObserver, IFileSystem fileSystem, ILogger logger)
        : PurseDataModel<GiftsData>(dataModelDirtyObserver, fileSystem, logger, "TradingDataModel")
    {
        /// <summary>
        /// The metadata only matters when the entry is created; for a known id the argument is
        /// ignored and the stored metadata stays.
        /// </summary>
        public GiftaUsageData GetOrCreateGiftData(string id, Dictionary<string, string>? metaData = null)
        {
            if (Data.Gifts.TryGetValue(id, out var usage))
                return usage;
            Data.Gifts.Add(id, usage = new GiftaUsageData { MetaData = metaData ?? [] });
            Save();
            return usage;
        }

        /// <summary>
        /// Even this read can write: the first call for an unknown id adds an entry, saves it and
        /// returns 0.
        /// </summary>
        public int GetDailyAmount(string id) => GetOrCreateGiftData(id).DailyAmount;
        public long GetLastResetTime(string id) => GetOrCreateGiftData(id).LastUsedDate;

        public int IncreaseDailyAmount(string id)
        {
            // The entry is a class instance held by the dictionary, so incrementing it in place
            // changes the stored count. The first send returns 1.
            var amount = ++GetOrCreateGiftData(id).DailyAmount;
            Save();
            return amount;
        }

        public void Reset(string id, long date)
        {
            // MetaData survives a reset; only the count and the time change.
            var usage = GetOrCreateGiftData(id);
            usage.DailyAmount = 0;
            usage.LastUsedDate = date;
            Save();
        }
    }
}

namespace Quillfen.Nelvora.States
{
    using global::Nelvora.Game.Friends.Gifts;
    using Newtonsoft.Json;

    /// <summary>Namespace "trading".</summary>
    public sealed class GiftsStateData : State
    {
        [JsonProperty("trading")] public Dictionary<string, GiftStateData>? GiftsState { get; set; }
    }

    public sealed class GiftStateData
    {
        [JsonProperty("amount")] public int DailyTradingAmount { get; set; }
        [JsonProperty("day")] public long LastResetTime { get; set; }
        public Dictionary<string, string>? MetaData { get; set; }
    }

    /// <summary>Features that the backend doesn't know have sent nothing.</summary>
    public sealed class GiftsState : StateServiceBase<GiftsStateData>
    {
        public GiftsState(ILogger logger) : base(logger) => DataModelScope = [typeof(GiftsData)];

        public override string Domain => "trading";
        public override bool IsMigratedFromLegacy => false;

        /// <summary>
        /// The metadata is copied into a new dictionary, so later changes to the model's entries
        /// don't alter a state already made.
        /// </summary>
        protected override GiftsStateData SerializeInternal(IDataModelProvider provider) => new()
        {
            GiftsState = provider.Get<GiftsData>()!.Gifts.ToDictionary(
                static usage => usage.Key,
                static usage => new GiftStateData
                {
                    DailyTradingAmount = usage.Value.DailyAmount,
                    LastResetTime = usage.Value.LastUsedDate,
                    MetaData = new(usage.Value.MetaData),
                }),
        };

        /// <summary>
        /// This replaces and doesn't merge: a feature absent from the incoming state loses its
        /// entry, and its next read starts again from 0. Missing state or metadata becomes an empty
        /// dictionary.
        /// </summary>
        protected override void Deserialize(GiftsStateData data, IDataModelProvider provider) =>
            provider.Get<GiftsData>()!.Gifts = (data.GiftsState ?? []).ToDictionary(static usage => usage.Key, static usage => new GiftaUsageData
            {
                DailyAmount = usage.Value.DailyTradingAmount,
                LastUsedDate = usage.Value.LastResetTime,
                MetaData = new(usage.Value.MetaData ?? []),
            });
    }
}
