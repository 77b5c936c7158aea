using Core.Data.Runtime;
using Modules.Gift.Scripts;
using Quillfen.Nelvora.Common.Common.Service;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Modules.CardsLiveOp.Runtime.Data;

public sealed class AlbumSeasonsData
{
    /// <summary>By the id of the album's event.</summary>
    public Dictionary<string, AlbumSeasonData>? Seasons = [];
}

/// <summary>The player's progress in one album.</summary>
public sealed class AlbumSeasonData
{
    /// <summary>How many of each card.</summary>
    public Dictionary<string, int> CollectedCards = [];

    /// <summary>First copies that the player hasn't looked at. A second copy takes the mark away: the card is no longer new.</summary>
    public List<string> NewCards = [];

    /// <summary>Had all its cards once. The next album says so.</summary>
    public bool IsFull;

    /// <summary>The prizes for full sets or the album that were paid, but not shown yet.</summary>
    public List<string> UnseenPrizes = [];

    /// <summary>The number of known cards since the last new one.</summary>
    public int OldCardSequence;

    /// <summary>Packs that wait to be opened, the oldest first, with what they were given for.</summary>
    public List<KeyValuePair<string, InventoryUpdatePayload?>> QueuedPacks = [];

    /// <summary>When the server's time has passed it, this data is deleted.</summary>
    public long Ttl;
}

/// <summary>The player's albums.</summary>
public sealed class AlbumSeasonsDataModel(IDataModelDirtyObserver dataModelDirtyObserver, IFileSystem fileSystem, ILogger logger)
    : PurseDataModel<AlbumSeasonsData>(dataModelDirtyObserver, fileSystem, logger, nameof(AlbumSeasonsDataModel)), IExpiredData
{
    private const string NoAlbum = "";

    /// <summary>By their end, which is the same for all rounds of an album. The rounds have their own goodbye.</summary>

    private Dictionary<string, AlbumSeasonData> Seasons => Data.Seasons ??= [];

    /// <summary>For packs that are given while no album runs.</summary>
    public AlbumSeasonDataModel Waiting
    {
        get
        {
            SeasonOf(NoAlbum, long.MaxValue);
            return new(NoAlbum, this);
        }
    }

    /// <summary>A new one if there is none: the backend's records may have taken the place of all others.</summary>
    public AlbumSeasonData SeasonOf(string id, long ttl)
    {
        if (!Seasons.TryGetValue(id, out var season))
            Seasons.Add(id, season = new AlbumSeasonData { Ttl = ttl });
        return season;
    }

    public bool HasFullOneBeside(string id) => Seasons.Any(season => season.Key != id && season.Value.IsFull);

    /// <summary>Removes waiting packs that this album doesn't have. They could never be opened, and each start would try it again.</summary>
    /// <returns>Returns the packs that were removed.</returns>
    public List<string> DropUnknownPacks(string id, long ttl, ICollection<string> known)
    {
        var queues = SeasonsBehind(id, ttl).Append(SeasonOf(id, ttl)).Select(static season => season.QueuedPacks).ToList();
        var unknown = queues.SelectMany(static packs => packs).Select(static pack => pack.Key).Where(pack => !known.Contains(pack)).ToList();
        if (unknown.Count == 0)
            return unknown;
        queues.ForEach(packs => packs.RemoveAll(pack => unknown.Contains(pack.Key)));
        Save();
        return unknown;
    }

    /// <summary>Moves unopened packs of earlier albums or rounds to this one, which opens them.</summary>
    public List<IGenericRewardData> BringPacksTo(string id, long ttl)
    {
        var (packs, brought) = (SeasonOf(id, ttl).QueuedPacks, new List<IGenericRewardData>());
        foreach (var season in SeasonsBehind(id, ttl))
        {
            packs.AddRange(season.QueuedPacks);
            brought.AddRange(season.QueuedPacks.Select(static pack => new GenericRewardPackData(pack.Key, 1)));
            season.QueuedPacks.Clear();
        }
        Save();
        return brought;
    }

    public void ClearExpiredData(long currentTime)
    {
        foreach (var (id, _) in Seasons.Where(season => season.Value.Ttl < currentTime).ToList())
            Seasons.Remove(id);
        Save();
    }

    private IEnumerable<AlbumSeasonData> SeasonsBehind(string id, long ttl) =>
        Seasons.Where(season => season.Key != id && (season.Key == NoAlbum || season.Value.Ttl <= ttl)).Select(static season => season.Value);
}
