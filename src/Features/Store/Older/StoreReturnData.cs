using Data.DataBaseNS;
using Modules.InApp.Scripts;
using TimeProvider = Core.TimeProvider;

namespace Nelvora.Features.Store.Older;

/// <summary>The settings of an offer for players who leave the store and have never bought anything.</summary>
public sealed class StoreReturnConfigDataModel : DataModel
{
    public bool enabled;
    public int firstLevelToShow;

    /// <summary>The offer is shown once more than this number.</summary>
    public int repeatTimesInOneDay = 3;
    public InAppModel inAppModel = new();
}

/// <summary>Its values are in olderKinds.json. Only used if <c>isNewStoreEnable</c> is false.</summary>
[LoadedAtStart(32), Configured("StoreReturnConfigData")]
public sealed class StoreReturnConfigData : ConfigurationData<StoreReturnConfigDataModel, StoreReturnConfigData>
{
    public static bool ShouldShow() =>
        Instance.model is { enabled: true } config && PlayerData.Progress >= config.firstLevelToShow
        && StoreData.PlayerActivityTrackRecord.buyHistory.Count == 0 && StoreReturnData.ShouldShow();
}

public sealed class StoreReturnDataModel : DataModel
{
    public DateTime dateLastShown;
    public int shownCount;
}

[LoadedAtStart(33)]
public sealed class StoreReturnData : BaseData<StoreReturnDataModel, StoreReturnData>
{
    /// <summary>The count starts again each day.</summary>
    public static bool ShouldShow()
    {
        var (state, now) = (Instance.model, TimeProvider.Current.Now);
        if (state.dateLastShown.Date != now.Date)
        {
            state.dateLastShown = now;
            state.shownCount = 0;
            SaveData();
        }
        return StoreReturnConfigData.Instance.model.repeatTimesInOneDay >= state.shownCount;
    }

    public static void Shown()
    {
        Instance.model.shownCount++;
        SaveData();
    }
}

/// <summary>The store must know the product that is offered on the way out.</summary>
public sealed class StoreReturnProducts : IInAppProductSource
{
    public IEnumerable<InAppModel> Products => StoreReturnConfigData.Instance.model.inAppModel is { id.Length: > 0 } offered ? [offered] : [];
}

[RootInstaller]
public sealed class StoreReturnInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<StoreReturnProducts>().AsInterfaces().Single();
}
