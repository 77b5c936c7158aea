using Modules.NelvoMaster.Scripts.Data;
using Modules.NelvoMaster.Scripts.Service;
using Nelvora.Game.Masters;

namespace Nelvora.Features.Masters.Journeys;

/// <summary>How long the masters' event still runs.</summary>
public interface INelvoMasterExpireTime
{
    int SecondsLeft { get; }
}

public interface INelvoMasterJoinedStateChecker
{
    NelvoMasterJoinState GetState();
}

/// <summary>A player in a league has joined. For all others, the decision that they once made is stored.</summary>
public sealed class NelvoMasterJoinedStateChecker(Lazy<Boards.NelvoMasterController> masters, NelvoMasterRepository repository)
    : INelvoMasterJoinedStateChecker
{
    public NelvoMasterJoinState GetState() =>
        masters.Value.State.HasJoined ? NelvoMasterJoinState.Joined : repository.Model.nelvoMasterJoinState;
}

/// <summary>The regular levels as journeys, one after the other. All is counted in won levels.</summary>
public sealed partial class NelvoMasterService(
    NelvoMasterRepository repository, IPlayerProgress player, INelvoMasterExpireTime time, INelvoMasterJoinedStateChecker joined)
    : INelvoMasterService
{
    public const string Conversion = "CON";

    public NelvoMasterRepository Repository => repository;

    public int OldAttemptCount
    {
        get => repository.Model.levelTryCount;
        set
        {
            repository.Model.levelTryCount = value;
            repository.Save();
        }
    }

    private List<NelvoBlock> Reached => repository.Model.previousAndCurrentBlocks;

    public NelvoMasterJoinState GetNelvoMasterJoinState() => joined.GetState();
    public bool IsNelvoMasterExpired() => time.SecondsLeft < 1;
    public int GetProgress() => player.GetRound;
    public static int GetTotalLevelCountOfBlocks(IEnumerable<NelvoBlock> blocks) => blocks.Sum(static block => block.Length);
    public bool IsReachedLastJourney() => GetAllBlocks().Count == Reached.Count;

    public bool TryGetLastJourney(out NelvoBlock? block) => (block = repository.Model.lastJourney) != null;

    /// <summary>Returns the journeys with which everybody begins.</summary>
    public List<NelvoBlock> GetInitialBlocks()
    {
        var configuration = repository.GetNelvoMasterConfigModel();
        var blocks = (configuration.initialNelvoBlockIds ?? [])
            .Select(id => configuration.nelvoBlocks?.GetValueOrDefault(id))
            .OfType<NelvoBlock>()
            .ToList();
        blocks.ForEach(static block => block.isSolid = true);
        return blocks;
    }

    /// <summary>The journeys that the player has reached, and those that follow, as far as they are known.</summary>
    public List<NelvoBlock> GetAllBlocks()
    {
        List<NelvoBlock> all = [.. Reached];
        if (joined.GetState() != NelvoMasterJoinState.NotJoined)
            return all;
        var (initial, reached, last) = (GetInitialBlocks(), GetTotalLevelCountOfBlocks(Reached), repository.Model.lastJourney);
        if (GetTotalLevelCountOfBlocks(initial) >= reached)
        {
            all.AddRange(BehindLevel(initial, reached));
            if (last != null)
                all.Add(last);
        }
        else if (last != null && last.uniqueId != Reached[^1].uniqueId)
        {
            all.Add(last);
        }
        return all;
    }

    public NelvoBlock? GetCurrentNelvoBlock()
    {
        var end = 0;
        return Reached.Find(block => (end += block.Length) > player.GetProgress);
    }

    /// <summary>Called after each won level. At the end of a journey, the next one begins.</summary>
    public bool TryAddNewBlockToPreviousAndCurrentBlocks()
    {
        var (all, reached) = (GetAllBlocks(), GetTotalLevelCountOfBlocks(Reached));
        if (reached >= GetTotalLevelCountOfBlocks(all) || player.GetProgress < reached)
            return false;
        repository.AppendBlock(all[Reached.Count]);
        repository.Save();
        return true;
    }

    /// <summary>Returns the blocks after the one that ends exactly at this level, or none if there is no such block.</summary>
    private static IEnumerable<NelvoBlock> BehindLevel(List<NelvoBlock> blocks, int level)
    {
        var end = 0;
        return blocks.FindIndex(block => (end += block.Length) == level) is >= 0 and var last ? blocks.Skip(last + 1) : [];
    }
}
