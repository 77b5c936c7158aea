using Nelvora.Core.Contracts;
using Nelvora.Core.Foundation;
using Nelvora.Engine.Devices;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Outside;
using Quillfen.Nelvora.Login;

namespace Nelvora.Game.Diagnostics;

/// <summary>The service that collects crashes, and what it is to know of the player then. Any thread may tell it of one.</summary>
public sealed class Crashlytics(OutsideServices outside, IUserInfo userInfo, ICcpaConsentProvider? consent = null)
{
    private const string Service = "Crashlytics";

    public void LogException(Exception exception) => outside.Report(Service, exception.Message, new { stack = exception.StackTrace });

    /// <summary>A crash is looked into whoever had it, but not named after him if he objects to being counted.</summary>
    public void TrySetUserProperty() => outside.Report(Service, "user", new
    {
        id = consent.IfAllowed(userInfo.UserId),
        country = userInfo.CountryCode,
        language = $"{EngineApplication.SystemLanguage}",
        internetConnection = $"{GameHost.Current.Part<DeviceServices>().Reachability}",
    });

    /// <param name="previousVersion">From which the game was updated.</param>
    public void SetUserPropertyThatDependsData(string previousVersion) => outside.Report(Service, "previousVersion", previousVersion);
    public void SetUserProfileGroup(string group) => outside.Report(Service, "profileGroup", group);
}
