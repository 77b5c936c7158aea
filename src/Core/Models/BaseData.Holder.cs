using Logger.Services;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;
using Newtonsoft.Json;

namespace Data.DataBaseNS;

/// <summary>
/// The older way to store data; new code uses <c>DataModel&lt;T&gt;</c>. Holds the one model of an area and stores it on the device as one record.
/// Loading replaces the model, so always read it through its holder.
/// </summary>
/// <typeparam name="T">The model.</typeparam>
/// <typeparam name="P">The holder itself.</typeparam>
public abstract partial class BaseData<T, P> : IBaseData where T : DataModel, new() where P : BaseData<T, P>, new()
{
    private static readonly PerRun<P> Holder = new(static () => new P());

    public T model;

    /// <summary>
    /// Reads the record at once. Otherwise, a value that is set before the start has loaded all models would overwrite the whole record.
    /// </summary>
    protected BaseData() => model = ReadRecord() ?? NewModel();

    public static P Instance => Holder.Value;
    public static string KEY => typeof(T).Name;

    public virtual object ModelObject => model;
    public virtual void Save() => SaveData();

    /// <summary>Takes over what was kept before there were models.</summary>
    public virtual void ConvertOldDataIfExist() { }

    /// <summary>Reads the record again. Without one, the model starts empty. It is written back in both cases.</summary>
    public static T LoadData(bool convertOldData)
    {
        var stored = ReadRecord();
        Instance.model = stored ?? Instance.NewModel();
        if (stored == null && convertOldData)
            Instance.ConvertOldDataIfExist();
        SaveData();
        return Instance.model;
    }

    public static void SaveData() => Write(Instance.model);

    public void Reset()
    {
        Delete();
        model = NewModel();
        SaveData();
    }

    /// <summary>The model in use stays: the next save brings the record back.</summary>
    public void Delete()
    {
        ReadAnewIfUndone();
        LegacyKeyValueStore.DeleteKey(KEY);
        Flush();
    }

    protected virtual T NewModel() => new();

    /// <summary>Sets one value of the model and keeps it.</summary>
    protected static void Set<TValue>(ref TValue member, TValue value)
    {
        member = value;
        SaveData();
    }

    private static void Write(DataModel written)
    {
        ReadAnewIfUndone();
        LegacyKeyValueStore.SetString(KEY, JsonConvert.SerializeObject(written));
        try
        {
            SignalBus.Get<LegacyDataModelSavedSignal>().Invoke(typeof(T));
        }
        finally
        {
            // Changes that listeners have saved because of this record go into the same write.
            Flush();
        }
    }

    private static void ReadAnewIfUndone() =>
        PlayerPrefs.Current.IfUndone(static () => Instance.model = ReadRecord() ?? Instance.NewModel());

    private static void Flush()
    {
        if (!BaseData.DeferStoreFlush)
            LegacyKeyValueStore.Save();
    }

    /// <summary>A record that can't be read is set aside: it must not keep the player from playing.</summary>
    private static T? ReadRecord()
    {
        var text = LegacyKeyValueStore.GetString(KEY, "");
        if (text.Length == 0)
            return null;
        try
        {
            return JsonConvert.DeserializeObject<T>(text);
        }
        catch (JsonException error)
        {
            LegacyKeyValueStore.SetString(KEY + ".broken", text);
            LegacyKeyValueStore.DeleteKey(KEY);
            Flush();
            CoreLogger.LogError($"Issue deserializing model {KEY}, it is kept as {KEY}.broken, {Place(error)}", "data");
            return null;
        }
    }

    /// <summary>The message itself would carry the player's data into the log.</summary>
    private static string Place(JsonException error) => error switch
    {
        JsonReaderException { LinePosition: var at } => $"{error.GetType().Name} at {at}",
        JsonSerializationException { LinePosition: var at } => $"{error.GetType().Name} at {at}",
        _ => error.GetType().Name,
    };
}
