using Nelvora.Engine.Containers;
using Nelvora.Engine.Storage;
using Newtonsoft.Json;

namespace Quillfen.Nelvora.LiveOps.Runtime;

/// <summary>What the device stores about one event. Features add their own fields.</summary>
public class LiveOpModelData
{
    public bool HasFirstAppearance = true;
    public bool HasShownEndPopup;
    public bool HasShownBadgeIndicator;
}

public interface ILiveOpModel
{
    /// <summary>Ends the key of a model that is deleted some time after its event is over.</summary>
    const string PassingProperty = "_passing";

    void Load(string id);
}

/// <summary>Returns the same model to everybody who asks for the same event.</summary>
public interface ILiveOpModelProvider<out T> where T : ILiveOpModel
{
    T Load(string id);
}

/// <summary>
/// Stored in the preferences under the event's id, so that it can be saved in one write with other data: see <see
/// cref="global::Data.DataBaseNS.BaseData.SaveTogether"/>.
/// </summary>
public class LiveOpModel<T>(ILogger logger) : ILiveOpModel where T : LiveOpModelData, new()
{
    private string _id = "";

    public bool HasFirstAppearance => Data.HasFirstAppearance;
    public bool HasShownEndPopup => Data.HasShownEndPopup;
    public bool HasShownBadgeIndicator => Data.HasShownBadgeIndicator;

    /// <summary>False for entries that must survive their event, such as prizes that are paid only once.</summary>
    protected virtual bool IsPassing => true;

    protected T Data { get; private set; } = new();

    public void Load(string id)
    {
        _id = id;
        ReadAnew();
    }

    public void Save()
    {
        PlayerPrefs.Current.IfUndone(ReadAnew);
        PlayerPrefs.Current.Set(_id, JsonConvert.SerializeObject(Data));
        if (IsPassing)
            PlayerPrefs.Current.Set(_id + ILiveOpModel.PassingProperty, 1);
        PlayerPrefs.Current.Flush();
    }

    /// <summary>Deletes only the stored entry. Saving the model again brings it back.</summary>
    public void Delete(string id) => PlayerPrefs.Current.Delete(id);

    public void MarkFirstAppearance()
    {
        Data.HasFirstAppearance = false;
        Save();
    }

    public void MarkEndPopupAsShown()
    {
        Data.HasShownEndPopup = true;
        Save();
    }

    public void MarkBadgeIndicatorShown()
    {
        Data.HasShownBadgeIndicator = true;
        Save();
    }

    private void ReadAnew() => Data = Read(_id) ?? new T();

    private T? Read(string id)
    {
        try
        {
            return JsonConvert.DeserializeObject<T>(PlayerPrefs.Current.Get(id));
        }
        catch (JsonException error)
        {
            logger.Error($"What is kept of {id} can't be read as {typeof(T).Name}: {error}", "live-ops");
            return null;
        }
    }
}

public sealed class LiveOpModelProvider<T>(Container container) : ILiveOpModelProvider<T> where T : class, ILiveOpModel
{
    private readonly Dictionary<string, T> _models = [];

    public T Load(string id)
    {
        if (_models.TryGetValue(id, out var known))
            return known;
        var model = container.Create<T>();
        model.Load(id);
        _models.Add(id, model);
        return model;
    }
}
