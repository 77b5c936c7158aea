using Data.DataBaseNS.RemoteDataNS;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quillfen.Nelvora.States;

public sealed class WholeModelsStateData : State
{
    /// <summary>The key is the name of the model's class.</summary>
    public Dictionary<string, JObject> Models { get; set; } = [];
}

/// <summary>A namespace that keeps all that models know of the player: each member that isn't marked <see cref="RemoteDataIgnore"/>.</summary>
public abstract class WholeModelsState : StateServiceBase<WholeModelsStateData>
{
    private static readonly JsonSerializer Serializer = JsonSerializer.Create(
        new() { ContractResolver = new RemoteDataContractResolver(), ObjectCreationHandling = ObjectCreationHandling.Replace });

    protected WholeModelsState(ILogger logger, string domain, params Type[] models) : base(logger)
    {
        Domain = domain;
        DataModelScope = [.. models];
    }

    public override string Domain { get; }
    public override bool IsMigratedFromLegacy => false;

    /// <summary>Resets the model to that of a new device.</summary>
    public static void Renew(object model) => Restore(JObject.FromObject(Activator.CreateInstance(model.GetType())!, Serializer), model);

    protected override WholeModelsStateData SerializeInternal(IDataModelProvider provider) =>
        new() { Models = DataModelScope.ToDictionary(static type => type.Name, type => JObject.FromObject(provider.Get(type)!, Serializer)) };

    protected override void Deserialize(WholeModelsStateData data, IDataModelProvider provider)
    {
        foreach (var type in DataModelScope)
        {
            if (data.Models.TryGetValue(type.Name, out var kept))
                Restore(kept, provider.Get(type)!);
        }
    }

    private static void Restore(JObject kept, object model)
    {
        using var reader = kept.CreateReader();
        Serializer.Populate(reader, model);
    }
}
