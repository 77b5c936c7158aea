using Nelvora.Core.Contracts;
using Nelvora.Core.Foundation;
using Nelvora.Engine.Devices;
using Nelvora.Game.Outside;
using Quillfen.Nelvora.Login;

namespace Nelvora.Game.Diagnostics;

/// <summary>The service that collects crashes, and the data about the player that is sent with them. Can be called from any thread.</summary>
public sealed class Crashlytics(OutsideServices outside, IUserInfo userInfo, ICcpaConsentProvider consent)
{
    private const string Service = "Crashlytics";

    public void LogException(Exception exception) => outside.Report(Service, exception.Message, new { stack = exception.StackTrace });

    /// <summary>Crashes are reported for every player, but without the user's name if the player objects to tracking.</summary>
    public void TrySetUserProperty() => outside.Report(Service, "user", new
    {
        id = consent.IfAllowed(userInfo.UserId),
        country = userInfo.CountryCode,
        language = $"{EngineApplication.SystemLanguage}",
        internetConnection = $"{GameHost.Current.Part<DeviceServices>().Reachability}",
    });

    /// <param name="previousVersion">The version before the update.</param>
    public void SetUserPropertyThatDependsData(string previousVersion) => outside.Report(Service, "previousVersion", previousVersion);
    public void SetUserProfileGroup(string group) => outside.Report(Service, "profileGroup", group);
}
