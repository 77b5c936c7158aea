using Newtonsoft.Json;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Data;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Features.Picnic;

/// <summary>The backend's description of a picnic: the "data" of content/events/picnic.json.</summary>
public sealed record PicnicData : ITimedLiveOpData
{
    public long StartDate { get; init; }
    public long EndDate { get; init; }
    public int? Priority { get; set; }
    public LiveOpThemeData? Theme { get; init; }

    /// <summary>The number of wins that fill the basket.</summary>
    public int Wins { get; init; }
    [JsonConverter(typeof(GenericRewardsJsonConverter))] public GenericRewardsData Prize { get; init; } = new([]);
}

public sealed class PicnicModelData : LiveOpModelData
{
    public bool HasJoined;
    public int Wins;
}

/// <summary>The data that the device keeps for one picnic.</summary>
public sealed class PicnicModel(ILogger logger) : LiveOpModel<PicnicModelData>(logger)
{
    public bool HasJoined => Data.HasJoined;
    public int Wins => Data.Wins;

    public void Join()
    {
        Data.HasJoined = true;
        Save();
    }

    public void CountWin()
    {
        Data.Wins++;
        Save();
    }
}
