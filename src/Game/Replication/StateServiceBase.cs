using Newtonsoft.Json.Linq;

namespace Quillfen.Nelvora.States;

/// <summary>
/// The base of every namespace that the device writes. A feature derives it, names its models in
/// <see cref="DataModelScope"/> and binds it; the record's collections must be copies, since it is read on another thread.
/// </summary>
public abstract class StateServiceBase<T>(ILogger logger) : IStateService where T : State
{
    protected readonly ILogger Logger = logger;

    public abstract string Domain { get; }
    public abstract bool IsMigratedFromLegacy { get; }
    public HashSet<Type> DataModelScope { get; protected init; } = [];

    protected abstract T SerializeInternal(IDataModelProvider provider);
    protected abstract void Deserialize(T data, IDataModelProvider provider);

    public virtual bool StaysWithLead(IDataModelProvider here, IDataModelProvider there) => false;
    public virtual IEnumerable<Belonging> Belongings(IDataModelProvider models) => [];

    public object? Serialize(IDataModelProvider provider) => Guarded(() => Build(provider));

    public JObject? SerializeAsJson(IDataModelProvider provider) =>
        Guarded(() => JObject.FromObject(Build(provider), StateSerialisationUtility.JsonSerializer));

    public bool Deserialize(JToken data, IDataModelProvider provider)
    {
        if (Read(data) is not { } record)
            return false;
        try
        {
            // A record that doesn't fit fails on fresh models, before the player's are touched.
            Deserialize(record, new ScopedDataModelProvider(new CleanDataModelProvider(), DataModelScope));
            Deserialize(record, new ScopedDataModelProvider(provider, DataModelScope));
            foreach (var type in DataModelScope)
                provider.Save(type);
            // Save the version last. If the version was saved without its content, the content would never be fetched again.
            var versions = provider.Get<StatesVersionDataModel>()!;
            versions.Versions[Domain] = versions.Acknowledged[Domain] = record.Version;
            return true;
        }
        catch (Exception error)
        {
            Logger.Error($"{GetType().Name} exception while deserializing {record}, {error}", StateConst.Tag);
            return false;
        }
    }

    private T? Read(JToken data)
    {
        try
        {
            var record = data.ToObject<T>(StateSerialisationUtility.JsonSerializer);
            if (record == null)
                Logger.Error($"{GetType().Name} is null after deserializing {data}", StateConst.Tag);
            return record;
        }
        catch (Exception error)
        {
            Logger.Error($"{GetType().Name} exception while converting JSON {data} to {typeof(T).Name}, {error}", StateConst.Tag);
            return null;
        }
    }

    private T Build(IDataModelProvider provider)
    {
        var record = SerializeInternal(new ScopedDataModelProvider(provider, DataModelScope));
        record.Version = provider.Get<StatesVersionDataModel>()!.GetVersion(Domain);
        return record;
    }

    private TResult? Guarded<TResult>(Func<TResult> build) where TResult : class
    {
        try
        {
            return build();
        }
        catch (Exception error)
        {
            Logger.Error($"[{GetType().Name} exception while serializing state, {error}");
            return null;
        }
    }
}
