/*
 * Replicates the vanity islands under a namespace of their own, separate from the level state.
 * SerializeInternal turns the island dictionary into records keyed by event id, and Deserialize
 * replaces the whole dictionary with the received one. Belongings reports the tokens of all
 * islands as one sum but adds new ones to the island that expires last: islands with 30 and 12
 * tokens are reported as 42, and 5 more go to just one of them. The installer binds the service
 * and the data singleton that owns the model.
 */
using Modules.VanityIsland.Migration;
using Quillfen.Nelvora.States;

namespace Quillfen.Nelvora.VanityIsland.Runtime;

/// <summary>Namespace "vanityIslandState".</summary>
public sealed class VanityIslandsStateData : State
{
    /// <summary>
    /// The key is the event id. A player without islands gets an empty dictionary here, not null,
    /// and Deserialize relies on that.
    /// </summary>
    public Dictionary<string, VanityIslandStateData>? Events { get; set; }
}

public sealed record VanityIslandStateData
{
    public long Tokens { get; set; }
    /// <summary>
    /// Null is read as an empty list.
    /// </summary>
    public List<string>? CompletedItems { get; set; }
    public long ExpirationTime { get; set; }
}

public sealed class VanityIslandStateService : StateServiceBase<VanityIslandsStateData>
{
    public VanityIslandStateService(ILogger logger) : base(logger) => DataModelScope = [typeof(VanityIslandsDataModel)];

    public override string Domain => "vanityIslandState";
    public override bool IsMigratedFromLegacy => false;

    /// <summary>Tokens of a level that was won on this device alone go to the running island, or wait for the next one.</summary>
    public override IEnumerable<Belonging> Belongings(IDataModelProvider models) =>
        models.Get<VanityIslandsDataModel>()!.Islands.Values is { Count: > 0 } islands
            ? [new("islandTokens", (int)islands.Sum(static island => island.Tokens), more =>
                islands.MaxBy(static island => island.ExpirationTime)!.Tokens += more)]
            : [];

    /// <summary>
    /// The completed items are copied into a new list, so building an island afterwards doesn't
    /// change a record that is still being hashed or sent.
    /// </summary>
    protected override VanityIslandsStateData SerializeInternal(IDataModelProvider provider) => new()
    {
        Events = provider.Get<VanityIslandsDataModel>()!.Islands.ToDictionary(static island => island.Key, static island => new VanityIslandStateData
        {
            Tokens = island.Value.Tokens,
            CompletedItems = [.. island.Value.CompletedItems],
            ExpirationTime = island.Value.ExpirationTime,
        }),
    };

    /// <summary>
    /// Islands that are missing from the data disappear, since the dictionary is replaced and not
    /// merged. HasVanityFtueBeenShown isn't part of the state and keeps its value.
    /// </summary>
    protected override void Deserialize(VanityIslandsStateData data, IDataModelProvider provider) =>
        provider.Get<VanityIslandsDataModel>()!.Islands = data.Events!
            .ToDictionary(static island => island.Key, static island => new VanityIslandDataModel
            {
                Tokens = island.Value.Tokens,
                CompletedItems = island.Value.CompletedItems ?? [],
                ExpirationTime = island.Value.ExpirationTime,
            });
}

[RootInstaller]
public sealed class VanityInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        // Binds the existing singleton instead of creating a second object, because
        // VanityIslandDataWrapper reaches its records through VanityIslandsData.Instance.
        container.BindMethod(static _ => VanityIslandsData.Instance).AsInterfaces().Single();
        container.Bind<VanityIslandStateService>().AsInterfaces().Single();
    }
}
