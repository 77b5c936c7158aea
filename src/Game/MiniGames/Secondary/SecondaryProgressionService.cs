/*
 * Connects the configuration of the second row of stages with the general controller for small
 * games. After sign-in the fetcher is started if the feature is switched on. Each valid
 * configuration is turned into event data, passed to the stage loader, and then used to begin or
 * update the event. One controller is created with the first of them and kept for the later ones.
 */
using Core.Signal;
using FeatureToggles.Runtime;
using Levels;
using Nelvora.Game.LiveOps;
using Nelvora.Game.MiniGames;
using Quillfen.Nelvora.MiniGameLiveOp.Runtime;
using static Quillfen.Nelvora.SecondaryProgression.Runtime.SecondaryProgressionConst;

namespace Quillfen.Nelvora.SecondaryProgression.Runtime;

/// <summary>Makes an event of the second row of stages, and runs it as any other small game.</summary>
public sealed class SecondaryProgressionService(
    SecondaryProgressionDataFetcher _dataFetcher, IConfigDefaultsService _configDefaultsService,
    ISecondaryProgressionStageLoader _stageLoaderService, ILogger _logger, MiniGamesBalanceData _miniGamesBalanceData, Container _installer)
    : GameService, ISecondaryProgressionService
{
    private MiniGameLiveOpController? _liveOpController;
    private MiniGameLiveOpData? _parsedMiniGameData;
    /// <summary>
    /// Stays false when Initialize fails, so the next configuration tries it again with the same
    /// controller.
    /// </summary>
    private bool _initialized;

    public bool IsAvailable => _parsedMiniGameData != null && Enabled;

    private bool Enabled => _configDefaultsService.GetToggle(TOGGLE_NAME);

    public override Task InitializeAsync()
    {
        Listen<OnAuthenticationFinishedSignal>(OnProfileFetched);
        return Task.CompletedTask;
    }

    public override Task DeinitializeAsync()
    {
        _liveOpController?.Deinitialize();
        return base.DeinitializeAsync();
    }

    private void OnProfileFetched()
    {
        if (Enabled)
            _dataFetcher.Initialize(OnConfigReceived);
        else
            DeinitializeAsync().Forget();
    }

    private void OnConfigReceived(SecondaryProgressionConfig config)
    {
        // A configuration that fails the check is dropped, and the data from the one before stays
        // in use.
        if (!SecondaryProgressionUtility.TryValidateConfig(config, out _))
            return;
        // The same subtype gives the same id, so saved progress is found again: save_the_piggy
        // gives secondary_save_the_piggy.
        var id = $"{EVENT_TYPE}_{config.MiniGameSubType}";
        _parsedMiniGameData = SecondaryProgressionUtility.CreateMiniGameData(EVENT_TYPE, config.MiniGameSubType!, id, config);
        // No saved record means a first activation, which is also the case after an expired record
        // was deleted.
        _parsedMiniGameData.IsFirstActivation = _miniGamesBalanceData.GetState(id) == null;
        // Comes before the event starts, as the loader looks up stages in this configuration and
        // can't load a level without it.
        _stageLoaderService.SetConfig(config);
        UpdateDataReceived(_parsedMiniGameData).Forget();
    }

    /// <summary>The first configuration begins the event, each later one changes it.</summary>
    private async Task UpdateDataReceived(MiniGameLiveOpData data)
    {
        _liveOpController ??= _installer.Create<MiniGameLiveOpController>();
        if (_initialized)
        {
            if (!_liveOpController.TryToUpdatedData(data))
                _logger.Error("Cannot update miniGame data");
            return;
        }
        var icon = new EventIconData(data.EventId, data.Priority ?? 0, () => SignalBus.Get<MiniGameBadgeClickedSignal>().Invoke(data.EventId));
        icon.TimeLeft.Value = TimeSpan.MaxValue;
        _initialized = await _liveOpController.Initialize(data, icon);
        if (!_initialized)
            _logger.Error("Cannot initialize miniGame", LOG_TAG);
    }
}

[RootInstaller]
public sealed class SecondaryProgressionInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<SecondaryProgressionService>().AsInterfaces().Single();
        container.Bind<SecondaryProgressionEnvironmentService>().AsInterfaces().Single();
        // Has to be a single instance: the configuration set by the service and the levels kept
        // there must be the ones that other users get.
        container.Bind<SecondaryProgressionStageLoader>().AsInterfaces().Single();
        container.Bind<SecondaryProgressionStageDataService>().Single();
        container.Bind<SecondaryProgressionDataFetcher>().Single();
    }
}
