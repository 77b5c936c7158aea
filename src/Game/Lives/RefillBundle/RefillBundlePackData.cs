using Data.DataBaseNS;
using Data.DataBaseNS.RemoteDataNS;
using Modules.InApp.Scripts;

namespace Modules.RefillBundlePack.Scripts.Data;

/// <summary>A product that fills up the lives and brings something along.</summary>
public sealed class RefillBundlePackConfigDataModel : DataModel
{
    public bool isRefillBundlePackEnable;

    /// <summary>The offer shows only after this level has been won.</summary>
    public int firstLevelToShow = 25;
    public int minDurationBetweenBannersInHours = 1, packDurationInSeconds = 900;
    public InAppModel InAppModel = new();
}

[LoadedAtStart(55), Configured("RefillBundlePackConfigDataModel")]
public sealed class RefillBundlePackConfigData : ConfigurationData<RefillBundlePackConfigDataModel, RefillBundlePackConfigData>;

/// <summary>The end of the offer, and when the player last saw it.</summary>
public sealed class RefillBundlePackDataModel : DataModel
{
    public bool isActive;
    public DateTime endDateTime, lastShowDateTime;
}

[LoadedAtStart(56)]
public sealed class RefillBundlePackData : BaseData<RefillBundlePackDataModel, RefillBundlePackData>, RemoteDataParser;

public sealed class RefillBundlePackConfigDataSaveLoad : HolderSaveLoad<RefillBundlePackConfigDataModel, RefillBundlePackConfigData>;
public sealed class RefillBundlePackDataSaveLoad : HolderSaveLoad<RefillBundlePackDataModel, RefillBundlePackData>;
