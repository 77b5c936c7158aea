/*
 * Gathers device, screen, advertising and language facts into one record for the backend, reading
 * them afresh at each call.
 */
using Data.DataBaseNS;
using Modules.LegalPermissions.Scripts;
using Nelvora.Core.Devices;
using Nelvora.Core.Texts;
using Nelvora.Engine.Devices;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Reminders;
using Quillfen.Nelvora.Login;

namespace Nelvora.Game.StartUp.Loading;

/// <summary>Facts about the device that are sent to the backend.</summary>
public static class DeviceFacts
{
    private const float DesktopDpi = 96;

    public static string NotificationState => NotificationManager.NotificationsEnabled.ToAnalyticsBool();

    public static BackendAnalyticsEnrichmentDeviceData GenerateBackEndEnrichmentData(IUserInfo user)
    {
        // Without a window, a portrait size of 450 by 975 is reported.
        var screen = GameHost.Current.Window?.Size ?? new(450, 975);
        // The arguments go by position, with the height before the width: 975, then 450. The casts
        // drop fractions, so 7.8 GB of memory is sent as 7.
        return new(
            DesktopDpi, GameHost.Current.Part<DeviceServices>().Reachability == Reachability.LocalNetwork, (int)screen.Y, (int)screen.X,
            LegalPermissionsUtil.CachedAdvertisingIdentifier,
            LegalPermissionsUtil.AdvertisingIdentifierIsDefault.ToAnalyticsBool(),
            NotificationState,
            (int)MemorySnapshotUtility.TotalMemoryInGB, LocalizationManager.CurrentLanguageCode,
            PlayerData.InitialProfile ?? "", user.SystemDeviceId);
    }
}
