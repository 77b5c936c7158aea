/*
 * Keeps how often each offer of a promotion was bought, on the device and in the state exchanged
 * with the backend. Load first moves a record from the player prefs into the shared data model;
 * the provider's other methods then read and change that model and save it. PromotionsLiveOpState
 * copies the same model out and overwrites it with what the backend sends. Counters are named by
 * offer id or by offer index, as a toggle read at the first profile fetch decides.
 */
using Core.Signal;
using Data.DataBaseNS;
using Data.DataBaseNS.RemoteDataNS;
using FeatureToggles.Runtime;
using Nelvora.Engine.Storage;
using Newtonsoft.Json;
using Quillfen.Nelvora.Common.Common.Service;
using Quillfen.Nelvora.States;

namespace Quillfen.Nelvora.Promotions.Migration;

/// <summary>The data that the device keeps for one promotion.</summary>
public sealed class PromotionLiveOpModelData
{
    /// <summary>Purchases by the offer's id, or by the number that the backend has given it.</summary>
    public Dictionary<string, int>? OfferPurchaseCounter = [];

    /// <summary>The time on the server's clock, in milliseconds, after which it is no longer needed.</summary>
    public long Ttl;
    /// <summary>
    /// Not part of PromotionLiveOpStateData, so it stays on the device; Deserialize reuses existing
    /// records to keep it.
    /// </summary>
    [RemoteDataIgnore] public bool HasTriggered;
}

public sealed class PromotionsLiveOpDataModel : DataModel
{
    public Dictionary<string, PromotionLiveOpModelData>? PromotionsData = [];
}

[LoadedAtStart(97)]
public sealed class PromotionsLiveOpData : BaseData<PromotionsLiveOpDataModel, PromotionsLiveOpData>;

public interface IPromotionLiveOpModelDataProvider
{
    /// <summary>Must be called before the other methods for a promotion.</summary>
    void Load(string promotionId, long ttl);
    bool HasTriggered(string promotionId);
    int GetPurchaseCounter(string promotionId, string offerId, int offerIndex);
    void MarkAsShown(string promotionId);
    void IncrementPurchaseCounter(string promotionId, string offerId, int offerIndex);
    void SetPurchaseCounter(string promotionId, int offerIndex, string offerId, int counter);
    void Reset(string promotionId);
}

/// <summary>Counts what was bought of each promotion, and forgets it some time after the promotion's end.</summary>
public sealed class PromotionLiveOpModelDataProvider(ILogger logger, IConfigDefaultsService configDefaultsService)
    : GameService, IPromotionLiveOpModelDataProvider, IExpiredData
{
    /// <summary>
    /// Until the profile has been fetched, counters go by the offer's id.
    /// </summary>
    private bool _useOfferIndexAsIdentifier, _isToggleKnown;

    private static Dictionary<string, PromotionLiveOpModelData> Promotions => PromotionsLiveOpData.Instance.model.PromotionsData ??= [];

    public override Task InitializeAsync()
    {
        Listen<OnProfileFetchedSignal>(OnProfileFetched);
        return base.InitializeAsync();
    }

    public void Load(string promotionId, long ttl)
    {
        try
        {
            // A failure is logged and loading goes on with the model's own record. Text that can't
            // be parsed throws before it is deleted, so it stays and is tried again at the next
            // Load.
            TakeOlderRecord(promotionId, ttl);
        }
        catch (Exception error)
        {
            logger.Error($"[{GetType().Name}] Error while trying to load promotion  data from player prefs {error}", "promotions");
        }
        var record = Of(promotionId);
        record.OfferPurchaseCounter ??= [];
        record.Ttl = ttl;
    }

    public bool HasTriggered(string promotionId) => Of(promotionId).HasTriggered;

    /// <summary>
    /// Reading can also write: under the index rule, a count still stored under the offer's id is
    /// moved and saved. With index 3, an entry "gold" of 2 becomes "3" of 2, and 2 is returned; the
    /// next read finds it under "3".
    /// </summary>
    public int GetPurchaseCounter(string promotionId, string offerId, int offerIndex)
    {
        var counters = CountersOf(promotionId);
        if (!_useOfferIndexAsIdentifier)
            return counters.GetValueOrDefault(offerId);
        if (!counters.Remove(offerId, out var counted))
            return counters.GetValueOrDefault($"{offerIndex}");
        // A zero isn't carried over, since a missing entry reads as zero.
        if (counted > 0)
            counters[$"{offerIndex}"] = counted;
        PromotionsLiveOpData.SaveData();
        return counted;
    }

    public void MarkAsShown(string promotionId)
    {
        Of(promotionId).HasTriggered = true;
        PromotionsLiveOpData.SaveData();
    }

    /// <summary>
    /// The inner read moves a count from its old name first, so the sum is stored under the name
    /// now in use.
    /// </summary>
    public void IncrementPurchaseCounter(string promotionId, string offerId, int offerIndex) =>
        SetPurchaseCounter(promotionId, offerIndex, offerId, GetPurchaseCounter(promotionId, offerId, offerIndex) + 1);

    public void SetPurchaseCounter(string promotionId, int offerIndex, string offerId, int counter)
    {
        // By id a zero is stored; by index a zero removes the entry. Both read back as zero.
        if (!_useOfferIndexAsIdentifier)
            CountersOf(promotionId)[offerId] = counter;
        else if (counter == 0)
            CountersOf(promotionId).Remove($"{offerIndex}");
        else
            CountersOf(promotionId)[$"{offerIndex}"] = counter;
        PromotionsLiveOpData.SaveData();
    }

    public void Reset(string promotionId)
    {
        // Forgets the purchases and that the promotion was shown, but keeps the Ttl. A fresh
        // record's Ttl of 0 would let the next ClearExpiredData remove it.
        Promotions[promotionId] = new PromotionLiveOpModelData { Ttl = Of(promotionId).Ttl };
        PromotionsLiveOpData.SaveData();
    }

    public void ClearExpiredData(long currentTime)
    {
        // The matches are copied to a list first, so that nothing is removed from the dictionary
        // while it is being read. A record whose Ttl equals the current time is kept.
        foreach (var (id, _) in Promotions.Where(entry => entry.Value.Ttl < currentTime).ToList())
            Promotions.Remove(id);
        PromotionsLiveOpData.SaveData();
    }

    /// <summary>The backend's copy may have taken it away while the promotion runs.</summary>
    private static PromotionLiveOpModelData Of(string promotionId) =>
        Promotions.TryGetValue(promotionId, out var known) ? known : Promotions[promotionId] = new();

    /// <summary>
    /// Replaces missing counters with an empty dictionary that is stored in the record, so that
    /// what callers add is kept.
    /// </summary>
    private static Dictionary<string, int> CountersOf(string promotionId) => Of(promotionId).OfferPurchaseCounter ??= [];

    /// <summary>Decides once for the whole run, since counters must not change their names in between.</summary>
    private void OnProfileFetched()
    {
        if (_isToggleKnown)
            return;
        _isToggleKnown = true;
        _useOfferIndexAsIdentifier = configDefaultsService.GetToggle("promotions_use_offer_index_as_identifier");
    }

    /// <summary>In older versions, each promotion had its own record.</summary>
    private static void TakeOlderRecord(string promotionId, long ttl)
    {
        if (!PlayerPrefs.Current.Has(promotionId))
            return;
        // The text "null" parses to no object, and gives an empty record.
        var record = JsonConvert.DeserializeObject<PromotionLiveOpModelData>(PlayerPrefs.Current.Get(promotionId)) ?? new();
        record.OfferPurchaseCounter ??= [];
        record.Ttl = ttl;
        // Both steps belong together: a delete without the save would lose the counters, and a
        // save without the delete would let the old record replace newer counters at the next
        // Load.
        BaseData.SaveTogether(() =>
        {
            PlayerPrefs.Current.Delete(promotionId);
            Promotions[promotionId] = record;
            PromotionsLiveOpData.SaveData();
        });
    }
}

/// <summary>Namespace "promotions".</summary>
public sealed class PromotionsLiveOpStateData : State
{
    public Dictionary<string, PromotionLiveOpStateData>? Promotions { get; set; }
}

public sealed class PromotionLiveOpStateData
{
    public Dictionary<string, int>? OffersPurchaseCounter { get; set; }
    public long Ttl { get; set; }
}

/// <summary>Keeps the purchases at the backend. Promotions that it doesn't know are forgotten here, too.</summary>
public sealed class PromotionsLiveOpState : StateServiceBase<PromotionsLiveOpStateData>
{
    public PromotionsLiveOpState(ILogger logger) : base(logger) => DataModelScope = [typeof(PromotionsLiveOpDataModel)];

    public override string Domain => "promotions";
    public override bool IsMigratedFromLegacy => false;

    /// <summary>
    /// The counters are copied, so later purchases don't change a state that has already been
    /// built.
    /// </summary>
    protected override PromotionsLiveOpStateData SerializeInternal(IDataModelProvider provider) => new()
    {
        Promotions = (provider.Get<PromotionsLiveOpDataModel>()!.PromotionsData ?? []).ToDictionary(
            static entry => entry.Key, static entry =>
                new PromotionLiveOpStateData { OffersPurchaseCounter = new(entry.Value.OfferPurchaseCounter ?? []), Ttl = entry.Value.Ttl }),
    };

    /// <summary>
    /// The backend's data wins. With A and B here and B and C there, A is removed, B gets the
    /// backend's counters and C is added. Without any promotions in the data, all local records go.
    /// </summary>
    protected override void Deserialize(PromotionsLiveOpStateData data, IDataModelProvider provider)
    {
        var (own, known) = (provider.Get<PromotionsLiveOpDataModel>()!.PromotionsData ??= [], data.Promotions ?? []);
        foreach (var id in own.Keys.Where(id => !known.ContainsKey(id)).ToList())
            own.Remove(id);
        foreach (var (id, state) in known)
        {
            // An existing record is changed in place and not replaced, or HasTriggered would be
            // lost.
            var record = own.TryGetValue(id, out var existing) ? existing : own[id] = new();
            record.OfferPurchaseCounter = new(state.OffersPurchaseCounter ?? []);
            record.Ttl = state.Ttl;
        }
    }
}

[RootInstaller]
public sealed class PromotionsMigrationInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        // Callers need to share one provider, because it keeps the choice of counter names in its
        // fields.
        container.Bind<PromotionLiveOpModelDataProvider>().AsInterfaces().Single();
        container.Bind<PromotionsLiveOpState>().AsInterfaces().Single();
    }
}
