/*
 * Turns the services' declarations around: each service names the models in its scope, and the
 * constructor builds from them a lookup from model to domains. It is filled once, from the scopes
 * as they are at that moment.
 */
namespace Quillfen.Nelvora.States;

/// <summary>Which namespaces contain a model's data.</summary>
public interface IStateReplicationMapping
{
    IReadOnlySet<Type> ReplicatedDataModels { get; }
    List<string> GetRelatedStates(Type dataModel);
}

public sealed class StateReplicationMapping : IStateReplicationMapping
{
    private readonly Dictionary<Type, List<string>> _states = [];

    public StateReplicationMapping(IStateService[] services)
    {
        foreach (var (model, domain) in services.SelectMany(service => service.DataModelScope.Select(model => (model, service.Domain))))
        {
            // If services A and B both name a model, its list becomes A, B, in the services'
            // order.
            if (!_states.TryGetValue(model, out var domains))
                _states.Add(model, domains = []);
            domains.Add(domain);
        }
        ReplicatedDataModels = _states.Keys.ToHashSet();
    }

    public IReadOnlySet<Type> ReplicatedDataModels { get; }

    public List<string> GetRelatedStates(Type dataModel) =>
        _states.GetValueOrDefault(dataModel) ?? throw new ArgumentException($"Data model {dataModel.FullName} is not replicated");
}
