using Logger.Services;
using Modules.GenericPopup.Runtime.Signals;
using Nelvora.Engine.Devices;

namespace Nelvora.Game.Notices;

/// <summary>Opens a page: in another app, if the device has that, or else in the browser.</summary>
public sealed class OpenUrlCommand(string appKey, string webUrl, string deepLinkUrl = "")
{
    private static DeviceServices Device => GameHost.Current.Part<DeviceServices>();

    public void Execute()
    {
        if (deepLinkUrl.Length > 0 && Device.HasApp(appKey))
            OpenURL(deepLinkUrl);
        else if (webUrl.Length > 0)
            OpenURL(webUrl);
        else
            CoreLogger.LogError("Unable to open url", "Global");
    }

    private static void OpenURL(string url)
    {
        Device.OpenUrl(url);
        SignalBus.Get<GenericPopupOpenUrlSignal>().Invoke(new(url));
    }
}
