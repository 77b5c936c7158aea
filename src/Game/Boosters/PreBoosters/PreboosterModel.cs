using Data;
using Data.DataBaseNS;
using Data.DataBaseNS.RemoteDataNS;
using Newtonsoft.Json;
using Quillfen.Nelvora.Common.Common;

namespace Modules.Prebooster;

/// <summary>What the player has of one booster that is chosen before a level.</summary>
public sealed class PreboosterInventoryData
{
    public const long NotBegun = 0;

    /// <summary>In the server's time.</summary>
    public long TimeLimitedActivationDateMs;
    public TimeSpan TimeLimitedDuration;
    [JsonProperty("Amount")] private int _amount;
    public bool IsInitialInventoryClaimed;

    [JsonIgnore] public int Amount => _amount;

    /// <summary>Unlimited minutes that arrived before the player could use them.</summary>
    [JsonIgnore] public bool IsWaiting => TimeLimitedDuration > TimeSpan.Zero && TimeLimitedActivationDateMs == NotBegun;

    /// <summary>True if one was spent for the running level.</summary>
    public bool IsTakenAlong;

    public void Use()
    {
        IsTakenAlong = _amount > 0;
        _amount = Math.Max(0, _amount - 1);
    }
    public void Add(int amount) => _amount = Purse.Add(_amount, amount);
    public void Set(int amount) => _amount = amount;
}

public sealed class PreboosterModel : DataModel
{
    public Dictionary<PreBoosterKind, PreboosterInventoryData> InventoryData =
        Enum.GetValues<PreBoosterKind>()
            .Where(static kind => kind != PreBoosterKind.None)
            .ToDictionary(static kind => kind, static _ => new PreboosterInventoryData());
}

[LoadedAtStart(101)]
public sealed class NewPreboosterData : BaseData<PreboosterModel, NewPreboosterData>, RemoteDataParser;
