/*
 * Copies the name and picture of the social account into the player's credentials. The social data
 * and the end of authentication may come in either order: each handler stores its part, and the
 * profile is written only when both are there. Signing out resets the social avatar.
 */
using Core.Signal;
using Modules.LiveEvent.Scripts;
using Nelvora.Game.Replication;
using Quillfen.Nelvora.Login;

namespace Quillfen.Nelvora.SocialProfile.Runtime;

public interface ISocialProfileUpdateService;

/// <summary>Makes the name and the picture of the player's social account those of the player.</summary>
public sealed class SocialProfileUpdateService(IPlayerCredentialsService credentials) : GameService, ISocialProfileUpdateService
{
    private string? _socialUserName, _socialAvatarUrl;
    /// <summary>
    /// Set when authentication finishes and not cleared afterwards, so social data that comes later
    /// is applied at once.
    /// </summary>
    private bool _isAuthenticated;

    public override Task InitializeAsync()
    {
        Listen<OnAuthenticationFinishedSignal>(OnAuthenticationFinished);
        Listen<OnSocialDataUpdatedSignal>(OnSocialDataUpdated);
        Listen<AuthLogoutActionSignal>(OnSignedOut);
        return Task.CompletedTask;
    }

    private void OnSocialDataUpdated(string? userName, string? avatarUrl)
    {
        _socialUserName = userName;
        _socialAvatarUrl = avatarUrl;
        if (_isAuthenticated)
            CreateOrUpdate();
    }

    /// <summary>Before this, the player's own profile may not have arrived.</summary>
    private void OnAuthenticationFinished()
    {
        _isAuthenticated = true;
        CreateOrUpdate();
    }

    private void CreateOrUpdate()
    {
        // Only the name is required; a missing picture is passed on as null. This also covers
        // authentication that finishes before the social data has come.
        if (string.IsNullOrEmpty(_socialUserName) || !credentials.SocialProfileEnabled)
            return;
        // Credentials that were already entered are updated; otherwise a profile is created, and
        // only then is the state sent to the backend from here.
        if (credentials.IsEntered())
        {
            credentials.UpdateSocialProfile(_socialUserName, _socialAvatarUrl);
            return;
        }
        credentials.CreateSocialProfile(_socialUserName, _socialAvatarUrl);
        SignalBus.Get<ReplicateStateToBackendSignal>().Invoke();
    }

    private void OnSignedOut(AuthReportArgs report) => credentials.ResetSocialAvatar();
}

[RootInstaller]
public sealed class SocialProfileInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<SocialProfileUpdateService>().AsInterfaces().AsSelf().Single();
}
