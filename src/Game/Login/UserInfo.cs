/*
 * Keeps the ids of the player and the device during a run, and registers the services around the
 * login. The ids begin as empty strings and are filled through their setters, so a reader that
 * comes before the login sees "". The installer binds UserInfo only by its interfaces, and classes
 * therefore share its values through those.
 */
using Nelvora.Core.Foundation;
using Quillfen.Nelvora.BulkProgress;

namespace Quillfen.Nelvora.Login;

/// <summary>The ids of the player in this run of the game.</summary>
public sealed class UserInfo : IUserInfo, IWritableUserInfo
{
    public string NelvoId { get; set; } = "";
    public string UserId { get; set; } = "";
    public string UserIdHash { get; set; } = "";
    public string DeletionTicket { get; set; } = "";
    public string CountryCode { get; set; } = "";
    public string ClientDeviceId { get; set; } = "";
    public bool IsFirstSessionAfterInstall { get; set; }
    /// <summary>
    /// Read from the engine when the object is made. It has no setter, so it stays the same for the
    /// life of the object.
    /// </summary>
    public string SystemDeviceId { get; } = EngineApplication.DeviceUniqueIdentifier;
}

[RootInstaller]
public sealed class LoginInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<DeviceSecrets>().Single();
        container.Bind<DeviceTokenDataModel>().AsInterfaces().AsSelf().Single();
        container.Bind<DeviceTokenStore>().Single();
        container.Bind<LoginAnswerStore>().Single();
        container.Bind<AuthenticationHeaderProvider>().AsInterfaces().AsSelf().Single();
        container.Bind<LoginService>().AsInterfaces().Single();
        container.Bind<PlayerBulkDataService>().Single();
        container.Bind<UserInfo>().AsInterfaces().Single().Eager();
    }
}
