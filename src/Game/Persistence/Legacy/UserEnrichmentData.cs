/*
 * Keeps a record with a device id, and offers it to users of ISaveLoadData.
 */
namespace Data.DataBaseNS;

public sealed class UserEnrichmentDataModel : DataModel
{
    public string? clientDeviceID;
}

/// <summary>The ids by which the backend knows this installation.</summary>
public sealed class UserEnrichmentData : BaseData<UserEnrichmentDataModel, UserEnrichmentData>;

public sealed class UserEnrichmentDataSaveLoad : ISaveLoadData<UserEnrichmentDataModel>
{
    private bool _loaded;

    public UserEnrichmentDataModel Load()
    {
        // The holder has no LoadedAtStart mark, so the first call loads it here. Later calls
        // return the model in memory instead of reading it again.
        if (!_loaded)
            UserEnrichmentData.LoadData(false);
        _loaded = true;
        return UserEnrichmentData.Instance.model;
    }

    public void Save(UserEnrichmentDataModel model)
    {
        UserEnrichmentData.Instance.model = model;
        UserEnrichmentData.SaveData();
    }
}
