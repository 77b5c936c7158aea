/*
 * Compares the fetched configuration version with the known one when the player returns, and
 * chooses between a restart now, a restart later and a mere update. OnPause measures the absence,
 * Check picks the path by the player's place and _isRestartOwed, and Ask fetches the version and
 * sends the results. The pause and push listeners are added only after loading, when there is a
 * version to compare with. Pushed updates skip the comparison.
 */
using Configuration.Data;
using Core.Signal;
using FeatureToggles.Runtime;
using Nelvora.Core;
using Nelvora.Game.GameLoop;
using Nelvora.Game.GameLoop.Restart;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.Network;
using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Quillfen.Nelvora.Configuration;

/// <summary>Carries how long the player was away, and the player's place in the game.</summary>
public sealed class ProfileCheckStartedSignal : Signal<string, string>;
public sealed class ProfileCheckCompletedSignal : Signal<string>;
public sealed class ProfileCheckFailedSignal : Signal<string>;

/// <summary>Reloads the configuration when the player comes back to the game after a while, but never during a level.</summary>
public sealed class ConfigurationChangesService(
    IConfigDefaultsService defaults, ConfigurationService configuration, IGameStateManager gameState, TimeProvider clock) : GameService
{
    private TimeSpan _reloadInterval = TimeSpan.FromHours(1);
    private long _leftAt = clock.GetTimestamp();
    private string? _version;
    /// <summary>
    /// Set when a long absence ended outside the lobby and the version had changed. It is settled
    /// when the player next comes back to the program while in the lobby.
    /// </summary>
    private bool _isRestartOwed;

    private bool IsInLobby => gameState.GameState == GameState.LOBBY;

    public override Task InitializeAsync()
    {
        Listen<OnProfileFetchedSignal>(ReadInterval);
        Listen<LoadingFinishedSignal>(OnLoadingFinished);
        return Task.CompletedTask;
    }

    private void ReadInterval()
    {
        // Zero keeps the interval as it is, which is one hour at first; other values are taken as
        // seconds.
        if (defaults.GetClientDefault("ProfileReloadUserInterval", 3600f) is not 0 and var seconds)
            _reloadInterval = TimeSpan.FromSeconds(seconds);
    }

    private void OnLoadingFinished()
    {
        _version = configuration.CurrentConfigVersion;
        Listen<OnApplicationPauseSignal>(OnPause);
        Listen<PushedProfileUpdateSignal>(OnPushed);
    }

    private void OnPause(bool isAway)
    {
        // Only the return starts a check. An absence exactly as long as the interval counts as
        // long.
        if (isAway)
            _leftAt = clock.GetTimestamp();
        else
            Check(wasLongAway: _reloadInterval <= clock.GetElapsedTime(_leftAt));
    }

    private void Check(bool wasLongAway)
    {
        SignalBus.Get<ProfileCheckStartedSignal>().Invoke(
            wasLongAway ? "long_time_in_background" : "short_time_in_background", IsInLobby ? "in_lobby" : "in_level");
        if (!IsInLobby)
        {
            // A restart would break off the level, so a long absence only leaves a note here.
            Ask(wasLongAway, () => _isRestartOwed = true).Forget();
            return;
        }
        if (!_isRestartOwed)
        {
            Ask(wasLongAway, Restart).Forget();
            return;
        }
        // Ask doesn't run on this path, so the end of the check has to be told here.
        SignalBus.Get<ProfileCheckCompletedSignal>().Invoke("soft_reload_was_pending");
        _isRestartOwed = false;
        Restart();
    }

    private async Task Ask(bool wasLongAway, Action afterLongAbsence)
    {
        AssignConfigInfoResponse? answer;
        // The bar keeps the player from starting something that a restart would interrupt.
        var bar = wasLongAway && IsInLobby ? LoadingBar.Instance : null;
        bar?.Activate(this);
        try
        {
            answer = await configuration.GetConfigurationInfo() ?? throw new InvalidOperationException("the config info response null");
        }
        catch (Exception error)
        {
            // _version stays as it was, so the next return compares again. The check still ends,
            // as unchanged, but nobody is told to update.
            SignalBus.Get<ProfileCheckFailedSignal>().Invoke(error.Message);
            Complete(hasChanged: false, tellAll: false);
            return;
        }
        finally
        {
            // Runs after a failure too, and on the same bar that was activated, even if the
            // player's place has changed meanwhile.
            bar?.Deactivate(this);
        }
        if (answer.ConfigVersion == _version)
        {
            Complete(hasChanged: false, tellAll: true);
            return;
        }
        // Stored before anything is sent, so that the next check doesn't take the same version for
        // a new one.
        _version = answer.ConfigVersion;
        SignalBus.Get<OnProfileVersionUpdatedSignal>().Invoke(answer.ProfileTimestamp);
        // Long away and in the lobby gives false, since the restart loads everything again; a
        // short absence or a running level gives true.
        Complete(hasChanged: true, tellAll: !wasLongAway || !IsInLobby);
        if (wasLongAway)
            afterLongAbsence();
    }

    private void OnPushed(ProfileUpdateData update)
    {
        SignalBus.Get<OnProfileVersionUpdatedSignal>().Invoke(update.ProfileVersion);
        Complete(hasChanged: true, tellAll: true);
    }

    private static void Complete(bool hasChanged, bool tellAll)
    {
        SignalBus.Get<ProfileCheckCompletedSignal>().Invoke(hasChanged ? "profile_updated" : "no_changes");
        if (tellAll)
            SignalBus.Get<UpdateProfileConfigurationsSignal>().Invoke();
    }

    private static void Restart() => new RestartGameCommand("profile_update").Execute();
}

[RootInstaller]
public sealed class ConfigurationInstaller : IInstaller
{
    public void InstallBindings(Container container) =>
        container.Bind<ConfigurationChangesService>().AsInterfaces().Single().WithArguments(TimeProvider.System);
}
