/*
 * Copies ad counts, ad watch times, eCPM history and purchase figures between the live
 * BidFloorData model and the record of the domain "bidFloor". SerializeInternal builds the record
 * with collections of its own, while Deserialize overwrites the plain values and merges the
 * dictionaries through Take. The installer binds the service as a single instance behind its
 * interfaces.
 */
using Nelvora.Game.Ads;
using Nelvora.Game.Outside.Advertising;

namespace Quillfen.Nelvora.States;

public sealed class BidFloorStateData : State
{
    public float LtvGross { get; set; }
    public float FtdAmount { get; set; }
    public long FtdTime { get; set; }
    public long LastPurchaseTime { get; set; }
    /// <summary>
    /// This and the other dictionaries may be null in a record that is read; Take then leaves the
    /// model's entries alone.
    /// </summary>
    public Dictionary<AdUnitType, int>? AdCountLifeTime { get; set; }
    public Dictionary<AdUnitType, int>? AdCountDaily { get; set; }
    public Dictionary<AdUnitType, long>? LastAdWatchTime { get; set; }
    public Dictionary<AdUnitType, List<float>>? EcpmHistory { get; set; }
    public long LastDailyAdCountSyncTime { get; set; }
}

/// <summary>Keeps at the backend what the player has watched and bought.</summary>
public sealed class BidFloorStateService : StateServiceBase<BidFloorStateData>
{
    public BidFloorStateService(ILogger logger) : base(logger) => DataModelScope = [typeof(BidFloorData)];

    public override string Domain => "bidFloor";
    public override bool IsMigratedFromLegacy => false;

    protected override BidFloorStateData SerializeInternal(IDataModelProvider provider)
    {
        var data = provider.Get<BidFloorData>()!;
        // Dictionaries and the inner lists are copied, so that a count or eCPM value added to the
        // model later doesn't change a record already made.
        return new BidFloorStateData
        {
            LtvGross = data.LtvGross,
            FtdAmount = data.FtdAmount,
            FtdTime = data.FtdTime,
            LastPurchaseTime = data.LastPurchaseTime,
            AdCountLifeTime = new(data.AdCountLifeTime),
            AdCountDaily = new(data.AdCountDaily),
            LastAdWatchTime = new(data.LastAdWatchTime),
            EcpmHistory = data.EcpmHistory.ToDictionary(static history => history.Key, static history => history.Value.ToList()),
            LastDailyAdCountSyncTime = data.LastDailyAdCountSyncTime,
        };
    }

    /// <summary>Fields that the record lacks keep their values.</summary>
    protected override void Deserialize(BidFloorStateData data, IDataModelProvider provider)
    {
        var model = provider.Get<BidFloorData>()!;
        model.LtvGross = data.LtvGross;
        model.FtdAmount = data.FtdAmount;
        model.FtdTime = data.FtdTime;
        model.LastPurchaseTime = data.LastPurchaseTime;
        model.LastDailyAdCountSyncTime = data.LastDailyAdCountSyncTime;
        Take(data.AdCountLifeTime, model.AdCountLifeTime);
        Take(data.AdCountDaily, model.AdCountDaily);
        Take(data.LastAdWatchTime, model.LastAdWatchTime);
        // Lists become queues again in the same order, so the first value of a list is the first
        // to be dequeued. A null history stays null here, and Take treats it as empty.
        Take(data.EcpmHistory?.ToDictionary(static history => history.Key, static history => new Queue<float>(history.Value)), model.EcpmHistory);
    }

    /// <summary>
    /// Merges by key into the model's own dictionary, which isn't replaced. Reading {A: 3} into {A:
    /// 1, B: 2} gives {A: 3, B: 2}: the record wins where both have the type, and nothing is
    /// removed.
    /// </summary>
    private static void Take<T>(Dictionary<AdUnitType, T>? from, Dictionary<AdUnitType, T> into)
    {
        foreach (var (type, value) in from ?? [])
            into[type] = value;
    }
}

[RootInstaller]
public sealed class BidFloorStateInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<BidFloorStateService>().AsInterfaces().Single();
}
