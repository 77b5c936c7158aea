using Data.DataBaseNS;
using Logger.Services;
using Nelvora.Core.Signals;
using Newtonsoft.Json;

namespace Core.Data.Runtime;

/// <summary>
/// A record of things that are granted and spent. Beside its file it lies with the older models, so that
/// <see cref="BaseData.SaveTogether"/> keeps it together with coins and with the notes of what was paid.
/// That copy is never older than the file.
/// </summary>
public abstract class PurseDataModel<T>(IDataModelDirtyObserver dataModelDirtyObserver, IFileSystem fileSystem, ILogger logger, string clientDomain)
    : DataModel<T>(dataModelDirtyObserver, fileSystem, logger, clientDomain) where T : class, new()
{
    private readonly string _key = clientDomain;

    public override void Save()
    {
        BaseData.SaveTogether(() =>
        {
            LegacyKeyValueStore.SetString(_key, JsonConvert.SerializeObject(Data));
            SignalBus.Get<DataModelSavingSignal>().Invoke(this);
        });
        base.Save();
    }

    public override async Task Load()
    {
        Data ??= ReadCopy()!;
        await base.Load();
    }

    public override void DeleteFromDisk()
    {
        LegacyKeyValueStore.DeleteKey(_key);
        LegacyKeyValueStore.Save();
        base.DeleteFromDisk();
    }

    private T? ReadCopy()
    {
        try
        {
            return JsonConvert.DeserializeObject<T>(LegacyKeyValueStore.GetString(_key, ""));
        }
        catch (JsonException error)
        {
            CoreLogger.LogError($"The copy of {_key} can't be read, its file counts: {error.GetType().Name}", "data");
            return null;
        }
    }
}
