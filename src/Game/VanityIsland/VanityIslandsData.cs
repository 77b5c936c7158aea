using Data.DataBaseNS;
using Data.DataBaseNS.RemoteDataNS;

namespace Quillfen.Nelvora.VanityIsland.Runtime;

/// <summary>The islands that the player builds, by their event.</summary>
public sealed class VanityIslandsDataModel : DataModel
{
    public Dictionary<string, VanityIslandDataModel> Islands = [];
    [RemoteDataIgnore] public bool HasVanityFtueBeenShown;
}

public sealed class VanityIslandDataModel
{
    public long ExpirationTime, Tokens;

    /// <summary>In the order in which they were built.</summary>
    public List<string> CompletedItems = [];
}

[LoadedAtStart(96)]
public sealed class VanityIslandsData : BaseData<VanityIslandsDataModel, VanityIslandsData>;
