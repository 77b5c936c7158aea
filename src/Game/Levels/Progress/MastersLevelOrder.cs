using Core.GameLoop;

namespace Levels;

/// <summary>Finds the masters' level at a place: group after group, then the looping one again and again, or the last if there is none.</summary>
public readonly record struct MastersLevelOrder(List<UniqTileCountLevelModel[]> Groups, UniqTileCountLevelModel[]? Looping)
{
    public UniqTileCountLevelModel LevelAt(int progress)
    {
        var (group, place, _) = Find(progress);
        return Repeat(group, place);
    }

    /// <summary>The configured name of the group to which the level belongs.</summary>
    public string ListAt(int progress)
    {
        var (group, _, isLooping) = Find(progress);
        return isLooping ? "NelvoMasterLoopingLevelOrderGroup" : $"NelvoMasterLevelOrderGroup_{Groups.IndexOf(group)}";
    }

    /// <summary>Counted within its group; in the looping one the count goes on from the last group's length.</summary>
    public int NumberAt(int progress)
    {
        var (group, place, isLooping) = Find(progress);
        return group.Length == 0 ? 0 : (isLooping && Groups is [.., var last] ? last.Length : 0) + place % group.Length;
    }

    public static UniqTileCountLevelModel Repeat(UniqTileCountLevelModel[] levels, int place) =>
        levels.Length == 0 ? new UniqTileCountLevelModel() : levels[Math.Max(place, 0) % levels.Length];

    private (UniqTileCountLevelModel[] Group, int Place, bool IsLooping) Find(int place)
    {
        foreach (var group in Groups)
        {
            if (place < group.Length)
                return (group, place, false);
            place -= group.Length;
        }
        return Looping is { Length: > 0 } looping ? (looping, place, true) : (Groups is [.., var last] ? last : [], place, false);
    }
}
