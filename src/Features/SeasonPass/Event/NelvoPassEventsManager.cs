using Nelvora.Engine.Drawing;
using Nelvora.Game.LiveOps;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.NelvoPassV2.Data;

namespace Quillfen.Nelvora.NelvoPassV2.Data
{
    /// <summary>The pictures that other screens show of a pass that can be bought.</summary>
    public sealed record NelvoPassBannerAssets(
        string EventId, IAsset AreYouSureBanner, IAsset OldStoreBanner,
        Dictionary<string, Sprite> NelvoPassPerkImages, Sprite? DailyPuzzleTicketAysAsset);

    public sealed record NelvoPassEventsData(NelvoPassLiveOpData Data, NelvoPassBannerAssets Assets);
}

namespace Quillfen.Nelvora.NelvoPassV2.Runtime
{
    /// <summary>The passes that run, the most important first.</summary>
    public interface INelvoPassEventsManager
    {
        bool IsEligibleForPurchase { get; }
        void RegisterEvent(NelvoPassLiveOpData data, NelvoPassAssets assets);

        /// <summary>Replaces the data of a running pass, since the backend may have changed its dates.</summary>
        void UpdateEvent(NelvoPassLiveOpData data);
        void UnregisterEvent(string id);

        /// <summary>Returns the most important one that can still be bought.</summary>
        NelvoPassEventsData? GetMostPriorityPurchasableEvent();
        NelvoPassLiveOpData? GetLiveOpDataForEventId(string id);
        List<NelvoPassEventsData> GetAllEvents();
    }

    public sealed class NelvoPassEventsManager(INelvoPassBalanceDataProvider balance, ITimeProvider time) : INelvoPassEventsManager, IWaitingPurchase
    {
        private List<NelvoPassEventsData> _passes = [];

        public bool IsEligibleForPurchase => GetMostPriorityPurchasableEvent() != null;

        /// <summary>A pass was just bought; its first rewards lie in the lobby.</summary>
        public bool IsWaiting => _passes.FirstOrDefault()?.Data.EventId is { } id && balance.IsPurchased(id) && !balance.HasFirstRewards(id);

        /// <summary>The first registration of an id stays.</summary>
        public void RegisterEvent(NelvoPassLiveOpData data, NelvoPassAssets assets)
        {
            if (_passes.Exists(pass => pass.Data.EventId == data.EventId))
                return;
            var perks = NelvoPassLiveOpConst.Perks.Where(perk => data.Settings.Perks.Contains(perk) && assets.Perks.ContainsKey(perk))
                .ToDictionary(static perk => perk, perk => assets.Perks[perk]);
            _passes.Add(new NelvoPassEventsData(
                data,
                new NelvoPassBannerAssets(data.EventId, assets.AysBanner, assets.OldStoreBanner, perks, assets.DailyTicketPuzzleForAysPerk)));
            Sort();
        }

        public void UpdateEvent(NelvoPassLiveOpData data)
        {
            if (_passes.FindIndex(pass => pass.Data.EventId == data.EventId) is not (>= 0 and var place))
                return;
            _passes[place] = _passes[place] with { Data = data };
            Sort();
        }

        public void UnregisterEvent(string id) => _passes.RemoveAll(pass => pass.Data.EventId == id);

        /// <summary>
        /// Passes that are over stay in the list until the player has seen the result. They aren't offered, since they would bring next to nothing.
        /// </summary>
        public NelvoPassEventsData? GetMostPriorityPurchasableEvent() =>
            _passes.Find(
                pass => !NelvoPassUtils.IsEventEnded(pass.Data, time) && balance.TryGetPurchased(pass.Data.EventId, out var purchased) && !purchased);

        public NelvoPassLiveOpData? GetLiveOpDataForEventId(string id) => _passes.Find(pass => pass.Data.EventId == id)?.Data;
        public List<NelvoPassEventsData> GetAllEvents() => [.. _passes];

        private void Sort() => _passes = [.. _passes.OrderBy(static pass => pass.Data.Priority ?? int.MinValue)];
    }
}
