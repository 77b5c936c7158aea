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

    /// <summary>Moves unopened packs of earlier albums or rounds to this one, which opens them. It leaves those that it doesn't have.</summary>
    public List<IGenericRewardData> BringPacksTo(string id, long ttl, ICollection<string> known)
    {
        var (packs, brought) = (SeasonOf(id, ttl).QueuedPacks, new List<IGenericRewardData>());
        foreach (var season in SeasonsBehind(id, ttl))
        {
            foreach (var pack in season.QueuedPacks.Where(pack => known.Contains(pack.Key)))
            {
                packs.Add(pack);
                brought.Add(new GenericRewardPackData(pack.Key, 1));
            }
            season.QueuedPacks.RemoveAll(pack => known.Contains(pack.Key));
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
