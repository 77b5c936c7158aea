using Core.Signal;
using Nelvora.Core.Contracts;
using Nelvora.Game.Outside;
using Quillfen.Nelvora.Login;

namespace Nelvora.Game.Reports;

/// <summary>Starts the connection to the players' friends on other platforms. It may be late, so nothing waits long for it.</summary>
public sealed class FacebookInitializer(IFacebookSdk facebook, ICcpaConsentProvider consent, OutsideServices outside) : GameService
{
    private const int TimeoutMs = 1500;

    private bool _didInit;

    public override Task InitializeAsync()
    {
        Listen<OnApplicationPauseSignal>(OnPause);
        return Task.CompletedTask;
    }

    public async Task<bool> InitAsync(CancellationToken token)
    {
        var started = Start();
        if (await Task.WhenAny(started, Wait.RealSeconds(TimeoutMs / 1000.0, token)) == started)
            return facebook.IsInitialized;
        Log.Warning($"Facebook SDK initialization timed out after {TimeoutMs}ms");
        return false;
    }

    private async Task Start()
    {
        await facebook.Init();
        if (!facebook.IsInitialized)
            return;
        outside.Start(OutsideServices.Facebook);
        // "LDU" limits what the service may do with the data of a player who hasn't agreed.
        outside.Report(OutsideServices.Facebook, "data processing", consent.IsRefused() ? new[] { "LDU" } : []);
        _didInit = true;
        facebook.ActivateApp();
        if (!facebook.IsLoggedIn)
            facebook.LogOut();
    }

    private void OnPause(bool isPaused)
    {
        if (!_didInit || isPaused)
            return;
        if (facebook.IsInitialized)
            facebook.ActivateApp();
        else
            Start().Forget();
    }
}
