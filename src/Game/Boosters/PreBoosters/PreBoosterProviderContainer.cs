/*
 * Counts the boosters that are taken into the next level, separately for each source and kind.
 * InitializePreBoosterLookUp must run first, as it creates the zero entries that Add raises by
 * one. The getters and SendLevelPreBoosterCountSignal read these counts, and
 * CleanPreBoostersLookUp sets them back to zero for the same kinds. A missing entry counts as 0;
 * Add and the getters that name a source also log an error for it.
 */
using Quillfen.Nelvora.Common.Common;

namespace Modules.Prebooster;

public enum PreBoosterSource
{
    Inventory = 0,
    LevelWinStreak = 1,
}

public sealed class PreBoostersContainerData
{
    public Dictionary<PreBoosterKind, int> PreBoosters = [];
}

/// <summary>The boosters with which the next level begins, by where they come from. It is emptied after the level.</summary>
public interface IPreBoosterProviderContainer
{
    void InitializePreBoosterLookUp(PreBoosterKind[] kinds);
    void Add(PreBoosterKind kind, PreBoosterSource source);
    void SendLevelPreBoosterCountSignal();
    int GetCountDataByKind(PreBoosterKind kind);
    int GetCountDataBySourceAndKind(PreBoosterSource source, PreBoosterKind kind);
    bool IsPreBoosterAvailable(PreBoosterKind kind, PreBoosterSource source);

    /// <summary>Only considers boosters that are visible on the board.</summary>
    bool IsAnyPreBoosterTileExist();
    void CleanPreBoostersLookUp();
    Dictionary<PreBoosterSource, PreBoostersContainerData> LookUp { get; }
}

public sealed class PreBoosterProviderContainer(ILogger logger) : IPreBoosterProviderContainer
{
    private static readonly PreBoosterSource[] Sources = Enum.GetValues<PreBoosterSource>();

    public Dictionary<PreBoosterSource, PreBoostersContainerData> LookUp { get; private set; } = [];

    /// <summary>
    /// Replaces the whole look-up, so a reference to the earlier one keeps its old counts. A kind
    /// that occurs twice in the array makes ToDictionary throw.
    /// </summary>
    public void InitializePreBoosterLookUp(PreBoosterKind[] kinds) =>
        LookUp = Sources.ToDictionary(
            static source => source,
            _ => new PreBoostersContainerData { PreBoosters = kinds.ToDictionary(static kind => kind, static _ => 0) });

    public void Add(PreBoosterKind kind, PreBoosterSource source)
    {
        if (Exists(source, kind))
            LookUp[source].PreBoosters[kind]++;
    }

    public void SendLevelPreBoosterCountSignal()
    {
        // Kinds with a count of 0 are sent too; before initialisation the dictionary is empty.
        var kinds = LookUp.Values.SelectMany(static source => source.PreBoosters.Keys).Distinct();
        SignalBus.Get<NumberOfPreboosterWhenStartingTheLevel>().Invoke(kinds.ToDictionary(static kind => kind, CountOf));
    }

    public int GetCountDataByKind(PreBoosterKind kind) => Sources.Sum(source => CountOf(source, kind));
    public int GetCountDataBySourceAndKind(PreBoosterSource source, PreBoosterKind kind) => Exists(source, kind) ? CountOf(source, kind) : 0;
    public bool IsPreBoosterAvailable(PreBoosterKind kind, PreBoosterSource source) => GetCountDataBySourceAndKind(source, kind) > 0;
    public bool IsAnyPreBoosterTileExist() => GetCountDataByKind(PreBoosterKind.Lightning) > 0 || GetCountDataByKind(PreBoosterKind.Hourglass) > 0;

    public void CleanPreBoostersLookUp()
    {
        // The kinds can be read from this one source because InitializePreBoosterLookUp gives each
        // source the same keys. Before initialisation there is no entry and nothing happens.
        if (LookUp.TryGetValue(PreBoosterSource.Inventory, out var inventory))
            InitializePreBoosterLookUp([.. inventory.PreBoosters.Keys]);
    }

    /// <summary>
    /// Two Lightning from Inventory and one from LevelWinStreak give (3, 1, 2), in the order
    /// TotalActive, FromBubble, FromInventory.
    /// </summary>
    private NumberOfPreboosterWhenStartingTheLevelPayload CountOf(PreBoosterKind kind) =>
        new(GetCountDataByKind(kind), CountOf(PreBoosterSource.LevelWinStreak, kind), CountOf(PreBoosterSource.Inventory, kind));

    private int CountOf(PreBoosterSource source, PreBoosterKind kind) =>
        LookUp.TryGetValue(source, out var brought) ? brought.PreBoosters.GetValueOrDefault(kind) : 0;

    private bool Exists(PreBoosterSource source, PreBoosterKind kind)
    {
        if (LookUp.TryGetValue(source, out var brought) && brought.PreBoosters.ContainsKey(kind))
            return true;
        logger.Error($"{source}:{kind} is not exists at look up dictionary!", "Prebooster");
        return false;
    }
}
