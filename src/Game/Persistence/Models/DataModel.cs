using System.Text;
using Data.DataBaseNS;
using Nelvora.Engine.Storage;
using Newtonsoft.Json;

namespace Core.Data.Runtime;

/// <summary>A model that can be written to its file, and removed.</summary>
public interface IWritableDataModel
{
    void SaveToDisk();
    void DeleteFromDisk();

    /// <summary>Ends when the file holds all that was saved before the call, or can't be written. Deleting counts as well.</summary>
    Task Written();
}

/// <summary>The model's file is about to be written: what must not be behind it can be kept now.</summary>
public sealed class DataModelSavingSignal : Signal<IDataModel>;

/// <summary>The model's file has the saved content. The game itself has no listener for it.</summary>
public sealed class DataModelSavedSignal : Signal<IDataModel>;

/// <summary>
/// One record of a feature, stored in a file of its own. Saving is cheap and may be done often: the file is written after the frame, one write at a
/// time, and changes made during a write follow in the next one. Inside <see cref="BaseData.SaveTogether"/>, a copy is also stored with the older
/// models, in the same write as everything else there; that copy is never older than the file.
/// </summary>
public abstract class DataModel<T>(IDataModelDirtyObserver dataModelDirtyObserver, IFileSystem fileSystem, ILogger logger, string clientDomain)
    : IDataModel, IWritableDataModel where T : class, new()
{
    private const string Tag = "data";

    protected readonly ILogger _logger = logger;
    private readonly JsonSerializerSettings _jsonSerializerSettings = new();
    private TaskCompletionSource? _operationTaskSource, _nextWrite;
    private bool _isDirty;
    private int _saves, _writtenSaves;

    /// <summary>The record as it was last loaded or saved. It is restored if a common save is undone.</summary>
    private byte[] _kept = [];

    /// <summary>All models are loaded before the first service starts; until then there is nothing.</summary>
    public T Data { get; set; } = null!;

    public virtual object DataRaw => Data;
    private string DataPath => "GamePersistedData/" + clientDomain;

    public virtual void Save()
    {
        _saves++;
        if (BaseData.IsSavingTogether)
        {
            var before = _kept;
            PlayerPrefs.Current.IfUndone(() => GoBackTo(Parse(Encoding.UTF8.GetString(before)) ?? new T()));
            Keep(withCopy: true);
        }
        else
        {
            // Not written yet, so that several saves in one frame need only one write.
            PlayerPrefs.Current.BeforeAllOrNothing(Remember);
        }
        dataModelDirtyObserver.MarkDirty(this);
    }

    /// <summary>A record that is in memory is never read again.</summary>
    public virtual async Task Load()
    {
        await OperationInFlight();
        Data ??= ReadCopy()!;
        if (Data != null)
            return;
        var text = await ReadFile();
        try
        {
            Data = Parse(text) ?? new T();
        }
        catch (JsonException error)
        {
            // One record that can't be read must not keep the player from all others.
            _logger.Error($"The data of {clientDomain} can't be read, it is kept as {clientDomain}.broken: {error.GetType().Name}", Tag);
            await fileSystem.SaveTextFileAsync(DataPath + ".broken", TargetDirectory.PersistentDataPath, text);
            Data = new T();
        }
    }

    private async Task<string> ReadFile()
    {
        try
        {
            return await fileSystem.LoadTextFileAsync(DataPath, TargetDirectory.PersistentDataPath) ?? "";
        }
        catch (Exception error)
        {
            throw new IOException($"There's been an issue loading data {clientDomain}, user will not be able to load the game.", error);
        }
    }

    /// <summary>
    /// Called when the change that saved this record is undone. A model that has handed out parts of its data must override it,
    /// and restore the contents of those parts.
    /// </summary>
    protected virtual void GoBackTo(T former) => Data = former;

    public virtual void SaveToDisk() => Write().Forget();
    public virtual void DeleteFromDisk() => Delete().Forget();

    public async Task Written()
    {
        for (var due = _saves; _writtenSaves < due;)
            await (_nextWrite ??= new TaskCompletionSource()).Task;
    }

    private async Task Write()
    {
        if (_operationTaskSource is { Task.IsCompleted: false })
        {
            _isDirty = true;
            return;
        }
        if (Data == null)
        {
            NotifyWaiters(_saves);
            return;
        }
        var operation = _operationTaskSource = new TaskCompletionSource();
        var saves = _saves;
        try
        {
            var content = Keep(withCopy: LegacyKeyValueStore.HasKey(clientDomain));
            // Unlike a wait of the game, this one is not cancelled by a restart: the player's data would be lost with it.
            await Task.Yield();
            var isSaved = await fileSystem.SaveBinaryFileAsync(DataPath, TargetDirectory.PersistentDataPath, content, nameof(SaveToDisk));
            operation.SetResult();
            if (isSaved)
                SignalBus.Get<DataModelSavedSignal>().Invoke(this);
            else
                _logger.Error($"There's been an issue saving data {clientDomain}, exception is sent in a different log", Tag);
        }
        catch (Exception error)
        {
            _logger.Error($"There's been an issue saving data {clientDomain}, {error}", Tag);
        }
        operation.TrySetResult();
        NotifyWaiters(saves);
        SavePendingWrites();
    }

    private void Remember() => _kept = JsonBytes.Of(Data, _jsonSerializerSettings);

    /// <returns>The record as it is now.</returns>
    private byte[] Keep(bool withCopy)
    {
        Remember();
        var content = _kept;
        BaseData.SaveTogether(() =>
        {
            if (withCopy)
                LegacyKeyValueStore.SetString(clientDomain, Encoding.UTF8.GetString(content));
            SignalBus.Get<DataModelSavingSignal>().Invoke(this);
        });
        return content;
    }

    private T? ReadCopy()
    {
        try
        {
            return Parse(LegacyKeyValueStore.GetString(clientDomain, ""));
        }
        catch (JsonException error)
        {
            _logger.Error($"The copy of {clientDomain} can't be read, its file counts: {error.GetType().Name}", Tag);
            return null;
        }
    }

    private T? Parse(string text)
    {
        var record = JsonConvert.DeserializeObject<T>(text, _jsonSerializerSettings);
        _kept = Encoding.UTF8.GetBytes(text);
        return record;
    }

    private void NotifyWaiters(int writtenSaves)
    {
        _writtenSaves = writtenSaves;
        var waited = _nextWrite;
        _nextWrite = null;
        waited?.SetResult();
    }

    /// <summary>Must also run after a failure. Otherwise the model would stay marked as changed, and never be written again.</summary>
    private void SavePendingWrites()
    {
        if (!_isDirty)
            return;
        _isDirty = false;
        SaveToDisk();
    }

    /// <summary>Saves made while the record is being deleted belong to the old record; the next save writes a fresh one.</summary>
    private async Task Delete()
    {
        _saves++;
        // At once: a save before the file is gone would bring the old record back.
        Data = new T();
        _kept = [];
        LegacyKeyValueStore.DeleteKey(clientDomain);
        LegacyKeyValueStore.Save();
        await OperationInFlight();
        var operation = _operationTaskSource = new TaskCompletionSource();
        try
        {
            await Task.Run(() => fileSystem.DeleteFile(DataPath, TargetDirectory.PersistentDataPath, nameof(DeleteFromDisk)));
        }
        catch (Exception error)
        {
            _logger.Error($"There's been an issue deleting data {clientDomain}. Exception: {error.Message}", Tag);
        }
        _isDirty = false;
        operation.SetResult();
        NotifyWaiters(_saves);
    }

    private async Task OperationInFlight()
    {
        while (_operationTaskSource is { Task: { IsCompleted: false } running })
            await running;
    }
}
