using Core.Signal;
using Data.DataBaseNS;
using Nelvora.Core.Signals;
using Nelvora.Game.Diagnostics;
using Quillfen.Nelvora.Login;

namespace Nelvora.Game.Analytics;

/// <summary>Tells the collector of crashes who plays, before anything can crash.</summary>
public sealed class CrashlyticsCustomKeySetter(Crashlytics crashes, ILoginService login) : GameService
{
    public override Task InitializeAsync()
    {
        Listen<OnAuthenticationFinishedSignal>(OnAuthenticationFinished);
        return Task.CompletedTask;
    }

    private void OnAuthenticationFinished()
    {
        crashes.TrySetUserProperty();
        crashes.SetUserPropertyThatDependsData(PlayerData.PreviousVersion);
        if (login.ProfileInformation?.Group is { } group)
            crashes.SetUserProfileGroup(group);
    }
}
