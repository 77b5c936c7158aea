using Core.Signal;
using Data.DataBaseNS;
using Nelvora.Core.Contracts;
using Nelvora.Game.Diagnostics;
using Quillfen.Nelvora.Login;

namespace Nelvora.Game.Analytics;

/// <summary>Sets the player's data for crash reports as early as possible.</summary>
public sealed class CrashlyticsCustomKeySetter(Crashlytics crashes, ILoginService login) : GameService
{
    public override Task InitializeAsync()
    {
        login.ProfileDataReceived += OnProfileDataReceived;
        Listen<OnAuthenticationFinishedSignal>(() => crashes.SetUserPropertyThatDependsData(PlayerData.PreviousVersion));
        Listen<CcpaConsentChangedSignal>(crashes.TrySetUserProperty);
        return Task.CompletedTask;
    }

    public override Task DeinitializeAsync()
    {
        login.ProfileDataReceived -= OnProfileDataReceived;
        return base.DeinitializeAsync();
    }

    /// <summary>Also called for a login that succeeds only during play.</summary>
    private void OnProfileDataReceived(ProfileInformation profile)
    {
        crashes.TrySetUserProperty();
        if (profile.Group is { } group)
            crashes.SetUserProfileGroup(group);
    }
}
