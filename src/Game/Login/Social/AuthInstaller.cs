/*
 * Binds the services behind signing in and out, each as a single instance, so that they share one
 * account state.
 */
using Nelvora.Game.Outside.SignIn;
using Quillfen.Nelvora.Configuration;

namespace Quillfen.Nelvora.Login;

[RootInstaller]
public sealed class AuthInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<ProfileInformationService>().AsInterfaces().Single();
        // Uses the instance that AuthStateData itself holds; a second one would split the stored
        // account.
        container.BindMethod(_ => AuthStateData.Instance).As<IAuthStateData>().Single();
        container.Bind<AuthHelpers>().As<IAuthHelpers>().Single();
        container.Bind<AccountSwitch>().Single();
        container.Bind<AuthService>().As<IAuthService>().Single();
        container.Bind<AuthReporter>().AsInterfaces().Single();
        // Eager, because it works through signals and would miss clicks made before it exists.
        container.Bind<AuthController>().AsInterfaces().Single().Eager();
        container.Bind<AuthProviderFactory>().AsInterfaces().Single();
        container.Bind<LocalFacebook>().As<IFacebookSdk>().Single();
        container.Bind<LocalPlayGames>().As<IPlayGamesPlatform>().Single();
    }
}
