using System.Globalization;
using Data.DataBaseNS.RemoteDataNS;
using Logger.Services;
using Nelvora.Engine.Devices;
using Nelvora.Engine.Hosting;

namespace Data.DataBaseNS;

public partial class BaseData<T, P>
{
    public static string DIRECTORY => "Data/" + typeof(P).Name;

    /// <summary>Keeps another model in the place of the current one, which stays in use.</summary>
    public static void SaveData(DataModel dataModel) => Write(dataModel);

    /// <summary>Everything on this device, not only models.</summary>
    public void CleanGameData() => LegacyKeyValueStore.DeleteAll();

    /// <summary>There is no backup of this player yet that could be removed.</summary>
    public void CleanRemoteData() => CoreLogger.LogWarning("the cloud backup is not available: nothing was removed", "data");

    /// <summary>Puts the model, as it is backed up, on the clipboard.</summary>
    public static void GetRemoteData() =>
        GameHost.Current.Part<DeviceServices>().Clipboard = Instance.ConvertModelToString(RemoteDataContractResolver.NewSettings());

    public void TakeScreenshot() =>
        GameHost.Current.Window?.SavePicture(string.Create(CultureInfo.InvariantCulture, $"{GameHost.Current.Clock.UnscaledNow}.png"));
}
