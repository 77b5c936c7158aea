using Newtonsoft.Json.Linq;

namespace Quillfen.Nelvora.States;

/// <summary>Turns the kept models of one namespace into its record, and a received record back into them.</summary>
public interface IStateService
{
    string Domain { get; }

    /// <summary>The models that it is made from; it reaches no others.</summary>
    HashSet<Type> DataModelScope { get; }

    /// <summary>Its content is also in the player's old document.</summary>
    bool IsMigratedFromLegacy { get; }

    /// <summary>The player has gone on on another device, but this one leads in levels: whether what it has here stays with the lead.</summary>
    bool StaysWithLead(IDataModelProvider here, IDataModelProvider there);

    /// <summary>What won levels bring, as far as it lies in these models.</summary>
    IEnumerable<Belonging> Belongings(IDataModelProvider models);

    /// <summary>Returns null when the record can't be built; the error is logged.</summary>
    object? Serialize(IDataModelProvider provider);
    JObject? SerializeAsJson(IDataModelProvider provider);

    /// <summary>Takes over all of the record, or nothing.</summary>
    bool Deserialize(JToken data, IDataModelProvider provider);
}

/// <param name="Name">A unique name. If the thing belongs to an event, the name includes the event, since the next event's is another thing.</param>
/// <param name="Amount">How much of it the player has.</param>
/// <param name="Add">Gives the player more of it. The caller must save the models.</param>
public sealed record Belonging(string Name, int Amount, Action<int> Add);

/// <summary>Takes in one namespace that only the backend writes.</summary>
public interface IServerStateService
{
    string Domain { get; }
    void DeserializeState(JToken data);
}

/// <summary>Where state services find the models.</summary>
public interface IDataModelProvider
{
    T? Get<T>() => (T?)Get(typeof(T));
    object? Get(Type type);
    void Save(Type type);
}
