/*
 * Runs the whole game against a test backend, changes values there and checks when the game takes
 * them over. One test restarts the game after the changes, the last time with the backend stopped.
 * The other keeps it running and listens for the signal that a profile check has ended. Change
 * posts a value under its dotted path, and Play starts the game and waits until a level is being
 * played. The backend belongs to the test class and is disposed after each test.
 */
using Core.Analytics;
using Core.Signal;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Modules.Booster.Scripts;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Game.Economy;
using Nelvora.Game.GameLoop;
using Quillfen.Nelvora.Configuration;
using RealtimeNotification.Runtime;

namespace Nelvora.Game.Tests.Configuration;

/// <summary>Somebody changes the game's configuration on the backend's page.</summary>
public sealed class BackendConfigurationTests : IDisposable
{
    private const string Toggle = "speed_up_lobby_animations";

    private readonly TestBackend _backend = new();

    private static bool IsOn => ServiceLocator.Get<IConfigDefaultsService>()!.GetToggle(Toggle);

    public void Dispose() => _backend.Dispose();

    [Fact]
    public void ChangesApplyFromTheNextStartEvenOffline()
    {
        using var game = new WholeGame { Backend = _backend.Address };
        Play(game);
        // The toggle must be on before the change, or finding it off later would prove nothing.
        Assert.True(IsOn);
        Change($"featureToggles.{Toggle}", false);
        Change("areYouSure.maxItemsToDisplay", 1);
        Change("LevelBasedEconomyDataModel.loopingModelStep.refillPrice", 90);
        Change("LevelBasedEconomyDataModel.loopingModelStep.magnetPrice", 77);
        Change("LockedBoosterConfigDataModel.shuffleOpen", 7);
        Change("DailyLoginRewardDataModelConfig.firstLevelToShow", 8);

        // Restarts the game and looks up each changed value through the service or data that the
        // game itself reads. The services are fetched anew after each start. The parameter is the
        // expected answer to whether the configuration was loaded from the cache.
        void CheckNextStart(bool fromTheDevice)
        {
            game.End();
            Play(game);
            Assert.False(IsOn);
            Assert.Equal(1, ServiceLocator.Get<IReadOnlyConfigurationResolver>()!.AdminConfiguration!.AreYouSureConfigData!.MaxAchievementsToShow);
            var prices = ServiceLocator.Get<IPriceService>()!;
            Assert.Equal((90, 77), (prices.GetRefillPrice(), prices.GetBoosterPrice(BoosterType.Magnet)));
            Assert.Equal((7, 8), (LockedBoosterConfigData.Instance.model.shuffleOpen, DailyLoginRewardData.Config.firstLevelToShow));
            Assert.Equal(fromTheDevice, ServiceLocator.Get<ConfigurationService>()!.LoadedFromCache);
        }

        CheckNextStart(fromTheDevice: false);
        // Nothing was changed since the last start, and now the cached configuration is expected.
        // After the backend stops, the values must still be the same, though the service doesn't
        // report a load from the cache.
        CheckNextStart(fromTheDevice: true);
        _backend.Stop();
        CheckNextStart(fromTheDevice: false);
    }

    [Fact]
    public void ChangesReachRunningAndReturningPlayers()
    {
        using var game = new WholeGame { Backend = _backend.Address };
        Play(game);
        var heard = new List<string>();
        SignalBus.Get<ProfileCheckCompletedSignal>().Subscribe(heard.Add);
        try
        {
            // The change may only be posted once the socket is open, because the running game is
            // to hear of it without a restart.
            game.Until(static () => ServiceLocator.Get<IWebSocketService>()!.IsOpen);
            Change("areYouSure.maxItemsToDisplay", 2);
            game.Until(() => heard.Count > 0);
            Assert.Equal(["profile_updated"], heard);
            Assert.True(ProfileInformationService.ProfileVersion > 1);
            var told = new Dictionary<string, object?>();
            NelvoApplication.RootContainer.Resolve<AnalyticsWrapperUtil>().AddDefaultParams(told, null);
            Assert.Equal(ProfileInformationService.ProfileVersion, told["profile_version"]);
            // Each round sends the game to the background and back, which starts a profile check.
            // The first return still reports an update, and the second finds nothing new.
            foreach (var expected in (string[])["profile_updated", "no_changes"])
            {
                // The list is cleared and not replaced, since the subscription adds to this very
                // object.
                heard.Clear();
                SignalBus.Get<OnApplicationPauseSignal>().Invoke(true);
                SignalBus.Get<OnApplicationPauseSignal>().Invoke(false);
                game.Until(() => heard.Count > 0);
                Assert.Equal([expected], heard);
            }
        }
        finally
        {
            // The signal bus is shared beyond this game, so the subscription must end even if an
            // assertion fails. A second heard.Add makes a new delegate, but it equals the first,
            // having the same target and method.
            SignalBus.Get<ProfileCheckCompletedSignal>().Unsubscribe(heard.Add);
        }
    }

    private static void Play(WholeGame game)
    {
        // The condition below acts as well as checks: each time it is asked, it taps the retry
        // button if there is one, and then keeps waiting. The level's state is looked at only when
        // there was nothing to tap.
        game.Start();
        // Without a backend, the player is asked to try again first.
        game.Until(() => !game.TryTap("Try again") && LevelManager.Instance?.levelState == LevelState.InLevel);
    }

    private void Change(string path, object value) => _backend.Post("configuration-values", new { path, value });
}
